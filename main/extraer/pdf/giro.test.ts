import { expect, test } from "vitest";
import { girar, giroDe, ponerDondeLoDeAntes } from "./giro.ts";

const trozo = (str: string, transform: number[], width = 0) => ({
  str,
  transform,
  dir: "",
  width,
  height: 0,
  fontName: "",
  hasEOL: false,
});

test("lo que un documento estropeado no dice dónde va se queda donde lo de antes", () => {
  const sitio = [10, 0, 0, 10, 50, 700];
  const trozos = [trozo("Hola", sitio, 20), trozo("a", [10, 0, 0, 10, NaN, NaN], 5), trozo("todos", sitio, NaN)];
  expect(ponerDondeLoDeAntes(trozos)).toEqual([trozos[0], trozo("a", sitio), trozo("todos", sitio)]);
});

test("una página escrita de lado o del revés se endereza, con el texto en su sitio", () => {
  const derecho = [10, 0, 0, 10, 50, 700];
  for (const [papel, escrito] of [
    [[0, 0, 600, 800], derecho],
    [
      [0, 0, 800, 600],
      [0, 10, -10, 0, 100, 50],
    ],
    [
      [0, 0, 600, 800],
      [-10, 0, 0, -10, 550, 100],
    ],
    [
      [0, 0, 800, 600],
      [0, -10, 10, 0, 700, 550],
    ],
  ]) {
    const pagina = [trozo("Un renglón", escrito!), trozo("pie", derecho)];
    const [primero] = girar(pagina, giroDe(papel!, pagina));
    expect("str" in primero! && primero.transform.map((numero) => numero + 0)).toEqual(derecho);
  }
  const apaisada = [trozo("Un renglón", [0, 10, -10, 0, 100, 50]), trozo("7", derecho)];
  expect(girar(apaisada, giroDe([0, 0, 600, 800], apaisada))).toHaveLength(1); // sin su número de página
});
