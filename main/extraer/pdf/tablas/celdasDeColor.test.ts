/*
 * Draws small ruled tables with some cells filled, and checks the Markdown rows they end up as.
 * The helper turns a grid of strings into rules, text and backgrounds, finds the grids among the
 * rules, lets verPintadas change the lines and only then renders the page.
 */
import { expect, test } from "vitest";
import { escribirDestacado } from "../../destacado.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { verPintadas } from "./celdasDeColor.ts";
import { buscarRejas } from "./rejas.ts";

const [ANCHO, ALTO] = [100, 20];
/**
 * Heights grow upwards from the foot of the page, so rows go down from 700: row 1, column 2 spans
 * 200 to 300 across and 660 to 680 in height.
 */
const sitioDe = (fila: number, columna: number): Raya => ({
  x: ANCHO * columna,
  fin: ANCHO * (columna + 1),
  abajo: 700 - ALTO * (fila + 1),
  arriba: 700 - ALTO * fila,
});

/** Las celdas con «#» llevan fondo. */
function leer(...filas: readonly (readonly string[])[]): readonly string[] {
  const celdas = filas.flatMap((fila, i) => fila.map((texto, j) => ({ texto, ...sitioDe(i, j) })));
  // A lone «#» leaves no text at all, so that cell exists only as a background.
  const trozos = celdas.flatMap(({ texto, x, abajo }): Trozo[] => {
    const escrito = texto.replace("#", "");
    return escrito ? [[escrito, x + 5, abajo + 6]] : [];
  });
  const [ancho, alto] = [ANCHO * filas[0]!.length, ALTO * filas.length];
  // The extra empty row adds the closing rule: three rows need four. The same goes for the columns
  // below.
  const tumbadas = [...filas, []].map((_, i) => ({ x: 0, fin: ancho, abajo: 700 - ALTO * i, arriba: 700 - ALTO * i }));
  const dePie = [...filas[0]!, ""].map((_, j) => ({ x: ANCHO * j, fin: ANCHO * j, abajo: 700 - alto, arriba: 700 }));
  const rayas = [...tumbadas, ...dePie];
  const rejas = buscarRejas(rayas);
  const fondos = celdas.filter(({ texto }) => texto.startsWith("#"));
  const lineas = verPintadas(situar(trozos, rayas), rejas, fondos);
  const { markdown } = paginaPdfAMarkdown(lineas, new Map(), null, 0, [], rejas);
  return escribirDestacado(markdown)
    .split("\n")
    .filter((renglon) => !renglon.includes("---"))
    .map((renglon) => renglon.replace(/^\| | *\|$/g, ""));
}

test("lo que una tabla sólo dice con el color de sus celdas se lee: los meses de cada tarea y la respuesta buena", () => {
  expect(leer(["#Tarea", "#Enero", "#Marzo"], ["Plan", "#", ""], ["Obra", "", "#"])).toEqual([
    "Tarea | Enero | Marzo",
    "Plan | ■ |",
    "Obra |  | ■",
  ]);
  expect(leer(["Es celular", "#V", "F"], ["Es un virus", "V", "#F"])).toEqual([
    "Es celular | **V** | F",
    "Es un virus | V | **F**",
  ]);
  // La columna en la que hay que escribir, y una fila sí y otra no.
  expect(leer(["Tema", "Nota"], ["Uno", "#"], ["Dos", "#"])[1]).toBe("Uno |");
  // The last row is filled from end to end, so its empty cell must stay empty.
  expect(leer(["#Uno", "#x", "#"], ["Dos", "", "x"], ["#Tres", "#", "#x"])[2]).toBe("Tres |  | x");
  expect(leer(["Mes", "Ventas"], ["Enero", "3"], ["#Total", "#3"])).toEqual(["Mes | Ventas", "Enero | 3", "Total | 3"]);
});
