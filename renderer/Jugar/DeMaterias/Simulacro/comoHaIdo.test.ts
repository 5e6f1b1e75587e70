/*
 * Checks the self-marking sums with four one-point questions that cover full, partial, zero and
 * missing marks.
 */
import { expect, test } from "vitest";
import { filasDelSimulacro, sumarPuntos, sumasPorApartado } from "./comoHaIdo.ts";

test("lo que no se ha puntuado no cuenta, ni como cero, y los apartados van en su orden", () => {
  const pregunta = (id: string, seccion: string) => ({ id, secciones: [seccion], puntos: 1 });
  const preguntas = [pregunta("a", "1.10"), pregunta("b", "2.1"), pregunta("c", "1.2"), pregunta("d", "1.2")];
  // Question b has no entry and d has an explicit 0: only b is left out, so the maximum is 3 and
  // not 4.
  const filas = filasDelSimulacro(preguntas, { a: 1, c: 0.5, d: 0 });
  expect(filas.map(({ estado }) => estado)).toEqual(["entera", "sin_puntuar", "a_medias", "fallada"]);
  expect(sumarPuntos(filas)).toEqual({ preguntas: 4, puntuadas: 3, suma: 1.5, deCuanto: 3 });
  expect(sumasPorApartado(filas).map(({ seccion, puntuadas }) => [seccion, puntuadas])).toEqual([
    ["1.2", 2],
    ["1.10", 1],
    ["2.1", 0],
  ]);
});
