/*
 * Checks that juntarAlrededor joins rows split by a figure only when they read as a paragraph.
 * Invented lines and two fixed images go in, and only the resulting texts are compared.
 */
import { expect, test } from "vitest";
import { juntarAlrededor } from "./alrededor.ts";
import type { LineaDePdf } from "./linea.ts";

const fila = (y: number, ...textos: readonly string[]): LineaDePdf[] =>
  textos.map((texto, i) => {
    return { texto, tam: 10, x: 200 * i, fin: 100 + 200 * i, y, alLado: i > 0, paso: null };
  });
/**
 * The images fill the gaps 100–200 and 300–400, leaving 10 on each side, under the limit of 4
 * letters of size 10.
 */
const imagenes = [110, 310].map((x) => ({ x, y: 100, ancho: 80, alto: 60 }));
const leer = (...lineas: readonly LineaDePdf[]) =>
  juntarAlrededor(lineas, { imagenes, cajas: [] }).map(({ texto }) => texto);

test("una frase cruza la figura que hay en medio de su párrafo, y los rótulos de sus dos lados no son una frase", () => {
  const parrafo = [
    fila(150, "La célula es la", "unidad más pequeña"),
    fila(138, "de los seres vivos.", "Puede formar ella"),
    fila(126, "sola un organismo", "o juntarse con otras"),
  ];
  expect(leer(...parrafo.flat())).toEqual([
    "La célula es la unidad más pequeña",
    "de los seres vivos. Puede formar ella",
    "sola un organismo o juntarse con otras",
  ]);
  const rotulos = [fila(150, "Núcleo", "Membrana"), fila(138, "ADN", "Vacuola"), fila(126, "Ribosoma", "Pared")].flat();
  // No label starts in lowercase, so the three pairs fail esUnParrafo and stay apart.
  expect(leer(...rotulos)).toHaveLength(6);
  // En otro sitio de la página, son dos columnas.
  expect(leer(...parrafo.flat().map((una) => ({ ...una, y: una.y + 200 })))).toHaveLength(6);
});

test("una frase que cruza dos figuras no pierde su final", () => {
  // Each image gets its own three pairs; the third piece is appended to the already joined first
  // two.
  const renglon = (y: number) => fila(y, "cada planta", "tiene raíz,", "tallo y hojas");
  const entera = "cada planta tiene raíz, tallo y hojas";
  expect(leer(...[150, 138, 126].flatMap(renglon))).toEqual([entera, entera, entera]);
});
