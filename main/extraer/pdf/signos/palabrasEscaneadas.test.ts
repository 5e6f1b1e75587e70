/*
 * Checks the three repairs made to scanned pages: widening words, restoring their spaces and
 * levelling their heights. The last two run in that order inside `leer`, which joins the result
 * into lines.
 */
import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { asentarPalabras, ensancharPalabras, ponerSusEspacios } from "./palabrasEscaneadas.ts";

test("en un libro escaneado, cada palabra ocupa lo que ocupa en la imagen, y las columnas siguen separadas", () => {
  const renglon = (y: number) =>
    ["unas", "palabras", "con", "su", "sitio", "columna"].map((str, i) => ({
      str,
      width: 3.5 * str.length,
      transform: [10, 0, 0, 10, [0, 23, 66, 84, 97, 200][i]!, y],
    }));
  // Five rows are the least that works: each gives four usable ratios, all about 1.43 (20 / 14 for
  // «unas»), and below 20 ratios nothing is widened. «sitio» is left out, since 82.5 spare units
  // reach past the column limit of 30.
  const pagina = [100, 88, 76, 64, 52].flatMap(renglon);
  const huecos = ensancharPalabras(pagina)
    .slice(0, 6)
    .map(({ transform, width }, i, todos) => (todos[i + 1]?.transform[4] ?? Infinity) - transform[4]! - width);
  expect(huecos.slice(0, 4).every((hueco) => hueco >= 3 && hueco < 5)).toBe(true);
  expect(huecos[4]).toBeGreaterThan(50);
  const titulo = { str: "Título", width: 30, transform: [16, 0, 0, 16, 0, 200] };
  const letras = ensancharPalabras([titulo, ...pagina]).map((trozo) => "cuerpo" in trozo && trozo.cuerpo);
  expect(letras.slice(0, 2)).toEqual([16, 10]);
});

type Palabra = readonly [str: string, x: number, y: number, tam?: number];

const leer = (escrito: string, ...palabras: readonly Palabra[]) => {
  const trozos = palabras.map(([str, x, y, tam = 10]) => ({
    str,
    width: 5 * str.length,
    transform: [tam, 0, 0, tam, x, y],
  }));
  return lineasDePaginaPdf(asentarPalabras(ponerSusEspacios(trozos, escrito))).map(({ texto }) => texto);
};

test("en una página escaneada, dos palabras que casi se tocan van separadas, como se escribieron, y un número, entero", () => {
  const escrito = "avec grand plaisir que nous en 1 963 , etc.";
  // The gaps of 0 and 1 are under 3, so the missing spaces come from `escrito`; none is put
  // between two digits, hence «1963».
  expect(leer(escrito, ["avec", 0, 100], ["grand plaisirque", 20, 100], ["nous en 1963, etc.", 101, 100])).toEqual([
    "avec grand plaisir que nous en 1963 , etc.",
  ]);
  // El lector se puede haber saltado algo de lo escrito, o haberlo cambiado.
  expect(leer(`al pie ${escrito}`, ["ave©", 0, 100], ["grand plaisirque", 23, 100])).toEqual([
    "ave© grand plaisir que",
  ]);
});

test("en una página escaneada, una palabra algo más alta que la de al lado va en su renglón, y un exponente, encima", () => {
  const seguido = ["avec", "grand plaisir", "que"];
  expect(leer(seguido.join(" "), ["avec", 0, 100], ["grand plaisir", 21, 102.7], ["que", 87, 100.4])).toEqual([
    seguido.join(" "),
  ]);
  // The «2» is in small type (6 against 10) and has no three letters together, so it keeps its
  // height, and «de tela» is levelled with «son 10 m».
  expect(leer("", ["son 10 m", 0, 100], ["2", 40, 104, 6], ["de tela", 48, 100.5])).toEqual(["son 10 m^2 de tela"]);
  expect(leer("", ["primero", 0, 100], ["segundo", 0, 90])).toEqual(["primero", "segundo"]);
  // Una mancha de la hoja, reconocida como un punto enorme, no baja lo que tiene al lado.
  const mancha = { str: "•", width: 20, transform: [56, 0, 0, 56, 0, 80] };
  // The size used is capped at twice the smaller one, 20, so the tolerance is 13 and the 20
  // between the two heights exceeds it; with 56 it would be 36.4 and «Nota» would drop to 80.
  const palabra = { str: "Nota", width: 20, transform: [10, 0, 0, 10, 40, 100] };
  expect(asentarPalabras([mancha, palabra])[1]).toEqual(palabra);
});
