/*
 * Puts into words what a table says only with cell backgrounds. For each grid, the cells whose
 * centre falls on a background are compared with the rest, destacarPintadas decides which texts
 * change, and those changes are carried back to the page's lines, either by rewriting a line or by
 * inserting a new one. Each grid works on the lines left by the one before.
 */
import { destacarCelda, destacarPintadas, PINTADA } from "../../celdasPintadas.ts";
import type { Celda } from "../../markdown.ts";
import { esOpcion } from "../../respuestas.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import type { Reja } from "./rejas.ts";

const estaEn = ({ x, fin, abajo, arriba }: Raya, medio: number, altura: number): boolean =>
  medio > x && medio < fin && altura > abajo && altura < arriba;

/**
 * A line belongs to the cell that holds its middle, so one that runs over several counts for a
 * single cell. With y 686 and size 10, the height tested is 689.
 */
const lineasDe = (celda: Raya, lineas: readonly LineaDePdf[]): readonly LineaDePdf[] =>
  lineas.filter(({ x, fin, y, tam }) => estaEn(celda, (x + fin) / 2, y + 0.3 * tam));

/** Los meses de un cronograma, o la respuesta buena, pueden decirlos sólo el fondo de su celda. */
export const verPintadas = (
  lineas: readonly LineaDePdf[],
  rejas: readonly Reja[],
  fondos: readonly Raya[],
): readonly LineaDePdf[] =>
  fondos.length === 0 || fondos.length > RAYAS_DE_UNA_PAGINA
    ? lineas
    : rejas.reduce((vistas, reja) => verLasDeUna(vistas, reja, fondos), lineas);

function verLasDeUna(lineas: readonly LineaDePdf[], { celdas }: Reja, fondos: readonly Raya[]): readonly LineaDePdf[] {
  const pintadas = new Set(
    celdas.filter(({ x, fin, abajo, arriba }) =>
      fondos.some((fondo) => estaEn(fondo, (x + fin) / 2, (abajo + arriba) / 2)),
    ),
  );
  // If no cell is painted, or all are, colour tells nothing apart and the same lines go back.
  if (pintadas.size === 0 || pintadas.size === celdas.length) return lineas;
  const filas = [...Map.groupBy(celdas, ({ fila }) => fila).values()];
  // Holds the very objects placed in escritas, since a Set compares by identity; a copy would not
  // be found.
  const enColor = new Set<Celda>();
  const escritas = filas.map((fila) =>
    fila.map((celda) => {
      const texto = lineasDe(celda, lineas).map((linea) => linea.texto);
      const escrita = { texto: texto.join(" "), ancho: 1, alto: 1 };
      if (pintadas.has(celda)) enColor.add(escrita);
      return escrita;
    }),
  );
  // This gives a new array, which the loops below can change without touching the one received.
  const vistas = resaltarOpciones(lineas, pintadas);
  for (const [i, fila] of destacarPintadas(escritas, enColor).entries()) {
    for (const [j, { texto }] of fila.entries()) {
      if (texto === escritas[i]![j]!.texto) continue;
      const celda = filas[i]![j]!;
      if (texto === PINTADA) ponerPintada(vistas, celda, lineasDe(filas[i]![0]!, vistas));
      else {
        // Looked up again in vistas, because indexOf needs the objects that are there now, not
        // those replaced earlier.
        const suyas = lineasDe(celda, vistas);
        for (const linea of suyas) vistas[vistas.indexOf(linea)] = { ...linea, texto: destacarCelda(linea.texto) };
      }
    }
  }
  return vistas;
}

/** Cuál de las opciones de un test es la buena se sabe cuando están todas. */
function resaltarOpciones(lineas: readonly LineaDePdf[], pintadas: Iterable<Raya>): LineaDePdf[] {
  const deColor = new Set([...pintadas].flatMap((celda) => lineasDe(celda, lineas)));
  return lineas.map((linea) => (deColor.has(linea) && esOpcion(linea.texto) ? { ...linea, resaltada: true } : linea));
}

/** En su renglón, detrás de lo que tenga a su izquierda. */
function ponerPintada(lineas: LineaDePdf[], { x, fin }: Raya, [primera]: readonly LineaDePdf[]): void {
  // The mark copies height and size from the row's first cell; if that has no line, nothing is
  // added.
  if (!primera) return;
  const anterior = lineas.findLastIndex((linea) => linea.y === primera.y && linea.x < x);
  const medio = (x + fin) / 2;
  // Centred in its cell, so lineasDe would place it there: in one from 100 to 200, at size 9, it
  // goes from 147 to 153.
  const ancho = { x: medio - primera.tam / 3, fin: medio + primera.tam / 3 };
  lineas.splice(anterior + 1, 0, { ...primera, ...ancho, texto: PINTADA, alLado: true, piezas: [] });
}
