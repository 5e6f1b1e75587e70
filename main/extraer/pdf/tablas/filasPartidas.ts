import { type CeldaDePdf, type Fila, INTERLINEA } from "./filas.ts";
import { estanSueltas } from "./variasFilas.ts";

/** Entre dos filas se baja bastante más que entre dos renglones de la misma. */
const ENTRE_FILAS = 1.3;

/** Y entre dos con el nombre sangrado, algo más que hasta lo que sigue de él. */
const ENTRE_RENGLONES = 1.05;

interface Tabla {
  readonly x: number;
  readonly fin: number;
  /** Lo menos que se baja hasta una fila con todas sus celdas. */
  readonly salto: number;
}

/**
 * «abandonar | lanzadera, | nada» y, debajo, sólo «transportador»: en las columnas que lleva, cada celda sigue la de encima, que
 * está a medias, o donde no cabía más, o más cerca de ella que las filas entre sí.
 */
export function juntarPartidas(filas: readonly Fila[]): readonly Fila[] {
  const tabla = medir(filas);
  const juntas: Fila[] = [];
  for (const fila of filas) {
    const anterior = juntas.at(-1);
    const suyas = fila.celdas.map(({ x, lineas }) => {
      return anterior?.celdas.findIndex((otra) => Math.abs(otra.x - x) < lineas[0]!.tam) ?? -1;
    });
    if (anterior && sigueLaFila(anterior, fila, suyas, tabla)) {
      juntas[juntas.length - 1] = ponerEnSuFila(anterior, fila, suyas);
    } else juntas.push(fila);
  }
  return juntas;
}

/**
 * «Evangelio» y, debajo, «   según Mateo | Mt | 28»: lo que sigue del nombre va más adentro y más cerca que la fila siguiente, y
 * los datos, a su altura. Si sólo le pasara a una, o hubiera más filas con sangría, sería el título de ellas.
 */
export function bajarNombres(filas: readonly Fila[]): readonly Fila[] {
  const sangria = ({ celdas }: Fila, { celdas: [nombre] }: Fila) => (celdas[0]!.x - nombre!.x) / nombre!.lineas[0]!.tam;
  const empiezan = filas.map((fila, i) => {
    const [sigue, siguiente] = filas.slice(i + 1, i + 3);
    if (fila.celdas.length > 1 || !sigue || sigue.celdas.length < 2) return false;
    const cerca = ENTRE_RENGLONES * (fila.abajo - sigue.arriba);
    const vaDentro = sangria(sigue, fila) > 0.2 && sangria(sigue, fila) < 2.5;
    return vaDentro && (!siguiente || (sangria(siguiente, fila) < 0.1 && sigue.abajo - siguiente.arriba > cerca));
  });
  if (empiezan.filter(Boolean).length < 2) return filas;
  return filas.flatMap((fila, i) => {
    if (empiezan[i]) return [];
    const [nombre] = (empiezan[i - 1] && filas[i - 1]!.celdas) || [];
    if (!nombre) return [fila];
    const [sigue, ...datos] = fila.celdas;
    const entero = { x: nombre.x, fin: Math.max(nombre.fin, sigue!.fin), lineas: [...nombre.lineas, ...sigue!.lineas] };
    return [{ ...fila, arriba: filas[i - 1]!.arriba, celdas: [entero, ...datos] }];
  });
}

function medir(filas: readonly Fila[]): Tabla {
  const llenas = Math.max(...filas.map(({ celdas }) => celdas.length));
  const saltos = filas.slice(1).flatMap(({ celdas, arriba }, i) => {
    return celdas.length === llenas ? [filas[i]!.abajo - arriba] : [];
  });
  return {
    x: Math.min(...filas.map(({ celdas }) => celdas[0]!.x)),
    fin: Math.max(...filas.map(({ celdas }) => celdas.at(-1)!.fin)),
    salto: saltos.length > 1 ? Math.min(...saltos) : 0,
  };
}

function sigueLaFila(anterior: Fila, fila: Fila, suyas: readonly number[], tabla: Tabla): boolean {
  const { tam } = fila.celdas[0]!.lineas[0]!;
  const salto = anterior.abajo - fila.arriba;
  if (fila.celdas.length >= anterior.celdas.length || salto > INTERLINEA * tam) return false;
  const vaPegada = salto * ENTRE_FILAS < tabla.salto;
  const siguen = fila.celdas.map((celda, i): Sigue => {
    const encima = anterior.celdas[suyas[i]!];
    if (!encima || celda.lineas[0]!.paso !== null) return "no";
    const hasta = anterior.celdas[suyas[i]! + 1]?.x ?? tabla.fin;
    // Lo que parece otra celda es el final de un renglón estirado de la misma.
    if (encima.fin > hasta) return "no";
    if (celda.x > tabla.x + tam) return comoSigue(encima, celda, hasta, vaPegada);
    // El nombre de una fila, con algo al lado, es el de otra.
    return vaPegada && fila.celdas.length === 1 && noCabia(encima, celda, hasta) ? "sí" : "no";
  });
  return siguen.includes("sí") && !siguen.includes("no");
}

type Sigue = "sí" | "puede" | "no";

function comoSigue(encima: CeldaDePdf, celda: CeldaDePdf, hasta: number, vaPegada: boolean): Sigue {
  const [primera, segunda] = encima.lineas;
  if (/\p{L}{2}[,-]$/u.test(encima.lineas.at(-1)!.texto)) return "sí";
  if (!noCabia(encima, celda, hasta) && !(vaPegada && segunda)) return "no";
  // «gato montés» y, debajo, «rata común» son dos cosas.
  if (/^\p{Lu}/u.test(primera!.texto) && /^\p{Ll}{2}/u.test(celda.lineas[0]!.texto)) return "sí";
  if (!vaPegada) return "no";
  return segunda ? "sí" : primera!.texto.includes(" ") ? "puede" : "no";
}

function noCabia({ lineas }: CeldaDePdf, { lineas: [linea] }: CeldaDePdf, fin: number): boolean {
  const encima = lineas.at(-1)!;
  const sonPalabras = [encima, linea!].every(({ texto }) => /\p{L}{2}/u.test(texto));
  return sonPalabras && !/[.!?]$/.test(encima.texto) && !estanSueltas([encima, linea!], { fin });
}

const ponerEnSuFila = (fila: Fila, { celdas, abajo }: Fila, suyas: readonly number[]): Fila => ({
  ...fila,
  abajo,
  celdas: fila.celdas.map((celda, cual) => {
    const sigue = celdas[suyas.indexOf(cual)];
    if (!sigue) return celda;
    return { ...celda, fin: Math.max(celda.fin, sigue.fin), lineas: [...celda.lineas, ...sigue.lineas] };
  }),
});
