import type { LineaDePdf } from "../renglones/lineas.ts";
import { sePisan } from "../tablas/filas.ts";

/**
 * LibreOffice y Word pintan los marcos y los cuadros de texto detrás de todo lo demás, también del pie de página: cada uno se
 * lee en el hueco que le dejó el texto, y no al final, en medio de una frase que sigue en la página siguiente.
 */
export function ponerMarcos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const sube = lineas.findIndex((linea, i) => i > 0 && linea.y > lineas[i - 1]!.y + linea.tam);
  const [texto, detras] = [lineas.slice(0, sube), lineas.slice(sube)];
  if (sube < RENGLONES_DE_TEXTO || !texto.every((linea, i) => i === 0 || linea.y < texto[i - 1]!.y + 0.5 * linea.tam)) {
    return lineas;
  }
  const huecos = detras.map((linea) => huecoDe(linea, texto));
  if (huecos.includes(null)) return lineas;
  const puestos = Map.groupBy(detras, (_, i) => huecos[i]!);
  // La segunda columna de unos apuntes, con sus renglones muy separados, también cae entre los de la primera.
  const esOtraColumna = [...puestos].some(
    ([i, suyas]) => !suyas.some((linea) => sePisan(linea, texto[i - 1]!) || sePisan(linea, texto[i]!)),
  );
  if (esOtraColumna) return lineas;
  return [...texto, undefined].flatMap((linea, i) => [...(puestos.get(i) ?? []), ...(linea ? [linea] : [])]);
}

/** Con menos no se sabe si lo de detrás es lo que se lee primero. */
const RENGLONES_DE_TEXTO = 4;

/** Delante de qué renglón del texto está, si no lo tiene al lado ni queda por encima o por debajo de todo. */
function huecoDe({ y, tam }: LineaDePdf, texto: readonly LineaDePdf[]): number | null {
  let [debajo, hasta] = [0, texto.length];
  while (debajo < hasta) {
    const medio = (debajo + hasta) >> 1;
    if (texto[medio]!.y < y) hasta = medio;
    else debajo = medio + 1;
  }
  const vecinos = texto.slice(Math.max(0, debajo - 2), debajo + 2);
  const tieneSitio = vecinos.every((otra) => Math.abs(otra.y - y) > 0.9 * Math.max(otra.tam, tam));
  return debajo > 0 && debajo < texto.length && tieneSitio ? debajo : null;
}
