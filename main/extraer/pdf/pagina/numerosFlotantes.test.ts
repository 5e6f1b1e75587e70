/*
 * Runs made-up page pieces through the three steps that return a floating equation number to its
 * equation: mark numbers painted out of order, take them out of the text, join each to a line.
 * Marking depends on paint order, so the order of the arrays matters as much as their coordinates.
 */
import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { apartarNumeros, numerarEcuaciones, verNumerosFlotantes } from "./numerosFlotantes.ts";

type Escrito = readonly [texto: string, x: number, y: number];

const FORMULA = "formula";

/** Las fórmulas, que un navegador pinta detrás del texto, vuelven aquí a su altura. */
function leer(texto: readonly Escrito[], formulas: readonly Escrito[]) {
  const pintar = (fontName: string, escritos: readonly Escrito[]) =>
    escritos.map(([str, x, y]) => ({ str, fontName, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] }));
  const pintados = [...pintar("texto", texto), ...pintar(FORMULA, formulas)];
  const vistos = verNumerosFlotantes(pintados, ({ fontName }) => fontName === FORMULA);
  // If what stands left of even one marked number lacks a cuerpo, no number is set apart.
  const [resto, numeros] = apartarNumeros(
    vistos.map((trozo) => (trozo.fontName === FORMULA ? { ...trozo, cuerpo: 10 } : trozo)),
  );
  // Formulas were appended last, so they need sorting by height; ties keep paint order.
  const enOrden = resto.toSorted((uno, otro) => otro.transform[5]! - uno.transform[5]!);
  const conSuLinea = numeros.map((uno) => ({ ...uno, numero: lineasDePaginaPdf([uno.numero])[0]! }));
  return numerarEcuaciones(lineasDePaginaPdf(enOrden), conSuLinea).map((linea) => linea.texto);
}

test("los números de ecuación que flotan en una web se leen detrás de la suya, y los de una tabla o un examen se quedan donde están", () => {
  const numeros: Escrito[] = [
    ["(1)", 500, 663],
    ["(2)", 500, 603],
  ];
  const frases: Escrito[] = [
    ["La energía en reposo es", 50, 700],
    ["De donde se despeja", 50, 640],
  ];
  // El número va a la altura de lo más alto de su ecuación, que puede tener varias filas.
  const ecuaciones: Escrito[] = [
    ["E = mc", 250, 660],
    ["a = b", 250, 602],
    ["c = d", 250, 580],
  ];
  // "(2)" at 603 is 1 above "a = b" but 23 above "c = d", so it joins the upper row.
  const leido = ["La energía en reposo es", "E = mc (1)", "De donde se despeja", "a = b (2)", "c = d"];
  expect(leer([...numeros, ...frases], ecuaciones)).toEqual(leido);
  expect(leer([...frases, ...numeros], ecuaciones)).toEqual(leido);
  // Coming after "Grupo" at 700, "(1)" at 663 goes down the page, so it is not marked.
  const tabla = leer([["Función", 250, 700], ["Grupo", 500, 700], ...numeros], ecuaciones);
  expect(tabla).toContain("(1)");
  const preguntas: Escrito[] = [
    ["Calcula el área", 50, 663],
    ["Define continuidad", 50, 603],
  ];
  // Painted first, these numbers are marked, but their neighbours are plain text without cuerpo.
  expect(leer([...numeros, ["Examen", 50, 700], ...preguntas], [])).toEqual([
    "Examen",
    "(1)",
    "Calcula el área",
    "(2)",
    "Define continuidad",
  ]);
});
