/*
 * Paints a short text as loose letters, adds the lines of a phasor, and passes both through
 * separarFasores and then ponerFasores. The lines must be separated first, because the writing
 * step needs the angles found there. Each check looks at the resulting text and at whether the
 * base line is still among the ordinary lines.
 */
import { expect, test } from "vitest";
import { ponerFasores, separarFasores } from "./fasores.ts";
import type { Raya } from "./trazados.ts";

const ALTURA = 700;

/** Cada letra mide 5; «<» es el sitio del palo, en el que llega un espacio. */
function leer(escrito: string, fin: number, { sube = 8, quebrado = false } = {}) {
  const letras = Array.from(escrito, (str, i) => ({
    str,
    width: 5,
    transform: [10, 0, 0, 10, 50 + 5 * i, ALTURA],
  })).filter(({ str }) => !/[ <]/.test(str));
  // indexOf gives -1 for the absent mark, so the larger index is the one present: in «10<30°V» it
  // is 2, and x is 60.
  const x = 50 + 5 * Math.max(escrito.indexOf("<"), escrito.indexOf("/"));
  const abajo = ALTURA - 2;
  const raya: Raya = { x, fin, abajo, arriba: abajo, sigue: [x + 5, ALTURA] };
  const dividido: Raya = { x: x + 5, fin, abajo: ALTURA + 2.5, arriba: ALTURA + 2.5 };
  const palos = escrito.includes("<") ? [{ x, fin: x + 5, abajo, arriba: abajo + sube + 2 }] : [];
  const visto = separarFasores(quebrado ? [raya, dividido] : [raya], palos, letras);
  const trozo = { str: escrito.replace("<", " "), width: 5 * escrito.length, transform: [10, 0, 0, 10, 50, ALTURA] };
  const leido = ponerFasores([trozo], visto.fasores, letras).map(({ str }) => str);
  return [leido.join(""), visto.rayas.includes(raya)];
}

test("el ángulo dibujado de un fasor se lee con su signo, y su raya no es un subrayado; la de una ruta o un dibujo, sí", () => {
  expect(leer("10<30°V", 80)).toEqual(["10∠30°V", false]);
  expect(leer("10<−30°", 85)).toEqual(["10∠−30°", false]);
  expect(leer("z<a+b.", 75)).toEqual(["z∠(a+b).", false]);
  expect(leer("z<a", 65, { quebrado: true })).toEqual(["z∠(a)", false]);
  expect(leer("10/30°V", 80)).toEqual(["10∠30°V", false]);
  expect(leer("10/φ", 70)).toEqual(["10∠φ", false]);
  expect(leer("en/home", 85)).toEqual(["en/home", true]);
  // Rising 22 over 5 gives a slope of 4.4, not 2, so it is no angle.
  expect(leer("10<30°V", 80, { sube: 20 })).toEqual(["10 30°V", true]);
});
