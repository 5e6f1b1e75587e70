import { expect, test } from "vitest";
import { destacarPintadas, PINTADA } from "./celdasPintadas.ts";

test("en un cronograma con las semanas debajo de su mes se ven las de todos los meses, y no sólo las primeras", () => {
  const celda = (texto: string, ancho = 1) => ({ texto, ancho, alto: 1 });
  const filas = [
    [celda("Octubre", 2), celda("Noviembre", 2)],
    ["Tarea", "S1", "S2", "S1", "S2"].map((texto) => celda(texto)),
    ["Buscar", "", "", "", ""].map((texto) => celda(texto)),
    ["Redactar", "", "", "", ""].map((texto) => celda(texto)),
  ];
  const pintadas = new Set([filas[2]![1]!, filas[3]![3]!, filas[3]![4]!]);
  const textos = destacarPintadas(filas, pintadas).map((fila) => fila.map(({ texto }) => texto));
  expect(textos.slice(2)).toEqual([
    ["Buscar", PINTADA, "", "", ""],
    ["Redactar", "", "", PINTADA, PINTADA],
  ]);
});
