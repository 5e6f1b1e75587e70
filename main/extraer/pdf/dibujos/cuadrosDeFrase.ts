import { finDe, type Trozo, xDe, yDe } from "../trozo.ts";
import type { Raya } from "./trazados.ts";

/** Lo que mide de alto, en puntos y al lado de la letra de su frase, y lo que mide de ancho al lado de su alto. */
const ALTO = [3, 12] as const;
const PARTE_DE_LETRA = [0.4, 0.9] as const;
const ESTRECHO = 0.5;
/** El hueco de una palabra, en letras; en un código de barras o en una gráfica hay otros más cerca. */
const HUECO = 0.5;
const LEJOS = 3;

/** Con más son los de un dibujo, como un código de los que se leen con el móvil, y mirarlos de uno en uno tardaría. */
const CUADROS_DE_UNA_PAGINA = 200;

export const puedeSerDeFrase = ({ x, fin, abajo, arriba }: Raya): boolean => {
  const [ancho, alto] = [fin - x, arriba - abajo];
  return alto > ALTO[0] && alto < ALTO[1] && ancho > ESTRECHO * alto && ancho < 1.2 * alto;
};

/** El «■» que LaTeX pinta en medio de una frase, «(■ es el cursor)», con sus palabras a los dos lados y en su misma línea. */
export function ponerCuadrosDeFrase<T extends Trozo>(trozos: readonly T[], cuadros: readonly Raya[]): readonly T[] {
  if (cuadros.length > CUADROS_DE_UNA_PAGINA) return trozos;
  const puestos = new Map<T, T>();
  for (const cuadro of cuadros) {
    const { x, fin, abajo, arriba } = cuadro;
    const alto = arriba - abajo;
    const hayOtro = cuadros.some(
      (otro) => otro !== cuadro && Math.abs(otro.x - x) < LEJOS * alto && Math.abs(otro.abajo - abajo) < LEJOS * alto,
    );
    if (hayOtro) continue;
    const enSuLinea = trozos.filter((trozo) => {
      const parte = alto / trozo.transform[3]!;
      const vaEnElla = Math.abs(yDe(trozo) - abajo) < 0.3 && parte > PARTE_DE_LETRA[0] && parte < PARTE_DE_LETRA[1];
      return vaEnElla && trozo.str.trim() !== "";
    });
    // El fondo de una letra resaltada la lleva dentro.
    const llevaAlgo = enSuLinea.some((trozo) => xDe(trozo) < fin - 0.5 && finDe(trozo) > x + 0.5);
    const delante = enSuLinea.find((trozo) => Math.abs(x - finDe(trozo)) < HUECO * trozo.transform[3]!);
    const detras = enSuLinea.find((trozo) => Math.abs(xDe(trozo) - fin) < HUECO * trozo.transform[3]!);
    if (llevaAlgo || !delante || !detras || delante.transform[3] !== detras.transform[3]) continue;
    puestos.set(delante, { ...delante, str: "■", width: fin - x, transform: delante.transform.with(4, x) });
  }
  return trozos.flatMap((trozo) => (puestos.has(trozo) ? [trozo, puestos.get(trozo)!] : [trozo]));
}
