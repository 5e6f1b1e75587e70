import { NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { sePisan } from "../tablas/filas.ts";

/**
 * Hay revistas que componen aparte las ecuaciones con número y las pintan detrás de su página: cada una se lee en el hueco
 * que le dejó su columna, y no al final, en medio de una frase que sigue en la página siguiente.
 */
export function subirEcuaciones(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  for (const [i, linea] of lineas.entries()) {
    puestas.push(linea);
    if (!llevaNumero(linea) || lineas[i + 1]?.alLado) continue;
    const debajo = loQueTieneDebajo(linea, puestas);
    if (debajo === -1) continue;
    let desde = puestas.length - 1;
    const sigueArriba = (i: number) => puestas[i]!.alLado || estaEntre(puestas[i - 1]!, puestas, debajo);
    while (desde > debajo + 1 && sigueArriba(desde)) desde -= 1;
    const ecuacion = puestas.slice(desde);
    if (!ecuacion.some(({ texto }) => RELACION.test(texto))) continue;
    puestas.length = desde;
    puestas.splice(debajo, 0, ...ecuacion);
  }
  return puestas;
}

const RELACION = /[=≈≡<>≤≥∝→↔⇌⇄⟶]/;

const llevaNumero = ({ texto }: LineaDePdf): boolean => NUMERO_DE_FORMULA.test(texto.slice(texto.lastIndexOf(" ") + 1));

/** El renglón que se pintó justo detrás del que la ecuación tiene encima, si ella acaba donde los de esa columna. */
const loQueTieneDebajo = (linea: LineaDePdf, puestas: readonly LineaDePdf[]): number =>
  puestas.findLastIndex(
    (debajo, i) =>
      i > 0 &&
      i < puestas.length - 1 &&
      estaEntre(linea, puestas, i) &&
      puestas
        .slice(Math.max(0, i - CERCA), i + CERCA)
        .some((otra) => sePisan(otra, debajo) && esRenglon(otra) && Math.abs(otra.fin - linea.fin) < 0.3 * otra.tam),
  );

const CERCA = 4;

const esRenglon = ({ texto }: LineaDePdf): boolean => texto.length > 30;

/** Si cabe entre un renglón y el anterior, que son de la misma columna. */
function estaEntre({ y, tam }: LineaDePdf, puestas: readonly LineaDePdf[], i: number): boolean {
  const [encima, debajo] = [puestas[i - 1]!, puestas[i]!];
  return encima.y - tam > y && debajo.y + tam < y && sePisan(encima, debajo);
}
