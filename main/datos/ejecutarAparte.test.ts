import { expect, test, vi } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { abrirBase, cerrarBase, consultarUna, ejecutarAparte } from "./index.ts";

const orvela = nucleoDePrueba();
const LENTA = `INSERT INTO ajustes (clave, valor)
  WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 2000000) SELECT :clave, max(i) FROM n`;

test("cerrar la base espera a lo que se está guardando en otro hilo", async () => {
  const guardado = ejecutarAparte(LENTA, { clave: "lento" });
  cerrarBase();
  abrirBase(orvela.carpeta);
  expect(consultarUna("SELECT valor FROM ajustes WHERE clave = 'lento'")).toEqual({ valor: "2000000" });
  expect(await guardado).toBe(1);
});

test("si la sentencia falla, falla quien la pidió y nadie se queda esperando", async () => {
  await expect(ejecutarAparte("INSERT INTO ajustes (clave) VALUES (:clave)", { clave: null })).rejects.toThrow(
    "NOT NULL",
  );
  const esperar = vi.spyOn(Atomics, "wait");
  cerrarBase();
  abrirBase(orvela.carpeta);
  expect(esperar).not.toHaveBeenCalled();
});
