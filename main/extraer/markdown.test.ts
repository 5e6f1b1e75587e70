import { expect, test } from "vitest";
import { separarCeldas, tablaMarkdown } from "./markdown.ts";

test("una cifra de dos filas juntas no se cuenta dos veces si la columna tiene su suma; si no, vale para las dos", () => {
  const leer = (total: string) =>
    separarCeldas([
      [
        { texto: "Delhi", ancho: 1, alto: 1 },
        { texto: "1.200", ancho: 1, alto: 2 },
      ],
      [{ texto: "Agra", ancho: 1, alto: 1 }],
      [
        { texto: "Pune", ancho: 1, alto: 1 },
        { texto: "300", ancho: 1, alto: 1 },
      ],
      [
        { texto: "Total", ancho: 1, alto: 1 },
        { texto: total, ancho: 1, alto: 1 },
      ],
    ]).map(([, cifra]) => cifra);
  expect(leer("1.500")).toEqual(["1.200", "(en la fila de arriba)", "300", "1.500"]);
  expect(leer("2.700")).toEqual(["1.200", "1.200", "300", "2.700"]);
});

test("el nombre de varias columnas se escribe sobre todas aunque vaya solo en la cabecera; el título de la tabla, una vez", () => {
  const celda = (texto: string, ancho = 1) => ({ texto, ancho, alto: 1 });
  const nombres = ["Gas", "al aire", "al agua"].map((texto) => celda(texto));
  expect(separarCeldas([[celda(" "), celda("Umbral", 2)], nombres])[0]).toEqual([" ", "Umbral", "Umbral"]);
  expect(separarCeldas([[celda("Umbrales", 3)], nombres])[0]).toEqual(["Umbrales", "", ""]);
});

test("si la primera fila ya es la 58 de una cuenta, no hace de cabecera", () => {
  const filas = [58, 59, 60].map((mes) => [`${mes}`, "300,00"]);
  const escritas = filas.map((fila) => `| ${fila.join(" | ")} |`);
  expect(tablaMarkdown(filas).split("\n")).toEqual(["|  |  |", "| --- | --- |", ...escritas]);
  expect(tablaMarkdown([["Mes", "Cuota"], ...filas]).split("\n")[0]).toBe("| Mes | Cuota |");
});
