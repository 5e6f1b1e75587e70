import type { Raya } from "../dibujos/trazados.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import type { Trozo } from "../trozo.ts";
import type { TrozoDeCelda } from "./enSuCelda.ts";
import { RENGLONES_DE_CELDA } from "./filas.ts";
import { type CeldaConRayas, estaDentro, HOLGURA, type Reja } from "./rejas.ts";

const LARGO_DE_CASILLA = 15;

/** Una columna de casillas iguales, cada una con un dato o en blanco: una pila, una cola, los sitios de una memoria. */
const esUnaPila = (celdas: readonly CeldaConRayas[], escritos: readonly (readonly Trozo[])[]): boolean =>
  Math.max(...celdas.map(altoDe)) - Math.min(...celdas.map(altoDe)) < HOLGURA &&
  escritos.filter(({ length }) => length > 0).length > 1 &&
  escritos.every((suyos) => suyos.map(({ str }) => str).join("").length < LARGO_DE_CASILLA);

const altoDe = ({ arriba, abajo }: Raya) => arriba - abajo;

const PARTE_ESCRITA = 0.25;

const CELDAS_ESCRITAS = 4;

/** Las que llevan una tabla escrita: no las de un gráfico, un papel cuadriculado ni el marco de dos columnas de texto. */
export function rejasEscritas(rejas: readonly Reja[], trozos: readonly TrozoDeCelda[]): Reja[] {
  return rejas.filter(({ celdas }) => {
    if (sonRecuadros(celdas)) return false;
    const escritos = celdas.map((celda) => escritosEn(celda, trozos));
    if (celdas.every(({ columna, ancho }) => columna + ancho === 1)) return esUnaPila(celdas, escritos);
    const renglones = celdas.map((celda, i) => contarRenglones(celda, escritos[i]!));
    if (esSoloCabecera(celdas, renglones)) return true;
    return (
      (hayBastantes(celdas, renglones) || soloFaltaRellenarla(celdas, trozos)) &&
      celdas.every((_, i) => noSonVarias(celdas, escritos, renglones, i))
    );
  });
}

/** Entre dos rayas de pie más juntas no cabe una letra. */
const UNA_LETRA = 2 * HOLGURA;

/** El de un programa y la raya gorda que tiene debajo no acaban justo en el mismo sitio, y lo que queda no es una columna. */
function sonRecuadros(celdas: readonly CeldaConRayas[]): boolean {
  const anchas = celdas.filter(({ x, fin }) => fin - x > UNA_LETRA);
  return anchas.length < celdas.length && anchas.every(({ columna }) => columna === anchas[0]!.columna);
}

export const escritosEn = <T extends Trozo>(celda: Raya, trozos: readonly T[]): T[] =>
  trozos.filter(({ str, transform: [, , , tam = 0, x = 0, y = 0] }) => str.trim() && estaDentro(celda, x, y + tam / 4));

function contarRenglones(celda: Raya, suyos: readonly Trozo[]): number {
  // Entre las rayas de un pentagrama no cabe una letra.
  if (suyos.some(({ transform }) => transform[3]! > 1.2 * altoDe(celda))) return Infinity;
  return new Set(suyos.map(({ transform }) => Math.round(transform[5]! / 3))).size;
}

/** Un subíndice en la cabecera la hace algo más alta que una fila en blanco; debajo de un rótulo hay mucho menos sitio. */
const ALTO_DE_CABECERA = 0.8;

/** «Presente | Pasado | Futuro», con todo lo de debajo en blanco: para clasificar palabras. */
const esSoloCabecera = (celdas: readonly CeldaConRayas[], renglones: readonly number[]): boolean =>
  renglones.filter((cuantos) => cuantos > 0).length > 1 &&
  celdas.some(({ fila }) => fila > 0) &&
  celdas.every((celda, i) => {
    return renglones[i]! > 0 === (celda.fila === 0) && altoDe(celda) > ALTO_DE_CABECERA * altoDe(celdas[0]!);
  });

/** Con muchas columnas por rellenar, sus nombres y los de las filas son pocos. Varios pueden venir en un solo trozo: «Pos. I Vab». */
const soloFaltaRellenarla = (celdas: readonly CeldaConRayas[], trozos: readonly Trozo[]): boolean =>
  new Set(celdas.map(({ fila }) => fila)).size > 2 &&
  celdas.every((celda) => {
    const pasaPor = ({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }: Trozo) =>
      str.trim() && x < celda.fin - HOLGURA && x + width > celda.x + HOLGURA && estaDentro(celda, celda.x, y + tam / 4);
    return (celda.fila > 0 && celda.columna > 0) || trozos.some(pasaPor);
  });

function hayBastantes(celdas: readonly CeldaConRayas[], renglones: readonly number[]): boolean {
  const escritas = celdas.filter((_, i) => renglones[i]! > 0);
  // Las filas en blanco de debajo, y las columnas de la derecha, son para rellenarlas.
  const [ultima, ultimaColumna] = (["fila", "columna"] as const).map((lado) =>
    Math.max(...escritas.map((celda) => celda[lado])),
  ) as [number, number];
  const hastaLaUltima = celdas.filter(({ fila, columna }) => fila <= ultima && columna <= ultimaColumna).length;
  // «n | masa», «1 | »: a la más pequeña sólo le falta la que hay que rellenar.
  const faltaLaUltima = celdas.length === CELDAS_ESCRITAS && renglones.join("") === "1110";
  // Y la de los nombres de las filas, sin raya entre ellas, puede no llevar el suyo: « | Precio».
  const faltaLaPrimera = celdas.length === CELDAS_ESCRITAS && /^01(\d+)\1$/.test(renglones.join(""));
  return (
    escritas.length >=
      Math.max(CELDAS_ESCRITAS - Number(faltaLaUltima || faltaLaPrimera), PARTE_ESCRITA * hastaLaUltima) &&
    new Set(escritas.map(({ columna }) => columna)).size > 1 &&
    new Set(escritas.map(({ fila }) => fila)).size > 1
  );
}

/** Con pocos renglones, o llena de lado a lado, es una celda; si no, son varias filas a las que les faltan las rayas. */
function noSonVarias(
  celdas: readonly CeldaConRayas[],
  escritos: readonly (readonly Trozo[])[],
  renglones: readonly number[],
  cual: number,
): boolean {
  const celda = celdas[cual]!;
  if (renglones[cual]! <= RENGLONES_DE_CELDA) return true;
  const suyos = renglonesDe(celda, escritos[cual]!);
  const alLado = celdas.flatMap((otra, i) => {
    return otra !== celda && otra.fila === celda.fila ? [renglonesDe(otra, escritos[i]!)] : [];
  });
  return renglones[cual]! < Infinity && vaLlena(suyos) && !alLado.some((otros) => nombranFilas(otros, suyos));
}

interface RenglonDeCelda {
  readonly y: number;
  /** Lo primero que lleva. */
  readonly texto: string;
  /** Acaba donde no cabía la palabra que sigue debajo. */
  readonly lleno: boolean;
}

function renglonesDe(celda: CeldaConRayas, trozos: readonly Trozo[]): readonly RenglonDeCelda[] {
  const renglones = [...Map.groupBy(trozos, ({ transform }) => Math.round(transform[5]! / 3))]
    .toSorted(([una], [otra]) => otra - una)
    .map(([, suyos]) => suyos.toSorted((uno, otro) => uno.transform[4]! - otro.transform[4]!));
  return renglones.map((renglon, i) => {
    const [ultimo, debajo] = [renglon.at(-1)!, renglones[i + 1]?.find(({ str }) => /\p{L}/u.test(str))];
    const palabra = debajo
      ? (debajo.width * debajo.str.trim().split(" ", 1)[0]!.length) / debajo.str.length
      : -Infinity;
    const hasta = ultimo.transform[4]! + ultimo.width + palabra + (debajo?.transform[3] ?? 0);
    return { y: ultimo.transform[5]!, texto: renglon[0]!.str.trim(), lleno: hasta > celda.fin };
  });
}

const PARTE_QUE_NO_CABIA = 0.25;

/** Media página de texto es una celda, si muchos de sus renglones van llenos. Si no, son filas a las que les faltan las rayas. */
const vaLlena = (renglones: readonly RenglonDeCelda[]): boolean =>
  renglones.filter(({ lleno }) => lleno).length > PARTE_QUE_NO_CABIA * renglones.length;

const NOMBRES = 3;
const CASI_TODOS = 0.8;

/** «lm()», «glm()», «gls()», cada uno a la altura en que empieza lo que lo explica: son filas sin raya en medio. */
function nombranFilas(nombres: readonly RenglonDeCelda[], texto: readonly RenglonDeCelda[]): boolean {
  const empiezan = nombres.slice(1).filter(({ y }) => {
    const suyo = texto.findIndex((renglon) => Math.abs(renglon.y - y) < 2);
    return suyo > 0 && !texto[suyo - 1]!.lleno;
  });
  return nombres.length >= NOMBRES && empiezan.length >= CASI_TODOS * (nombres.length - 1);
}

/** Word deja algunas filas sin sus rayas de pie: se parten por las de las demás si lo escrito les deja sitio. */
export function partirPorLasDemas(reja: Reja, trozos: readonly Trozo[]): Reja {
  const lados = new Map(reja.celdas.map(({ columna, x }) => [columna, x]));
  const partir = (celda: CeldaConRayas): CeldaConRayas[] => {
    const suyos = escritosEn(celda, trozos);
    for (let cuantas = 1; cuantas < celda.ancho; cuantas++) {
      const columna = celda.columna + cuantas;
      const raya = lados.get(columna);
      if (raya === undefined || !cabeEntre(suyos, raya)) continue;
      const resto = { ...celda, columna, ancho: celda.ancho - cuantas, x: raya };
      return [{ ...celda, ancho: cuantas, fin: raya }, ...partir(resto)];
    }
    return [celda];
  };
  return { ...reja, celdas: reja.celdas.flatMap(partir) };
}

/** Los renglones de una frase van más juntos. */
const ENTRE_FILAS = 1.7;

/** «Sueldos» y, debajo, «Viajes», que cabía al lado: pocos de sus renglones van llenos, y ninguno sigue al de encima. */
const sonNombres = (renglones: readonly RenglonDeCelda[]): boolean =>
  2 * renglones.filter(({ lleno }) => lleno).length < renglones.length - 1 &&
  !renglones.some(({ texto }) => /^\p{Ll}{2}/u.test(texto));

/**
 * «Subtotal», «IVA» y «Total», a la izquierda de tres importes con sus rayas, no tienen ninguna entre ellos: cada nombre es de la
 * fila en la que está.
 */
export function partirPorSusFilas(reja: Reja, trozos: readonly Trozo[]): Reja {
  const partir = (celda: CeldaConRayas): CeldaConRayas[] => {
    if (celda.alto < 3) return [celda];
    const filas = reja.celdas.filter(
      ({ fila, alto, columna }) =>
        alto === 1 && fila >= celda.fila && fila < celda.fila + celda.alto && columna === celda.columna + celda.ancho,
    );
    const escritos = escritosEn(celda, trozos);
    const alturas = alturasDe(escritos);
    const vanSueltos = sonNombres(renglonesDe(celda, escritos));
    const vanALaPar =
      alturas.length === celda.alto &&
      filas.length === celda.alto &&
      filas.every((fila, i) => {
        const suyas = alturasDe(escritosEn(fila, trozos));
        const [y, tam] = alturas[i]!;
        const caeLejos = i === 0 || vanSueltos || alturas[i - 1]![0] - y > ENTRE_FILAS * tam;
        return caeLejos && suyas.length === 1 && Math.abs(suyas[0]![0] - y) < 0.3 * tam;
      });
    return vanALaPar ? filas.map(({ fila, arriba, abajo }) => ({ ...celda, fila, alto: 1, arriba, abajo })) : [celda];
  };
  const celdas = reja.celdas.flatMap(partir);
  return { ...reja, celdas: celdas.toSorted((una, otra) => una.fila - otra.fila || una.columna - otra.columna) };
}

/** La de cada renglón, de arriba abajo, con el tamaño de su letra. */
const alturasDe = (trozos: readonly Trozo[]): (readonly [y: number, tam: number])[] =>
  [...Map.groupBy(trozos, ({ transform }) => Math.round(transform[5]! / 3)).values()]
    .map(([primero]) => [primero!.transform[5]!, primero!.transform[3]!] as const)
    .toSorted(([una], [otra]) => otra - una);

function cabeEntre(trozos: readonly Trozo[], raya: number): boolean {
  const antes = trozos.filter(({ transform }) => transform[4]! < raya);
  const detras = trozos.filter((trozo) => !antes.includes(trozo));
  if (!antes[0] || !detras[0]) return false;
  const fin = Math.max(...antes.map(({ width, transform }) => transform[4]! + width));
  const x = Math.min(...detras.map(({ transform }) => transform[4]!));
  return fin < raya && x - fin > HUECO_DE_COLUMNA * antes[0].transform[3]!;
}
