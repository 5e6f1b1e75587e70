import type { Columna } from "./filas.ts";
import { enColumna, type Renglon } from "./renglonesDeTabla.ts";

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
