/*
 * Exercises juntarFranjas with three equal coloured bands, each holding a date and a weekday side
 * by side. The pieces are joined into one title only when ordinary text follows each band; table
 * rows, partly highlighted rows and test answers must keep their line count.
 */
import { expect, test } from "vitest";
import { juntarFranjas } from "./franjas.ts";
import { renglonEn } from "./leerDePrueba.ts";

test("lo que lleva cada franja de un diario es un título; las filas de color de una tabla siguen siéndolo", () => {
  const dias = [500, 440, 380].map((y, i) => [
    renglonEn(`${i + 1} de enero`, 50, y),
    { ...renglonEn("Lunes", 130, y), alLado: true },
  ]);
  const franjas = [500, 440, 380].map((y) => ({ x: 40, fin: 400, abajo: y - 6, arriba: y + 14 }));
  // Cada una, con su fondo y su borde.
  const textos = (...lineas: Parameters<typeof juntarFranjas>[0]) =>
    juntarFranjas(lineas, [...franjas, ...franjas]).map(({ texto }) => texto);
  // Each band is passed twice, yet gives one title, because bands starting at the same line are
  // merged.
  expect(textos(...dias.flatMap((dia) => [...dia, renglonEn("He leído.", 50, dia[0]!.y - 25)]))).toEqual(
    [1, 2, 3].flatMap((dia) => [`${dia} de enero Lunes`, "He leído."]),
  );
  const filas = dias.flatMap((dia) => [...dia, ...dia.map((celda) => ({ ...celda, y: celda.y - 25 }))]);
  expect(textos(...filas)).toHaveLength(filas.length);
  // Ni lo que se resalta en medio de una fila, ni las respuestas de un test.
  const resaltada = dias.flatMap((dia) => [...dia, { ...renglonEn("Sol", 450, dia[0]!.y), alLado: true }]);
  // «Sol» lies beyond the band's right end at 400 but at the same height, so the row continues
  // outside it.
  expect(textos(...resaltada, renglonEn("He leído.", 50, 300))).toHaveLength(resaltada.length + 1);
  const respuestas = [500, 440, 380].flatMap((y) => [
    renglonEn("a) Tres", 50, y),
    { ...renglonEn("b) Cinco", 130, y), alLado: true },
    renglonEn("¿Y dos más?", 50, y - 25),
  ]);
  expect(textos(...respuestas)).toHaveLength(respuestas.length);
});
