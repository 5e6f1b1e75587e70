import type { Pieza } from "../formulas/pieza.ts";

type Renglon = readonly Pieza[];

/** El que lleva delante hasta una orden: con él, no empieza un programa. */
export const PUNTO_SUELTO = /^[•●▪◦‣▶▸►➢❖⋄]\s*$/;

/** El de un punto que no lleva más que un programa; el que está mucho más arriba no es suyo. */
export const esSuPunto = (punto: Pick<Pieza, "texto" | "y">, { y, tam }: Pick<Pieza, "y" | "tam">): boolean =>
  PUNTO_SUELTO.test(punto.texto) && punto.y - y < 2 * tam;

/** Un renglón que deja libre más que esto, en letras, no se partió porque no cupiera lo que sigue. */
const LO_QUE_DEJA = 10;

/**
 * Los «•» que llevan delante los renglones de un programa: los de una lista empiezan todos a la misma distancia del suyo, y los
 * de un programa, donde diga su sangría; o sigue debajo, sin ninguno.
 */
export function puntosDeCodigo(
  renglones: readonly Renglon[],
  esCodigo: (piezas: Renglon) => boolean,
): ReadonlySet<Pieza> {
  const margen = renglones.reduce((mayor, piezas) => Math.max(mayor, piezas.at(-1)!.fin), 0);
  const llevaCodigo = ([punto, ...resto]: Renglon) =>
    PUNTO_SUELTO.test(punto!.texto) && (resto.length === 0 || esCodigo(resto));
  const puntos = new Set<Pieza>();
  for (let i = 0; i < renglones.length; i++) {
    let hasta = i;
    while (renglones[hasta] && llevaCodigo(renglones[hasta]!)) hasta += 1;
    if (hasta === i) continue;
    const suyos = renglones.slice(i, hasta);
    i = hasta - 1;
    const entran = suyos.flatMap(([punto, texto]) => (texto ? (texto.x - punto!.x) / texto.tam : []));
    if (entran.length === 0) continue;
    const estanSangrados = Math.max(...entran) > entran[0]! + 1;
    if (estanSangrados || sigueDebajo(suyos.at(-1)!, renglones[hasta], margen, esCodigo)) {
      for (const [punto] of estanSangrados ? suyos : suyos.slice(-1)) puntos.add(punto!);
    }
  }
  return puntos;
}

function sigueDebajo(
  [, primera, ...resto]: Renglon,
  debajo: Renglon | undefined,
  margen: number,
  esCodigo: (piezas: Renglon) => boolean,
): boolean {
  if (!primera || !debajo || !esCodigo(debajo)) return false;
  const { fin } = resto.at(-1) ?? primera;
  const [{ texto, x, y, tam, fin: suFin }] = debajo as [Pieza];
  const palabra = ((suFin - x) * texto.split(" ", 1)[0]!.length) / texto.length;
  const cabia = margen - fin > Math.min(palabra + tam, LO_QUE_DEJA * tam);
  return cabia && x > primera.x - 0.5 * tam && primera.y > y && primera.y - y < 2 * tam;
}
