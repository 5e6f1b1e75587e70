import { escaparLinea, tablaMarkdown } from "../markdown.ts";
import { formulaEnLinea } from "./formulas.ts";
import { buscar, leerXml, type Nodo, primero } from "./xml.ts";

export interface Diapositiva {
  readonly titulo: string;
  readonly cuerpo: string;
  readonly listas: number;
  readonly tablas: number;
}

interface Parrafo {
  readonly texto: string;
  readonly nivel: number;
  readonly conPunto: boolean;
}

/** El número de página, la fecha y los pies se repiten en todas y no dicen nada. */
const DE_RELLENO = ["sldNum", "dt", "ftr", "hdr"];
const claseDe = (forma: Nodo) => primero(forma, "p:ph")?.atributos.type;

export function diapositivaAMarkdown(xml: string): Diapositiva {
  const bloques: string[] = [];
  let titulo = "";
  let listas = 0;
  let tablas = 0;
  for (const forma of buscar(leerXml(xml), "p:sp", "p:graphicFrame")) {
    if (forma.nombre === "p:graphicFrame") {
      const tabla = tablaMarkdown(filasDeTabla(forma));
      if (!tabla) continue;
      bloques.push(tabla);
      tablas += 1;
      continue;
    }
    const clase = claseDe(forma);
    const parrafos = parrafosDe(forma);
    if (parrafos.length === 0 || DE_RELLENO.includes(clase ?? "")) continue;
    if (!titulo && (clase === "title" || clase === "ctrTitle")) {
      titulo = textoSeguido(parrafos);
      continue;
    }
    bloques.push(parrafos.map(escribirParrafo).join("\n"));
    if (parrafos.some((parrafo) => parrafo.conPunto)) listas += 1;
  }
  return { titulo, cuerpo: bloques.join("\n\n"), listas, tablas };
}

const textoSeguido = (parrafos: readonly Parrafo[]) => parrafos.map(({ texto }) => texto).join(" ");

const escribirParrafo = ({ texto, nivel, conPunto }: Parrafo) =>
  conPunto ? `${"  ".repeat(nivel)}- ${texto}` : escaparLinea(texto);

const parrafosDe = (forma: Nodo): Parrafo[] =>
  [...buscar(forma, "a:p")]
    .map((parrafo) => ({
      texto: textoDe(parrafo),
      nivel: Math.min(4, Number(primero(parrafo, "a:pPr")?.atributos.lvl) || 0),
      conPunto: primero(parrafo, "a:buNone") === undefined,
    }))
    .filter(({ texto }) => texto !== "");

const textoDe = (nodo: Nodo): string =>
  [...buscar(nodo, "a:t", "a:br", "m:oMath")]
    .map((trozo) => (trozo.nombre === "a:br" ? " " : trozo.nombre === "m:oMath" ? formulaEnLinea(trozo) : trozo.texto))
    .join("")
    .replace(/\s+/g, " ")
    .trim();

const filasDeTabla = (marco: Nodo): string[][] =>
  [...buscar(marco, "a:tr")].map((fila) => [...buscar(fila, "a:tc")].map((celda) => textoSeguido(parrafosDe(celda))));

/** Lo que el profesor escribió debajo de la diapositiva. */
export function notasDeOrador(xml: string): string {
  const formas = [...buscar(leerXml(xml), "p:sp")].filter((forma) => !DE_RELLENO.includes(claseDe(forma) ?? ""));
  const textoDeFormas = (elegidas: readonly Nodo[]) =>
    elegidas
      .map((forma) => textoSeguido(parrafosDe(forma)))
      .filter((texto) => texto !== "")
      .join(" ");
  return textoDeFormas(formas.filter((forma) => claseDe(forma) === "body")) || textoDeFormas(formas);
}
