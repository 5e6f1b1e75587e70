import { agruparEnQuebrado } from "../../exponentes.ts";
import { sustituir } from "./cambiarPiezas.ts";
import { enFila } from "./enFila.ts";
import { PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";
import { cuelgaDe } from "./rotulos.ts";

/** Lo que separa como mucho dos cosas de un mismo lado de la barra, en letras. */
const HUECO = 0.3;

/**
 * «1/(a cos t)», en pequeño a los dos lados de una barra inclinada: en el texto ya no se vería hasta dónde llega lo que divide. El
 * «km/h» de un exponente es todo del mismo tamaño.
 */
export const ponerInclinados = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.reduce((todas, barra) => {
    if (!/^[/⁄]$/.test(barra.texto)) return todas;
    const donde = todas.indexOf(barra);
    const arriba = seguidas(todas, donde, -1, barra).toReversed();
    const abajo = seguidas(todas, donde, 1, barra);
    const divide = arriba.length > 0 && abajo.length > 0 && arriba[0]!.y > abajo[0]!.y + 0.1 * barra.tam;
    if (!divide) return todas;
    // Pegado a «10^9» o a «3», el «m» de «m/s» parecería suyo.
    const conLoDeArriba = esExponente(todas, arriba[0]!) ? todas : ponerEnSuRenglon(todas, arriba, barra, " ");
    return ponerEnSuRenglon(conLoDeArriba, abajo, barra);
  }, piezas);

/** En «S^n/∼», lo que se divide es la «S». */
function esExponente(piezas: readonly Pieza[], pieza: Pieza): boolean {
  const anterior = piezas[piezas.indexOf(pieza) - 1];
  return anterior !== undefined && /\p{L}$/u.test(anterior.texto) && cuelgaDe(pieza, anterior);
}

/** Las pequeñas que van pegadas a la barra, a un lado. */
function seguidas(piezas: readonly Pieza[], donde: number, paso: 1 | -1, barra: Pieza): readonly Pieza[] {
  const suyas: Pieza[] = [];
  let [borde, letra] = [barra, barra];
  for (let i = donde + paso; piezas[i]; i += paso) {
    const pieza = piezas[i]!;
    const hueco = Math.max(pieza.x, borde.x) - Math.min(pieza.fin, borde.fin);
    const esSuya =
      pieza.tam < PEQUENA * barra.tam && Math.abs(pieza.y - barra.y) < barra.tam && hueco < HUECO * barra.tam;
    // El exponente de lo de delante, «10^(−11) N/kg», mide lo mismo y está a otra altura.
    const esDeOtra = Math.abs(pieza.tam - letra.tam) < 0.1 * letra.tam && Math.abs(pieza.y - letra.y) > 0.1 * letra.tam;
    if (!esSuya || esDeOtra) break;
    suyas.push(pieza);
    borde = pieza;
    if (letra === barra || pieza.tam > letra.tam) letra = pieza;
  }
  return suyas;
}

function ponerEnSuRenglon(
  piezas: readonly Pieza[],
  parte: readonly Pieza[],
  { y, tam }: Pieza,
  delante = "",
): readonly Pieza[] {
  const escrito = delante + agruparEnQuebrado(escribirPiezas(enFila(parte)));
  return sustituir(piezas, { ...parte[0]!, y, tam }, parte, escrito, parte[0]);
}
