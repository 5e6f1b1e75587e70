/*
 * Checks when ordenarFilas rearranges the pieces of a page and when it must leave them alone.
 * Listings are compared as one joined string, which shows their reading order. Text columns and
 * formulas must come back as the very same array.
 */
import { expect, test } from "vitest";
import { ordenarFilas } from "./filasDesordenadas.ts";

const trozo = (str: string, x: number, y: number) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] });
const leer = (trozos: readonly ReturnType<typeof trozo>[]) =>
  ordenarFilas(trozos)
    .map(({ str }) => str)
    .join(" ");

test("un listado que pinta sus filas por otro orden se lee de izquierda a derecha y de arriba abajo", () => {
  const cabecera = [trozo("Nota", 200, 100), trozo("Alumno", 50, 100), trozo("N.º", 0, 100), trozo("ACTA", 80, 130)];
  const filas = [80, 50, 20].flatMap((y, i) => [
    trozo(`Ana`, 50, y),
    trozo(`Gil${i}`, 50, y - 12),
    trozo(`${i}`, 200, y),
    trozo(`${i + 1}`, 0, y),
  ]);
  const leido = "ACTA N.º Alumno Nota 1 Ana Gil0 0 2 Ana Gil1 1 3 Ana Gil2 2";
  expect(leer([...cabecera, ...filas])).toBe(leido);
  // La llamada a una nota no deja su palabra por ir más arriba.
  const [frase, llamada] = [trozo("Ver la nota", 0, 0), { ...trozo("18", 55, 4), transform: [7, 0, 0, 7, 55, 4] }];
  // «18» is 4 higher than its phrase, beyond the 2.5 that counts as level, but it starts at 55,
  // where the phrase ends, and is size 7 against 10.
  expect(leer([...cabecera, ...filas, frase, llamada, trozo("y la otra", 70, 0)])).toBe(
    `${leido} Ver la nota 18 y la otra`,
  );
  // En el margen puede haber algo escrito de lado.
  const deLado = { ...trozo("Copia", 300, 5), transform: [0, 10, -10, 0, 300, 5] };
  expect(leer([...cabecera, ...filas, deLado])).toBe(`${leido} Copia`);
  // Y algo escondido en letra de ningún tamaño.
  const escondido = { ...trozo("x", 300, 5), transform: [0, 0, 0, 0, 300, 5] };
  expect(leer([...cabecera, ...filas, escondido])).toBe(`${leido} x`);
});

test("dos columnas de texto no son un listado, aunque la de la izquierda se pinte detrás", () => {
  const columna = (x: number) => [80, 68, 56, 44].flatMap((y) => [trozo("uno", x, y), trozo("dos", x + 30, y)]);
  // Only the jump back to x 0 finds earlier pieces at its height: one candidate, when three are
  // needed.
  const trozos = [...columna(200), ...columna(0)];
  expect(ordenarFilas(trozos)).toBe(trozos);
});

test("unas integrales de una página web no son un listado, aunque sus exponentes y sus signos grandes se pinten detrás", () => {
  // The gaps from 25 to 50 and from 55 to 80 would make each line a row, but the exponents, at 26
  // to 41 and 56 to 76, fill them.
  const integrales = [80, 50, 20].flatMap((y) => [
    trozo("e", 20, y),
    trozo("e", 50, y),
    trozo("dt", 80, y),
    trozo("∫", 10, y),
    trozo("−2t", 26, y + 5),
    trozo("−iωt", 56, y + 5),
  ]);
  expect(ordenarFilas(integrales)).toBe(integrales);
});
