/*
 * Builds a grid of six rows with three columns and counts the distinct fila values once
 * conSuResumen has looked at the writing below it. A count above six means that rows were added.
 */
import { expect, test } from "vitest";
import type { Trozo } from "../trozo.ts";
import { buscarRejas } from "./rejas.ts";
import { conSuResumen } from "./resumenDeDebajo.ts";

test("la media y el máximo que hay debajo de la última raya de una tabla son filas suyas, y lo que va a su lado o más abajo, no", () => {
  const raya = (x: number, fin: number, abajo: number, arriba: number) => ({ x, fin, abajo, arriba });
  const [reja] = buscarRejas([
    ...Array.from({ length: 7 }, (_, i) => raya(50, 200, 100 + 12 * i, 100 + 12 * i)),
    ...[50, 100, 150, 200].map((x) => raya(x, x, 100, 172)),
  ]);
  const trozo = (str: string, x: number, y: number): Trozo => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const fila = (y: number, ...textos: readonly string[]) => textos.map((texto, i) => trozo(texto, 60 + 50 * i, y));
  const filas = (...escritos: readonly Trozo[]) =>
    new Set(conSuResumen(reja!, escritos).celdas.map((celda) => celda.fila)).size;
  const media = fila(91, "Media", "89", "88");
  // Rows are 12 high, so the seventh spans 88 to 100 and the eighth 76 to 88. Writing at 79 counts
  // at 81.5 and fits; at 60 it leaves the eighth empty.
  expect(filas(...media, trozo("Datos sin revisar", 260, 91), ...fila(79, "Máx", "121", "100"))).toBe(8);
  expect(filas(...media, ...fila(60, "Máx", "121", "100"))).toBe(7);
  expect(filas(...fila(91, "Fuente", "propia", "2024"))).toBe(6);
});
