import type { Raya } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";
import type { CeldaConRayas } from "./rejas.ts";

export const estanALaPar = (lineas: readonly LineaDePdf[], otras: readonly LineaDePdf[]): boolean =>
  lineas.length === otras.length && lineas.every(({ y, tam }, i) => Math.abs(y - otras[i]!.y) < 0.3 * tam);

/** Los renglones de varias celdas, una vez los que van a la misma altura. */
const alturasDe = (celdas: readonly (readonly LineaDePdf[])[]): LineaDePdf[] =>
  celdas
    .flat()
    .toSorted((a, b) => b.y - a.y)
    .filter(({ y, tam }, i, todas) => i === 0 || todas[i - 1]!.y - y > 0.3 * tam);

/**
 * Varias filas sin raya entre ellas y con celdas por rellenar: llevan una columna de números o de letras sueltas, o una
 * celda se salta la altura de otra, y ninguna frase sigue en el renglón de debajo.
 */
export function tieneHuecos(celdas: readonly CeldaEscrita[]): boolean {
  const alturas = alturasDe(celdas.map(({ lineas }) => lineas));
  const sonFilas = alturas.slice(1).every(({ y, tam }, i) => alturas[i]!.y - y > 0.9 * tam);
  const sonDatos = ({ lineas }: CeldaEscrita) =>
    lineas.length > 2 && lineas.every(({ texto }) => !/\p{L}{2}/u.test(texto));
  const seSalta = ({ lineas }: CeldaEscrita) =>
    lineas
      .slice(1)
      .some((linea, i) => alturas.some(({ y, tam }) => y < lineas[i]!.y - tam / 2 && y > linea.y + tam / 2));
  // Unos números con su nombre al lado, escrito una vez, pueden ser de la misma fila.
  const conDatos = celdas.filter(sonDatos).length;
  const hayNombre = celdas.some(({ lineas }) => lineas.length === 1);
  const sonVarias = conDatos > 1 || (conDatos === 1 && !hayNombre) || celdas.some(seSalta);
  return alturas.length > 2 && sonFilas && sonVarias && !celdas.some(sigueDebajo);
}

/** Varias palabras en cada renglón, y todas las que lo empiezan siguen al de encima, donde no cabían. */
export const esUnaFrase = (celda: CeldaEscrita): boolean =>
  celda.lineas.every(({ texto }, i) => /\S \S/.test(texto) && (i === 0 || /^\p{Ll}/u.test(texto))) &&
  !estanSueltas(celda.lineas, celda);

/** «sí» y, debajo, «sí»: no son los renglones de una frase, sino lo de varias filas. */
export const seRepite = ({ lineas: [primera, ...demas] }: Pick<CeldaEscrita, "lineas">): boolean =>
  demas.length > 0 && demas.every(({ texto }) => texto === primera!.texto);

export const llevaPuntos = ({ lineas }: CeldaEscrita): boolean =>
  lineas.slice(1).some(({ texto }) => PUNTO.test(texto));

/** Una frase que no cabía en su renglón, o los puntos de una lista. */
export const sigueDebajo = (celda: CeldaEscrita): boolean =>
  celda.lineas.slice(1).some((linea, i) => {
    // «perro», «rana»: si ya empieza en minúscula, cada palabra puede ser de una fila.
    const esFrase = /^\p{Ll}[\p{Ll} ]/u.test(linea.texto) && /^\P{Ll}| /u.test(celda.lineas[0]!.texto);
    return PUNTO.test(linea.texto) || (esFrase && !estanSueltas([celda.lineas[i]!, linea], celda));
  });

/** Tres renglones o más a la par en todas las celdas de una fila son otras tantas; dos pueden ser una frase partida. */
export function ponerRayas(
  celdas: readonly CeldaConRayas[],
  dentro: readonly LineaDePdf[][],
  sinRaya: ReadonlySet<number>,
  porRellenar: readonly number[],
): CeldaConRayas[] | null {
  const alturas = new Map(
    [...sinRaya].map((fila) => [fila, alturasDe(dentro.filter((_, i) => celdas[i]!.fila === fila))]),
  );
  const vanALaPar = celdas.every(({ fila, alto }, i) => {
    const suyas = alturas.get(fila);
    const sonClaras = dentro.some((lineas, j) => celdas[j]!.fila === fila && seRepite({ lineas }));
    // Si hay varios renglones en más de una celda, no se sabe si son una fila.
    const conVarios = celdas.filter((otra, j) => otra.fila === fila && dentro[j]!.length > 1);
    if (!suyas) return alto === 1 && conVarios.length < 2;
    return (
      alto === 1 &&
      (suyas.length > 2 || sonClaras) &&
      (porRellenar.includes(fila) || estanALaPar(dentro[i]!, suyas)) &&
      dentro[i]!.every(({ y }, j) => y !== dentro[i]![j - 1]?.y)
    );
  });
  if (!vanALaPar) return null;
  const deMas = (hasta: number) =>
    [...alturas].reduce((suma, [fila, suyas]) => suma + (fila < hasta ? suyas.length - 1 : 0), 0);
  return celdas.flatMap((celda) => {
    const fila = celda.fila + deMas(celda.fila);
    const suyas = alturas.get(celda.fila) ?? [];
    const rayas = suyas.slice(1).map(({ y, tam }, i) => (y + suyas[i]!.y) / 2 + tam / 4);
    return [...rayas, celda.abajo].map((abajo, i) => ({
      ...celda,
      fila: fila + i,
      arriba: rayas[i - 1] ?? celda.arriba,
      abajo,
    }));
  });
}

export interface CeldaEscrita extends CeldaConRayas {
  readonly lineas: LineaDePdf[];
}

/** «a)», «2.», «•»: cada punto de una lista va en su renglón, pero todos son de la misma celda. */
export const PUNTO = new RegExp(`^(?:\\(?[a-z\\d]{1,2}[.)]|${PUNTOS}|[–-]) `, "i");

/** Si alguna acaba donde aún cabía la primera palabra de la siguiente, no son los renglones de una frase. */
export const estanSueltas = (lineas: readonly LineaDePdf[], celda: Pick<Raya, "fin">): boolean => {
  // En una columna pegada a la derecha, lo que sobra está delante.
  const vanALaDerecha = lineas.every(({ fin, tam }) => Math.abs(fin - lineas[0]!.fin) < 0.1 * tam);
  const izquierda = Math.min(...lineas.map(({ x }) => x));
  return (
    !lineas.slice(1).every(({ texto }) => PUNTO.test(texto)) &&
    lineas.slice(0, -1).some((linea, i) => {
      const { texto, x, fin } = lineas[i + 1]!;
      const palabra = ((fin - x) * texto.split(" ", 1)[0]!.length) / texto.length;
      return palabra + linea.tam < Math.max(celda.fin - linea.fin, vanALaDerecha ? linea.x - izquierda : 0);
    })
  );
};
