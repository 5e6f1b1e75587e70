import { expect, test } from "vitest";
import { temarioDesdeTexto } from "../../../comun/curso/temario.ts";
import { temarioComoTexto } from "./temarioComoTexto.ts";

test("un temario guardado se escribe como se haría a mano, en su orden, y al volver a leerlo queda igual", () => {
  const temas = [
    [3, null, "2", "Los tejidos", 1],
    [1, null, "1", "La célula", 0],
    [4, null, "iv", "El clima", 2],
    [5, null, null, "Anexos", 3],
    [22, 1, "1.2", "Orgánulos", 1],
    [21, 1, "1", "Membrana", 0],
    [23, 1, null, "Repaso", 2],
    [41, 4, "B", "Vientos", 0],
  ] as const;
  const { texto, lineas } = temarioComoTexto(
    temas.map(([id, padre_id, numero, titulo, orden]) => ({ id, padre_id, numero, titulo, orden })),
  );
  expect(texto.split("\n")).toEqual([
    "1. La célula",
    "  1.1. Membrana",
    "  1.2. Orgánulos",
    "  - Repaso",
    "2. Los tejidos",
    "Tema IV. El clima",
    "  b) Vientos",
    "Anexos",
  ]);
  expect(lineas.map(({ numero, nivel }) => [numero, nivel])).toEqual([
    ["1", 0],
    ["1", 1],
    ["1.2", 1],
    [undefined, 1],
    ["2", 0],
    ["iv", 0],
    ["B", 1],
    [undefined, 0],
  ]);
  const sinNumeros = (leidas: typeof lineas) => leidas.map(({ titulo, nivel }) => [titulo, nivel]);
  expect(sinNumeros(temarioDesdeTexto(texto))).toEqual(sinNumeros(lineas));
});

test("un número raro va entre paréntesis para no confundirse con el título", () => {
  const { texto } = temarioComoTexto([
    { id: 1, padre_id: null, numero: "A-1", titulo: "Fuentes", orden: 0 },
    { id: 2, padre_id: 1, numero: "bis", titulo: "Costumbre", orden: 0 },
    { id: 3, padre_id: 1, numero: "7", titulo: "Ley", orden: 1 },
  ]);
  expect(texto).toBe("(A-1) Fuentes\n  - (bis) Costumbre\n  - (7) Ley");
});
