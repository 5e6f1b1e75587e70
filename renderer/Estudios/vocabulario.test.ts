import { expect, test } from "vitest";
import { cursoAcademicoPorDefecto, leerDecimal } from "./vocabulario.ts";

test("el curso académico cambia el 1 de septiembre", () => {
  const casos = [
    ["2025-09-01", "2025/2026"],
    ["2026-01-01", "2025/2026"],
    ["2026-08-31", "2025/2026"],
    ["2026-12-31", "2026/2027"],
  ] as const;
  for (const [dia, curso] of casos) expect(cursoAcademicoPorDefecto(new Date(`${dia}T12:00`)), dia).toBe(curso);
});

test("un número se lee con coma o con punto, y lo que no es un número no da cero", () => {
  const casos = [
    ["7,5", 7.5],
    [" 40 ", 40],
    ["0.25", 0.25],
    ["", undefined],
    ["   ", undefined],
    ["siete", undefined],
    ["7,5,1", undefined],
    ["Infinity", undefined],
  ] as const;
  for (const [texto, numero] of casos) expect(leerDecimal(texto), texto).toBe(numero);
});
