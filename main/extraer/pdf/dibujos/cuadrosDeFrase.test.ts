/*
 * Checks which painted squares end up as «■» between two pieces of text, reading the joined pieces
 * from left to right.
 */
import { expect, test } from "vitest";
import { ponerCuadrosDeFrase } from "./cuadrosDeFrase.ts";

/**
 * At 5 per character, «pulsa (» runs from 50 to 85; the square fills 85 to 89 and the next piece
 * starts at 92, under the gap limit of 5.
 */
const trozo = (str: string, x: number, tam = 10, y = 700) => ({
  str,
  width: 5 * str.length,
  transform: [tam, 0, 0, tam, x, y],
});
const cuadro = (x: number, abajo = 700) => ({ x, fin: x + 4, abajo, arriba: abajo + 6 });

test("el cuadro pintado en medio de una frase se lee en ella, y el de un dibujo o una gráfica no", () => {
  const frase = [trozo("pulsa (", 50), trozo("parpadea)", 92)];
  const leer = (trozos: typeof frase, ...cuadros: readonly ReturnType<typeof cuadro>[]) =>
    ponerCuadrosDeFrase(trozos, cuadros)
      .map(({ str }) => str)
      .join("");
  expect(leer(frase, cuadro(85))).toBe("pulsa (■parpadea)");
  expect(leer(frase, cuadro(85, 697)), "más abajo").toBe("pulsa (parpadea)");
  expect(leer([...frase, trozo("A", 85)], cuadro(85)), "el fondo de una letra").toBe("pulsa (parpadea)A");
  expect(leer(frase, cuadro(85), cuadro(91)), "las barras de una gráfica").toBe("pulsa (parpadea)");
  // These stand 30 apart, too far to count as neighbours, so it is the limit of 200 that discards
  // them.
  const deUnCodigo = Array.from({ length: 300 }, (_, i) => cuadro(300, 30 * i));
  expect(leer(frase, cuadro(85), ...deUnCodigo), "los de un dibujo").toBe("pulsa (parpadea)");
  expect(leer(frase.slice(0, 1), cuadro(85)), "al final").toBe("pulsa (");
});
