import { agruparEnQuebrado } from "../../exponentes.ts";
import { sustituir } from "./cambiarPiezas.ts";
import { enFila, escribirPiezas, PEQUENA, type Pieza } from "./renglon.ts";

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
    return divide ? [arriba, abajo].reduce((juntas, parte) => agruparParte(juntas, parte, barra), todas) : todas;
  }, piezas);

/** Las pequeñas que van pegadas a la barra, a un lado. */
function seguidas(piezas: readonly Pieza[], donde: number, paso: 1 | -1, barra: Pieza): readonly Pieza[] {
  const suyas: Pieza[] = [];
  let borde = barra;
  for (let i = donde + paso; piezas[i]; i += paso) {
    const pieza = piezas[i]!;
    const hueco = Math.max(pieza.x, borde.x) - Math.min(pieza.fin, borde.fin);
    const esSuya =
      pieza.tam < PEQUENA * barra.tam && Math.abs(pieza.y - barra.y) < barra.tam && hueco < HUECO * barra.tam;
    if (!esSuya) break;
    suyas.push(pieza);
    borde = pieza;
  }
  return suyas;
}

function agruparParte(piezas: readonly Pieza[], parte: readonly Pieza[], { y, tam }: Pieza): readonly Pieza[] {
  const escrito = escribirPiezas(enFila(parte));
  const agrupado = agruparEnQuebrado(escrito);
  return agrupado === escrito ? piezas : sustituir(piezas, { ...parte[0]!, y, tam }, parte, agrupado, parte[0]);
}
