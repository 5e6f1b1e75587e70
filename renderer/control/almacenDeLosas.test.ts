import { contestar } from "../../pruebas/puenteDePrueba.ts";
import { expect, test } from "vitest";
import { ajustes } from "../../bridge/contrato/ajustes.ts";
import { AlmacenDeAvisos } from "../almacenes/index.ts";
import { crearAlmacenDeLosas } from "./almacenDeLosas.ts";

test("una colocación que no se ha podido leer no se pisa al mover una losa", async () => {
  const losas = crearAlmacenDeLosas(["A", "B", "C"]);
  const { cargar, desplazar, ocultar } = losas.getState();
  const guardada = { orden: ["C", "A", "B"], ocultas: [] };
  let escrito: unknown = null;
  contestar(ajustes.escribir, (_clave, valor) => void (escrito = JSON.parse(String(valor))));
  contestar(ajustes.todos, () => {
    throw new Error("Los datos están ocupados.");
  });
  await cargar();
  await desplazar("A", 1);
  expect([escrito, losas.getState().cargado]).toEqual([null, true]);
  expect(AlmacenDeAvisos.getState().avisos.at(-1)).toMatchObject({
    tono: "error",
    texto: expect.stringContaining("sale en su orden de siempre: Los datos están ocupados."),
  });

  contestar(ajustes.todos, () => ({ control_losas: JSON.stringify(guardada) }));
  await desplazar("A", 1);
  const movida = { orden: ["C", "B", "A"], ocultas: [] };
  expect(escrito).toEqual(movida);
  await ocultar("B");
  expect(escrito).toEqual({ ...movida, ocultas: ["B"] });
});
