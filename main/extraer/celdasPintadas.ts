import { quitarDestacado, signoDeDestacado } from "./destacado.ts";
import type { Celda } from "./markdown.ts";
import { esOpcion } from "./respuestas.ts";

/** La casilla pintada de un cronograma, que no lleva nada escrito. */
export const PINTADA = "■";

/**
 * La única celda en color de su fila es la que alguien ha marcado, como la respuesta buena, y las vacías dicen en qué mes va
 * cada tarea. La cabecera, el total, una fila sí y otra no o una columna van enteros de un color, y no dicen nada.
 */
export function destacarPintadas(filas: readonly Celda[][], enColor: ReadonlySet<Celda>): readonly Celda[][] {
  if (enColor.size === 0) return filas;
  const vaEntera = (celdas: readonly Celda[]) => celdas.every((celda) => enColor.has(celda));
  // Su cabecera puede ir de otra manera.
  const cuerpo = filas.slice(filas.length > 2 ? 1 : 0);
  // La cabecera tiene menos celdas si «Octubre» vale para cuatro semanas.
  const columnaEntera = columnasDe(filas, cuerpo).map(vaEntera);
  return filas.map((fila) => {
    const [, ...datos] = fila;
    // Los nombres de las filas pueden ir en blanco; en un cronograma, los meses pintados no llevan nada escrito.
    if (vaEntera(fila) || (datos.length > 1 && vaEntera(datos) && datos.some(estaEscrita))) return fila;
    const escritas = fila.filter(estaEscrita);
    const esLaUnica = escritas.length > 1 && escritas.filter((celda) => enColor.has(celda)).length === 1;
    return fila.map((celda, j) => {
      if (j === 0 || !enColor.has(celda) || (columnaEntera[j] ?? true) || escritas.length === 0) return celda;
      if (!estaEscrita(celda)) return { ...celda, texto: PINTADA };
      return esLaUnica && !esOpcion(celda.texto) ? { ...celda, texto: destacarCelda(celda.texto) } : celda;
    });
  });
}

/** «2 | Las aves · · · · · | 14». */
const DE_UN_INDICE = /(?:[·.] ?){4}/;

/**
 * El total de una tabla, o los nombres de sus filas, destacan si no va en negrita casi todo. La cabecera ya se ve que lo es, y
 * una columna entera que no es la de los nombres no dice nada.
 */
export function destacarNegritas(filas: readonly Celda[][], enNegrita: ReadonlySet<Celda>): readonly Celda[][] {
  if (enNegrita.size === 0) return filas;
  const cuerpo = filas.slice(1);
  const columnaEntera = columnasDe(filas, cuerpo).map((celdas) =>
    celdas.every((celda) => !estaEscrita(celda) || enNegrita.has(celda)),
  );
  const suyas = new Set(
    cuerpo
      .filter((fila) => !fila.some(({ texto }) => DE_UN_INDICE.test(texto)))
      .flatMap((fila) =>
        fila.filter((celda, j) => enNegrita.has(celda) && estaEscrita(celda) && (j === 0 || !columnaEntera[j])),
      ),
  );
  if (suyas.size > cuerpo.flat().filter(estaEscrita).length / 2) return filas;
  return filas.map((fila) =>
    fila.map((celda) => (suyas.has(celda) ? { ...celda, texto: destacarCelda(celda.texto) } : celda)),
  );
}

/** Las celdas del cuerpo de una tabla, por columnas: tantas como tenga su fila más larga. */
const columnasDe = (filas: readonly Celda[][], cuerpo: readonly Celda[][]): readonly (readonly Celda[])[] =>
  Array.from({ length: filas.reduce((mayor, { length }) => Math.max(mayor, length), 0) }, (_, i) =>
    cuerpo.flatMap((fila) => fila[i] ?? []),
  );

const estaEscrita = ({ texto }: Celda): boolean => texto.trim() !== "";

/** Cada renglón de la celda lleva sus signos, porque puede acabar en otra fila. */
export const destacarCelda = (texto: string): string =>
  quitarDestacado(texto).replace(
    /[^\s](?:[^\u2029]*[^\s])?/g,
    (renglon) => signoDeDestacado("negrita", true) + renglon + signoDeDestacado("negrita", false),
  );
