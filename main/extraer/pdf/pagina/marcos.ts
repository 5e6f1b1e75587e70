import type { LineaDePdf } from "../renglones/linea.ts";
import { sePisan } from "../tablas/filas.ts";

/**
 * LibreOffice y Word pintan los marcos y los cuadros de texto detrás de todo lo demás, también del pie de página; y un
 * navegador de Mac, los programas y los títulos de una página web. Cada cosa se lee en el hueco que le dejó el texto, y no al
 * final, en medio de una frase que sigue en la página siguiente.
 */
export function ponerMarcos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas = ponerEnSuHueco(lineas, RENGLONES_DE_TEXTO);
  // Una figura encima de todo partiría la frase que viene de la página de antes.
  const parteLaFrase = puestas[0] !== lineas[0] && /^\p{Ll}{2}/u.test(lineas[0]!.texto);
  return parteLaFrase ? lineas : puestas;
}

function ponerEnSuHueco(lineas: readonly LineaDePdf[], minimo: number): readonly LineaDePdf[] {
  const suben = lineas.flatMap((linea, i) => (i > 0 && linea.y > lineas[i - 1]!.y + linea.tam ? [i] : []));
  const [texto, detras] = [lineas.slice(0, suben[0]), lineas.slice(suben[0])];
  const baja = texto.every((linea, i) => i === 0 || linea.y < texto[i - 1]!.y + 0.5 * linea.tam);
  if (suben.length === 0 || texto.length < minimo || !baja) return lineas;
  const huecos = detras.map((linea) => huecoDe(linea, texto));
  if (huecos.includes(null)) return lineas;
  const vecinasDe = (hueco: number) => [texto[hueco - 1], texto[hueco]].filter((vecina) => vecina !== undefined);
  const puestos = Map.groupBy(detras, (_, i) => huecos[i]!);
  // La segunda columna de unos apuntes, con sus renglones muy separados, también cae entre los de la primera.
  const esOtraColumna = [...puestos].some(
    ([hueco, suyas]) => !suyas.some((linea) => vecinasDe(hueco).some((vecina) => sePisan(linea, vecina))),
  );
  if (esOtraColumna) return lineas;
  // Por encima o por debajo del texto sólo va lo que se pinta de arriba abajo, y no los rótulos de un dibujo.
  const rebosa = puestos.has(0) || puestos.has(texto.length);
  const vaEnSuColumna = detras.every((linea, i) => vecinasDe(huecos[i]!).every((vecina) => sePisan(linea, vecina)));
  const vanSueltas = suben.length > 1 && 3 * suben.length > detras.length;
  if (rebosa && (!vaEnSuColumna || vanSueltas)) return lineas;
  // Lo que va en el mismo hueco puede haberse pintado también en varias veces.
  return [...texto, undefined].flatMap((linea, i) => [
    ...ponerEnSuHueco(puestos.get(i) ?? [], 1),
    ...(linea ? [linea] : []),
  ]);
}

/** Con menos no se sabe si lo de detrás es lo que se lee primero. */
const RENGLONES_DE_TEXTO = 4;

/** Delante de qué renglón del texto está, si no lo tiene al lado. */
function huecoDe({ y, tam }: LineaDePdf, texto: readonly LineaDePdf[]): number | null {
  let [debajo, hasta] = [0, texto.length];
  while (debajo < hasta) {
    const medio = (debajo + hasta) >> 1;
    if (texto[medio]!.y < y) hasta = medio;
    else debajo = medio + 1;
  }
  const vecinos = texto.slice(Math.max(0, debajo - 2), debajo + 2);
  const tieneSitio = vecinos.every((otra) => Math.abs(otra.y - y) > 0.9 * Math.max(otra.tam, tam));
  return tieneSitio ? debajo : null;
}
