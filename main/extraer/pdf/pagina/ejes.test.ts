import { expect, test } from "vitest";
import { quitarNube } from "./ejes.ts";

test("los puntos de una gráfica no se leen, y los de una lista sí", () => {
  const punto = (x: number, str = "●") => ({ str, width: 5, transform: [8, 0, 0, 8, x, 700 - x] });
  const nube = Array.from({ length: 12 }, (_, i) => punto(100 + 9 * i));
  expect(quitarNube([punto(50, "Altura"), ...nube])).toEqual([punto(50, "Altura")]);
  const lista = Array.from({ length: 12 }, (_, i) => punto(i % 2 ? 50 : 70));
  expect(quitarNube(lista)).toEqual(lista);
});
