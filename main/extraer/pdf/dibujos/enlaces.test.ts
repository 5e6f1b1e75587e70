import { expect, test } from "vitest";
import type { Dibujado } from "./dibujos.ts";
import { escribirEnlaces } from "./enlaces.ts";
import type { Raya } from "./trazados.ts";

const trozo = (str: string, x: number, y = 0, tam = 10) => ({
  str,
  width: (str.length * tam) / 2,
  transform: [tam, 0, 0, tam, x, 700 + y],
});
const raya = (x: number, fin: number, abajo: number, arriba = abajo): Raya => ({
  x,
  fin,
  abajo: 700 + abajo,
  arriba: 700 + arriba,
});
const leer = (rayas: readonly Raya[], ...trozos: readonly ReturnType<typeof trozo>[]) => {
  const [escritos, { rayas: quedan }] = escribirEnlaces(trozos, { rayas } as unknown as Dibujado);
  return [escritos.map(({ str }) => str).join(""), quedan.length];
};

test("los enlaces dibujados de una molécula se escriben, con lo que cada átomo lleva encima o debajo", () => {
  const doble = [raya(66, 88, 2.5), raya(66, 88, 4.5)];
  expect(leer(doble, trozo("CH", 50), trozo("2", 61, -2, 7), trozo("CH", 90))).toEqual(["CH2=CH", 0]);
  const cetona = [raya(62, 78, 2.5), raya(87, 103, 2.5), raya(81.5, 81.5, 9, 28), raya(83.5, 83.5, 9, 28)];
  const oxigeno = trozo("O", 80, 30);
  expect(leer(cetona, trozo("CH", 50), trozo("C", 80), oxigeno, trozo("CH", 105))).toEqual(["CH–C(=O)–CH", 0]);
});

test("la raya de un quebrado o la que no va entre dos átomos no es un enlace", () => {
  const quebrado = [trozo("A", 50), trozo("x", 62, 8), trozo("2", 62, -8), trozo("B", 72)];
  expect(leer([raya(57, 70, 2.5)], ...quebrado)).toEqual(["Ax2B", 1]);
  expect(leer([raya(62, 78, 2.5)], trozo("de", 50), trozo("a", 80))).toEqual(["dea", 1]);
  expect(leer([raya(52, 52, 9, 28)], trozo("C", 50), trozo("O", 50, 30))).toEqual(["CO", 1]);
});
