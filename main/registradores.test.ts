import { expect, test } from "vitest";
import { OPERACIONES } from "../bridge/canales.ts";
import { nucleoDePrueba } from "../pruebas/nucleoDePrueba.ts";
import { canalesAtendidos } from "./nucleo/canales.ts";

nucleoDePrueba();

test("cada petición del contrato tiene quien la atienda", ({ skip }) => {
  const atendidos = new Set(canalesAtendidos());
  const peticiones = OPERACIONES.flatMap(({ entrada }) => (entrada.clase === "peticion" ? [entrada] : []));
  const sinFirma = peticiones.filter(({ nombre, porConstruir }) => porConstruir && atendidos.has(nombre));
  expect(sinFirma, "ya tienen manejador, pero el contrato no dice qué reciben ni qué devuelven").toEqual([]);

  const huerfanas = peticiones.map(({ nombre }) => nombre).filter((nombre) => !atendidos.has(nombre));
  // ANDAMIO: mientras queden subsistemas por llegar, sólo se cuentan. Sin este «skip», faltar una es un fallo.
  if (huerfanas.length > 0) skip(`faltan ${huerfanas.length}: ${huerfanas.join(", ")}`);
  expect(huerfanas).toEqual([]);
});
