/*
 * Turns the raw text fragments of a PDF page into lines with position, size and style. Fragments
 * become pieces, pieces are repaired and settled, then gathered into written rows, and each row
 * yields its lines according to whether it is code, numbered code or ordinary text. The order
 * matters, because rows are built by looking only at the latest ones.
 */
import { enderezarLetras } from "../../resultado.ts";
import type { Raya } from "../dibujos/trazados.ts";
import type { Pieza } from "../formulas/pieza.ts";
import { juntarRecortadas } from "../formulas/recortadas.ts";
import { anchoSinEspacio, DE_COLUMNAS } from "../trozo.ts";
import { asentarPiezas } from "./asentarPiezas.ts";
import { filasDeCodigo } from "./filasDeCodigo.ts";
import { DE_ANCHO_IGUAL, esCodigo } from "./letraDeMaquina.ts";
import type { LineaDePdf, TrozoDePdf } from "./linea.ts";
import { juntarNumerales } from "./numeralesDePuntos.ts";
import { numerosDeCodigo } from "./numerosDeCodigo.ts";
import { conSuParrafo } from "./parrafos.ts";
import { puntosDeCodigo } from "./puntosDeCodigo.ts";
import { Renglon } from "./renglon.ts";
import { RenglonEscrito } from "./renglonEscrito.ts";

type EsDeLetra = (letra: string) => boolean;

/**
 * Without the font predicates no piece is fixed-width, so esCodigo finds no code; the two lists of
 * rules serve only to join clipped pieces.
 */
export function lineasDePaginaPdf(
  trozos: readonly TrozoDePdf[],
  esDeAnchoFijo: EsDeLetra = () => false,
  rayas: readonly Raya[] = [],
  recortes: readonly Raya[] = [],
  esNegrita: EsDeLetra = () => false,
  esCursiva: EsDeLetra = () => false,
): LineaDePdf[] {
  const piezas = juntarNumerales(piezasDe(trozos, esDeAnchoFijo, esNegrita, esCursiva));
  return enLineas(enRenglones(asentarPiezas(juntarRecortadas(conSuParrafo(piezas), rayas, recortes))));
}

/** La de «AB» puede estar pintada entre las dos letras, y a trozos. */
const FLECHA_EN_MEDIO = /(?<![\p{L}\p{M}])(\p{Lu})\u20d6*\u20d7(\p{Lu})(?![\p{L}\p{M}])/gu;

/**
 * One Asian character marks its font as not fixed-width for the whole page, Latin text included,
 * so that set must be complete before any piece is built. Blank fragments are dropped.
 */
function piezasDe(
  trozos: readonly TrozoDePdf[],
  esDeAnchoFijo: EsDeLetra,
  esNegrita: EsDeLetra,
  esCursiva: EsDeLetra,
): readonly Pieza[] {
  // Un programa en columnas puede llevar un comentario en chino sin dejar de serlo.
  const asiaticas = new Set(
    trozos.flatMap(({ str, fontName = "" }) =>
      fontName !== DE_COLUMNAS && DE_ANCHO_IGUAL.test(str) ? [fontName] : [],
    ),
  );
  return trozos.flatMap((trozo): Pieza[] => {
    const { str, transform, width = 0, fontName = "", celda, parrafo, cuerpo, renglon, alto, alMargen } = trozo;
    if (!str.trim()) return [];
    const [, , c = 0, d = 0, x = 0, y = 0] = transform;
    // The length of (c, d) gives the size even for rotated text, and rounding to tenths (11.96
    // becomes 12) lets later code compare sizes with strict equality.
    const tam = Math.round(Math.hypot(c, d) * 10) / 10;
    return [
      {
        texto: enderezarLetras(str).replace(FLECHA_EN_MEDIO, "$1$2\u20d7"),
        x,
        fin: x + anchoSinEspacio(str, width, tam),
        y,
        tam,
        fija: esDeAnchoFijo(fontName) && !asiaticas.has(fontName),
        negrita: esNegrita(fontName),
        cursiva: esCursiva(fontName),
        celda,
        parrafo,
        cuerpo,
        renglon,
        alto,
        alMargen,
      },
    ];
  });
}

/**
 * Only the last two rows can still change. The fraction or mass test comes before admite because
 * it removes the last row and folds it, with the new piece, into the one before.
 */
function enRenglones(piezas: readonly Pieza[]): readonly RenglonEscrito[] {
  const renglones: Renglon[] = [];
  for (const pieza of piezas) {
    const [penultimo, ultimo] = [renglones.at(-2), renglones.at(-1)];
    if (ultimo && (penultimo?.esNumeradorDe(ultimo, pieza) || penultimo?.esMasaDe(ultimo, pieza))) {
      renglones.pop();
      penultimo.ponerDetrasDelQuebrado(ultimo, pieza);
    } else if (ultimo?.admite(pieza)) ultimo.poner(pieza);
    else renglones.push(new Renglon(pieza));
  }
  return renglones.map((renglon) => new RenglonEscrito(renglon));
}

/**
 * Rows are recognised by their first piece, the same object throughout. Numbered rows are kept out
 * of the search for code rows and handled last.
 */
function enLineas(renglones: readonly RenglonEscrito[]): LineaDePdf[] {
  const escritos = renglones.map(({ piezas }) => piezas);
  const [numeros, puntos] = [numerosDeCodigo(escritos, esCodigo), puntosDeCodigo(escritos, esCodigo)];
  const filas = filasDeCodigo(renglones.filter(({ piezas: [primera] }) => !numeros.has(primera!)));
  let paso: number | null = null;
  return renglones.flatMap((renglon) => {
    if (puntos.has(renglon.piezas[0]!)) return renglon.sinPunto();
    if (filas.has(renglon)) return renglon.celdas();
    if (!numeros.has(renglon.piezas[0]!)) return renglon.lineas();
    const linea = renglon.numerado(paso);
    // Each numbered row receives the paso of the previous numbered one, so rows must be visited in
    // order; other rows leave it untouched.
    ({ paso } = linea);
    return linea;
  });
}
