import { expect, test } from "vitest";
import { ponerTildes } from "./tildesAparte.ts";

test("la flecha que Writer estira hasta la segunda letra es de las dos, y la de una letra sola no", () => {
  const flecha = (ancho: number, letra: number) => ({ ancho, letra, vaDelante: true, letras: 0 });
  const trozos = ["\u20d7", "A B=", "\u20d7", "F r", "\u20d7", "m"].map((str) => ({
    str,
    fontName: "",
    width: 0,
    transform: [12, 0, 0, 12, 50, 700],
  }));
  const puestos = ponerTildes(trozos, [flecha(18, 7), flecha(7, 7), flecha(11, 10)]);
  expect(puestos.map(({ str }) => str)).toEqual(["AB\u20d7=", "F\u20d7 r", "m\u20d7"]);
  // Al lector le puede llegar alguna más de las que se pintan.
  const [deMas] = ponerTildes([{ ...trozos[0]!, str: "\u20d7\u0304F" }], [flecha(7, 7)]);
  expect(deMas!.str).toBe("\u0304F\u20d7");
});
