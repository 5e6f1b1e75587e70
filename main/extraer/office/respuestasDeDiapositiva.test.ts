/*
 * Checks which words of a slide end up in bold once diapositivaAMarkdown and escribirDestacado
 * have both run. Small helpers build the slide XML by hand, and leer turns it into a list of
 * written lines to compare with the expected ones. What must stand out is set beside a near twin
 * that must not.
 */
import { expect, test } from "vitest";
import { escribirDestacado } from "../destacado.ts";
import { diapositivaAMarkdown } from "./diapositiva.ts";

const parrafo = (escrito: string, letra = "", lista = "<a:buNone/>") =>
  `<a:p><a:pPr>${lista}</a:pPr><a:r>${letra}<a:t>${escrito}</a:t></a:r></a:p>`;
const cuadro = (parrafos: readonly string[], fondo = "") =>
  `<p:sp><p:spPr>${fondo}</p:spPr><p:txBody>${parrafos.join("")}</p:txBody></p:sp>`;
const pintado = (color: string) => `<a:solidFill><a:srgbClr val="${color}"/></a:solidFill>`;
/**
 * Blocks are joined by a blank line and then split on runs of line breaks, so each item is one
 * line and the blank ones between blocks disappear.
 */
const leer = (...cuadros: readonly string[]) =>
  diapositivaAMarkdown(`<p:sld>${cuadros.join("")}</p:sld>`, new Map(), new Map())
    .bloques.map(({ escrito }) => escribirDestacado(escrito))
    .join("\n\n")
    .split(/\n+/);

test("en una diapositiva con un test resuelto, la respuesta buena es la opción que no se ve como las demás", () => {
  const opciones = ["a) Lyon", "b) París", "c) Niza"];
  const resuelto = ["a) Lyon", "b) **París**", "c) Niza"];
  // Puts buena on the middle option, París, and otras on the other two.
  const conLetra = (buena: string, otras = "") =>
    leer(cuadro(opciones.map((una, i) => parrafo(una, i === 1 ? buena : otras))));
  const enColor = (color: string) => `<a:rPr>${pintado(color)}</a:rPr>`;
  expect(conLetra('<a:rPr b="1"/>')).toEqual(resuelto);
  expect(conLetra('<a:rPr u="sng"/>')).toEqual(resuelto);
  expect(conLetra(enColor("00B050"), enColor("1F3864"))).toEqual(resuelto);
  expect(conLetra(enColor("1F3864"), enColor("1F3864"))).toEqual(opciones);
  // Black beside options with no colour of their own does not count as a difference.
  expect(conLetra(enColor("000000"))).toEqual(opciones);
  // Here the letters are not in the text: the list numbering has to supply the a), b) and c) that
  // resuelto expects.
  const numerada = '<a:buAutoNum type="alphaLcParenR"/>';
  const sinLetra = ["Lyon", "París", "Niza"].map((una, i) => parrafo(una, i === 1 ? '<a:rPr b="1"/>' : "", numerada));
  expect(leer(cuadro(sinLetra))).toEqual(resuelto);
  // Cada una en su cuadro, y la buena en uno verde.
  const enCuadros = (verde: string) =>
    leer(...opciones.map((una, i) => cuadro([parrafo(una)], pintado(i === 1 ? verde : "4472C4"))));
  expect(enCuadros("00B050")).toEqual(resuelto);
  expect(enCuadros("4472C4")).toEqual(opciones);
  const celda = (escrita: string, color: string) =>
    `<a:tc>${parrafo(escrita)}<a:tcPr><a:solidFill><a:schemeClr val="${color}"/></a:solidFill></a:tcPr></a:tc>`;
  const fila = (...celdas: readonly string[]) => `<a:tr>${celdas.join("")}</a:tr>`;
  const filas = [
    fila(celda("Es celular", "bg1"), celda("V", "accent6"), celda("F", "bg1")),
    fila(celda("Es un virus", "bg1"), celda("V", "bg1"), celda("F", "accent6")),
  ];
  // The skipped item is the row of dashes that Markdown puts under the first row of a table.
  const [primera, , segunda] = leer(`<p:graphicFrame>${filas.join("")}</p:graphicFrame>`);
  expect([primera, segunda]).toEqual(["| Es celular | **V** | F |", "| Es un virus | V | **F** |"]);
});

test("en una diapositiva se distingue lo escrito en el color del que se habla, y lo repasado con el rotulador", () => {
  // Gives back the second line, the one after enunciado, since only the instruction changes
  // between the two checks.
  const frase = (enunciado: string) =>
    leer(
      cuadro([
        parrafo(enunciado),
        `<a:p><a:pPr><a:buNone/></a:pPr><a:r><a:t>El perro </a:t></a:r><a:r><a:rPr b="0">${pintado("FF0000")}</a:rPr><a:t>come</a:t></a:r><a:r><a:t> y </a:t></a:r><a:r><a:rPr><a:highlight><a:srgbClr val="FFFF00"/></a:highlight></a:rPr><a:t>bebe</a:t></a:r><a:r><a:t> siempre.</a:t></a:r></a:p>`,
      ]),
    )[1];
  expect(frase("Los verbos van en rojo")).toBe("El perro **come** y **bebe** siempre.");
  expect(frase("Lee")).toBe("El perro come y **bebe** siempre.");
});

test("de dos renglones que ponen lo mismo en una diapositiva, sólo destaca el que va en negrita", () => {
  const negrita = '<a:rPr b="1"/>';
  const programa = '<a:rPr><a:latin typeface="Consolas"/></a:rPr>';
  const conProgramas = cuadro([
    parrafo("x = 1", programa),
    parrafo("print", negrita),
    parrafo("Escribe en la pantalla."),
    parrafo("print", programa),
    parrafo("Ejemplo"),
  ]);
  // Ejemplo is plain in the first box and bold in this one, just as print is bold once and code
  // once, so a mark placed by matching the text alone could fall on the wrong line.
  const conEjemplo = cuadro([parrafo("Se usa así:"), parrafo("Ejemplo", negrita), parrafo("Un saludo.")]);
  expect(leer(conProgramas, conEjemplo).join("\n")).toBe(
    "```\nx = 1\n```\n**print**\nEscribe en la pantalla.\n```\nprint\n```\nEjemplo\nSe usa así:\n**Ejemplo**\nUn saludo.",
  );
});
