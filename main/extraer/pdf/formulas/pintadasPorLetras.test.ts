import { expect, test } from "vitest";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { buscarEcuaciones } from "./pintadasPorLetras.ts";

const FUENTES: Readonly<Record<string, string>> = { R: "TimesNewRoman", C: "TimesNewRoman,Italic", S: "Symbol" };

/** Cada letra de una tirada, con dónde empieza; «_» es un hueco. */
const escribir = (fontName: string, texto: string, x: number, y: number, tam = 10) =>
  Array.from(texto).flatMap((str, i) =>
    str === "_" ? [] : [{ str, fontName, width: tam / 2, transform: [tam, 0, 0, tam, x + (i * tam) / 2, y] }],
  );

const buscar = (letras: readonly object[], nombreDe = (letra: string) => FUENTES[letra]!, escrito = "") => {
  const rayas = [{ x: 143, fin: 165, abajo: 509, arriba: 509 }];
  const inclinadas = [
    { x: 137, fin: 140, abajo: 497, arriba: 502 },
    { x: 140, fin: 143, abajo: 497, arriba: 509 },
  ];
  const ecuaciones = buscarEcuaciones({ letras, rayas, inclinadas, escrito } as unknown as Dibujado, nombreDe);
  return ecuaciones.map(({ sitio, huecos, signos }) => ({
    va: [Math.round(sitio.x), Math.round(sitio.fin)],
    huecos: huecos.map((hueco) => (hueco as unknown as { str: string }).str).join(""),
    signos: signos.map(({ str }) => str).join(""),
  }));
};

test("de una ecuación que se pinta letra a letra, primero las redondas, se sabe dónde está entera y qué raíz lleva", () => {
  const antes = escribir("R", "Dada", 80, 500);
  const ecuacion = [
    ...escribir("R", "(_)", 105, 500),
    ...escribir("R", "1", 160, 500),
    ...escribir("C", "f_x", 100, 500),
    ...escribir("C", "x", 145, 500),
    ...escribir("S", "=", 125, 500),
    ...escribir("S", "+", 152, 500),
  ];
  const detras = escribir("R", "se pide su gráfica y todo lo que se vea en ella".replaceAll(" ", "_"), 180, 500);
  const seguido = escribir("R", "en la hoja, con sus ejes y sus escalas".replaceAll(" ", "_"), 80, 485);
  const pagina = [...antes, ...ecuacion, ...detras, ...seguido];
  expect(buscar(pagina)).toEqual([{ va: [100, 165], huecos: ")1xx+", signos: "√" }]);
  // Si se pintan detrás de todo el texto, no se confunden con él.
  expect(buscar([...antes, ...detras, ...seguido, ...ecuacion]).map(({ va }) => va)).toEqual([[100, 165]]);
  // «√2 m» no lleva nada desordenado.
  const suelta = [...escribir("R", "2__m", 145, 500), ...escribir("S", "=", 60, 485)];
  expect(buscar(suelta)).toEqual([{ va: [137, 165], huecos: "m", signos: "√" }]);
  // Maxima no lleva más letra que la de máquina, y se la conoce por sus rótulos.
  expect(buscar(pagina, () => "CourierNewPSMT", "(%o2)").map(({ va }) => va)).toEqual([[100, 165]]);
  expect(buscar(pagina, () => "CourierNewPSMT")).toEqual([]);
  // Los puntos de una lista también pueden ser de Symbol, y pintarse detrás.
  const lista = [...escribir("R", "de_a", 110, 500), ...escribir("S", "♦", 95, 500), ...escribir("C", "b", 104, 500)];
  expect(buscar(lista)).toEqual([]);
  // En LaTeX, lo que vuelve atrás es el denominador de un quebrado.
  expect(buscar(pagina, (letra) => (letra === "S" ? "ABCDEF+CMSY10" : "Symbol"))).toEqual([]);
});

test("media página pintada en desorden no es una ecuación, y la que cae en el origen de la página no la deja a medias", () => {
  const desordenada = Array.from({ length: 30 }, (_, i) => [
    ...escribir("C", "x", 110, 500 - 7 * i),
    ...escribir("S", "=", 100, 500 - 7 * i),
  ]).flat();
  expect(buscar(desordenada)).toEqual([]);
  const enElOrigen = [...escribir("C", "x", 5, 0), ...escribir("S", "=", -5, 0)];
  expect(buscar(enElOrigen).map(({ va }) => va)).toEqual([[-5, 10]]);
});
