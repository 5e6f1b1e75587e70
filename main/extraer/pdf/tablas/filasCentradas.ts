import type { Columna } from "./filas.ts";
import { cabia, comoBandas, parteFrases } from "./filasDeRenglones.ts";
import { type Banda, enColumna, escritoEn, type Renglon } from "./renglonesDeTabla.ts";

/** Lo que entre dos filas se baja de más, en letras. */
const AIRE = 0.3;
const HOLGURA = 0.1;
const ENTRE_DOS = 0.75;

/**
 * Un navegador centra a lo alto cada celda de una fila, y las más cortas caen entre los renglones de las otras. Entre una fila y
 * la siguiente se baja más que entre dos renglones de una celda.
 */
export function separarCentradas(renglones: readonly Renglon[], columnas: readonly Columna[]): Renglon[][] | null {
  const { tam } = renglones[0]!;
  const interlinea = Math.min(...columnas.flatMap((columna) => saltosDe(alturasEn(renglones, columna))));
  const saltos = saltosDe(renglones.map(({ y }) => y));
  const esOtraFila = (salto: number) => salto > interlinea + AIRE * tam;
  if (!saltos.some(esOtraFila) || saltos.some((salto) => !esOtraFila(salto) && salto > interlinea + HOLGURA * tam)) {
    return null;
  }
  const filas: Renglon[][] = [];
  for (const [i, renglon] of renglones.entries()) {
    if (i > 0 && !esOtraFila(saltos[i - 1]!)) filas.at(-1)!.push(renglon);
    else filas.push([renglon]);
  }
  const estanCentradas = filas.every((fila) => {
    const celdas = columnas.map((columna) => alturasEn(fila, columna)).filter((alturas) => alturas.length > 0);
    const medios = celdas.map((alturas) => (alturas[0]! + alturas.at(-1)!) / 2);
    const vanSeguidas = celdas.every((alturas) =>
      saltosDe(alturas).every((salto) => salto < interlinea + HOLGURA * tam),
    );
    return celdas.length > 1 && vanSeguidas && Math.max(...medios) - Math.min(...medios) < HOLGURA * tam;
  });
  // Si ninguna celda cae entre dos renglones de otra, podrían ser varias filas, en grupos.
  const seNota = saltos.some((salto) => salto < ENTRE_DOS * interlinea);
  return estanCentradas && seNota ? filas : null;
}

const alturasEn = (renglones: readonly Renglon[], columna: Columna): readonly number[] =>
  renglones.flatMap((renglon) => (enColumna(renglon, columna).length > 0 ? [renglon.y] : []));

const saltosDe = (alturas: readonly number[]): readonly number[] => alturas.slice(1).map((y, i) => alturas[i]! - y);

/** Lo que se aparta el centro de una celda del de su fila, en letras. */
const DESVIO = 0.2;

/**
 * Cada celda puede ir centrada en alto: los renglones de una frase se reparten a los dos lados de su nombre, que sólo tiene
 * uno. Nada si alguno no cuadra, o si ninguna frase sigue en otro renglón.
 */
export function filasCentradas({ renglones, ...sitio }: Banda, columnas: readonly Columna[]): Banda[] | null {
  for (const columna of columnas) {
    const centros = renglones.filter((renglon) => enColumna(renglon, columna).length > 0);
    if (parteFrases(columna, centros) || !sonNombres(columna, centros)) continue;
    const demas = columnas.filter((otra) => otra !== columna);
    const filas = repartirEn(centros, renglones, demas);
    if (filas) return filas.length > 1 ? comoBandas(filas, sitio) : null;
  }
  return null;
}

/** «Luz» y «Agua» son de dos filas; «Fuerza por unidad» y «de superficie», o los trozos de una orden, de una. */
const sonNombres = (columna: Columna, renglones: readonly Renglon[]): boolean =>
  renglones.length < 2 || renglones.every((renglon) => /^\s*[\p{Lu}\d]/u.test(escritoEn(renglon, columna)!.texto));

function repartirEn(
  centros: readonly Renglon[],
  renglones: readonly Renglon[],
  columnas: readonly Columna[],
): Renglon[][] | null {
  const suFila = new Map(centros.map((centro, i) => [centro, i]));
  let hayFrases = false;
  for (const columna of columnas) {
    const escritos = renglones.filter((renglon) => enColumna(renglon, columna).length > 0);
    let puestos = 0;
    for (const [i, centro] of centros.entries()) {
      const suyos = escritos.slice(puestos, puestos + cuantosVanCon(centro, escritos.slice(puestos)));
      if (!siguenUnaFrase(suyos, columna) || suyos.some((uno) => (suFila.get(uno) ?? i) !== i)) return null;
      for (const uno of suyos) suFila.set(uno, i);
      hayFrases ||= suyos.length > 1;
      puestos += suyos.length;
    }
    if (puestos < escritos.length) return null;
  }
  const filas = centros.map((_, i) => renglones.filter((renglon) => suFila.get(renglon) === i));
  return hayFrases && filas.flat().every((renglon, i) => renglon === renglones[i]) ? filas : null;
}

/** Los primeros renglones que tienen ese en medio; ninguno, si la celda está en blanco. */
function cuantosVanCon({ y, tam }: Renglon, renglones: readonly Renglon[]): number {
  const ultimo = renglones.findIndex((uno) => Math.abs((renglones[0]!.y + uno.y) / 2 - y) < DESVIO * tam);
  return ultimo + 1;
}

const siguenUnaFrase = (renglones: readonly Renglon[], columna: Columna): boolean =>
  renglones
    .slice(1)
    .every((renglon, i) => !cabia(escritoEn(renglon, columna)!, escritoEn(renglones[i]!, columna)!, columna));
