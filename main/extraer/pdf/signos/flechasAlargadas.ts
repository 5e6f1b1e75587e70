import type { Matriz } from "../giro.ts";
import type { Alto, Trozo } from "../trozo.ts";

/** Lo que alarga una flecha en una página web, que no es un signo menos. */
export const ALARGA = "⎯";

/** La de «u_OP» es una punta encima de «OP» y una raya, que está entre los dibujos, desde donde empieza la «u». */
export function alargarFlechas<T extends Pick<Trozo, "str" | "transform"> & { readonly width: number }>(
  escritos: readonly T[],
  signos: readonly T[],
): readonly T[] {
  const rayas = signos.filter(({ str }) => str === ALARGA);
  if (rayas.length === 0) return [...escritos, ...signos];
  const alargados = escritos.map((trozo) => {
    const [, , , , x = 0, y = 0] = trozo.transform;
    if (trozo.str.trim() !== "→") return trozo;
    const suya = rayas.find(({ width, transform: [, , , , desde = 0, suY = 0] }) => {
      return Math.abs(suY - y) < 0.1 && desde < x && desde + width > x && desde + width < x + trozo.width;
    });
    const desde = suya?.transform[4] ?? x;
    // La de «OP» ya está encima de las dos letras.
    const quedaFuera = ({ str, width, transform: [, , , tam = 0, suX = 0, suY = 0] }: T) =>
      str.trim() !== "" && Math.abs(suX - desde) < 0.2 * tam && suX + width < x + 0.2 * tam && suY < y && suY > y - tam;
    if (!suya || !escritos.some(quedaFuera)) return trozo;
    return { ...trozo, width: trozo.width + x - desde, transform: trozo.transform.with(4, desde) };
  });
  return [...alargados, ...signos.filter(({ str }) => str !== ALARGA)];
}

/** La de encima de «A∪B» es un guion estirado a lo ancho: de él sólo se ve lo que deja su recorte. */
export const rayaDeGuion = <T extends Alto>(recorte: T, [, , , tam, , y]: Matriz) => ({
  ...recorte,
  abajo: y + 0.25 * tam,
  arriba: y + 0.28 * tam,
});
