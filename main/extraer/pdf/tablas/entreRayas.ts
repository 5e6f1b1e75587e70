import { PIE } from "../../pies.ts";
import type { Raya } from "../dibujos/trazados.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import type { Trozo } from "../trozo.ts";
import { LADOS } from "./celdasPegadas.ts";
import type { Columna } from "./filas.ts";
import { type Banda, cruza, juntarEnRenglones, type Renglon } from "./renglonesDeTabla.ts";

/** Lo que se separan dos rayas que son la misma. */
export const HOLGURA = 1;

/** Entre dos rayas, un renglón solo con más sitio no es una fila: es el título o el texto de entre dos tablas. */
export const ALTO_DE_FILA = 2;

export const estanAlineados = (uno: Columna, otro: Columna, holgura: number) =>
  LADOS.some((lado) => Math.abs(lado(uno) - lado(otro)) < holgura);

/** Encima de la cabecera, con su raya debajo, es el título de la tabla. */
export const llevaUnaCosa = ({ renglones }: Banda) => renglones.flatMap(({ tramos }) => tramos).length === 1;

/** Los renglones que hay entre dos rayas, si son de una tabla. */
export function leerRenglones(
  sitio: Raya,
  trozos: readonly Trozo[],
  deEncima: readonly Banda[] = [],
): Renglon[] | null {
  const encima = deEncima.at(-1);
  const dentro = trozos.filter(({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }) => {
    const alto = y + tam / 4;
    return str.trim() && alto < sitio.arriba && alto > sitio.abajo && x < sitio.fin && x + width > sitio.x;
  });
  const seSale = dentro.some(({ width, transform: [, , , tam = 0, x = 0] }) => {
    return x < sitio.x - tam / 2 || x + width > sitio.fin + tam / 2;
  });
  if (seSale || dentro.length === 0) return null;
  const renglones = juntarEnRenglones(dentro);
  const { tam, tramos } = renglones[0]!;
  // El nombre de una fila empieza donde el de la de encima, y puede llevar debajo un renglón en blanco.
  const esUnNombre = Math.abs(tramos[0]!.x - (encima?.renglones[0]!.tramos[0]!.x ?? 0)) < 1;
  const suyas = encima ? buscarColumnas(encima.renglones) : [];
  const esUnParrafo = renglones.length > 1 && renglones.some((renglon) => cruza(renglon, suyas));
  const esTexto =
    renglones.every((renglon) => renglon.tramos.length === 1 || llevaSuNumero(renglon, suyas)) &&
    (esUnParrafo ||
      sobresale(renglones[0]!, deEncima) ||
      sitio.arriba - sitio.abajo > (ALTO_DE_FILA + Number(esUnNombre)) * tam * renglones.length);
  return esTexto ? null : renglones;
}

/** «1.2   Los libros contables» o «Tabla 3.   Ventas»: el título de un apartado o de una tabla no empieza donde la segunda columna. */
const llevaSuNumero = ({ tramos: [numero, titulo, otro], tam }: Renglon, columnas: readonly Columna[]): boolean =>
  titulo !== undefined &&
  !otro &&
  (/^\d+(?:\.\d+)*\.?$/.test(numero!.texto.trim()) || PIE.test(numero!.texto.trim())) &&
  /^\p{Lu}/u.test(titulo.texto) &&
  titulo.x - numero!.fin < 2 * tam &&
  !columnas.some(({ x }) => Math.abs(x - titulo.x) < tam / 2);

/**
 * Lo de entre dos tablas empieza donde sus rayas, y lo de sus celdas, algo más adentro. Si no van así todas, sólo tienen sangría
 * las filas de un grupo, y lo que empieza donde las rayas es el nombre de otro.
 */
const sobresale = ({ tramos, tam }: Renglon, bandas: readonly Banda[]): boolean => {
  const filas = bandas.at(-1)?.renglones ?? [];
  const seAparta = ({ x }: Columna, donde: number) => Math.abs(x - donde) > 0.1 * tam;
  return (
    filas.length > 1 && // los de una cabecera van centrados
    !seAparta(tramos[0]!, bandas[0]!.x) &&
    !filas.some((fila) => seAparta(fila.tramos[0]!, filas[0]!.tramos[0]!.x)) &&
    bandas.every(({ x, renglones }) => renglones.every((renglon) => renglon.tramos[0]!.x - x > 0.3 * tam))
  );
};

/**
 * Lo que dejan entre sí los huecos que bajan limpios. Los renglones con una sola cosa no dicen dónde están, si no es lo único
 * que hay en la suya.
 */
export function buscarColumnas(renglones: readonly Renglon[], tambienSolas = false): Columna[] {
  const { tam } = renglones[0]!;
  const columnas: Columna[] = [];
  const conVarios = renglones.filter(({ tramos }) => tambienSolas || tramos.length > 1);
  for (const { x, fin } of conVarios.flatMap(({ tramos }) => tramos).toSorted((a, b) => a.x - b.x)) {
    const anterior = columnas.at(-1);
    if (anterior && x < anterior.fin + HUECO_DE_COLUMNA * tam) anterior.fin = Math.max(anterior.fin, fin);
    else columnas.push({ x, fin });
  }
  const solos = renglones.flatMap(({ tramos }) => (tramos.length === 1 ? tramos : []));
  for (const { x, fin } of solos) {
    const [suya, otra] = columnas.filter((columna) => x < columna.fin && fin > columna.x);
    if (suya && !otra) Object.assign(suya, { x: Math.min(suya.x, x), fin: Math.max(suya.fin, fin) });
  }
  // Los nombres de varias filas van a media altura de ellas, y ninguno lleva nada al lado.
  const deFuera = solos.filter(({ fin }) => columnas[0] && fin + HUECO_DE_COLUMNA * tam < columnas[0].x);
  if (!deFuera[0]) return columnas;
  return [{ x: Math.min(...deFuera.map(({ x }) => x)), fin: Math.max(...deFuera.map(({ fin }) => fin)) }, ...columnas];
}
