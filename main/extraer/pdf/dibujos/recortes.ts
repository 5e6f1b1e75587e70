import type { Raya, Sitio } from "./trazados.ts";

/** Las de una tabla pueden ir justo en el borde de su recorte. */
const BORDE = 2;

export const asomaPor = (ventana: Raya, { abajo, arriba }: Raya): boolean =>
  abajo < ventana.arriba + BORDE && arriba > ventana.abajo - BORDE;

/** La curva de una gráfica puede seguir mucho más allá de sus ejes, que es donde la corta su recorte. */
export function loQueSeVe(sitio: Sitio | undefined, ventana: Raya): Sitio | undefined {
  if (!sitio) return undefined;
  const [x, y] = [Math.max(sitio.x, ventana.x), Math.max(sitio.y, ventana.abajo)];
  const ancho = Math.min(sitio.x + sitio.ancho, ventana.fin) - x;
  const alto = Math.min(sitio.y + sitio.alto, ventana.arriba) - y;
  return ancho < 0 || alto < 0 ? undefined : { x, y, ancho, alto };
}

/** Lo que se sale menos de su recorte puede ser el borde de una celda. */
const SE_SALE = 10;

/** Un papel milimetrado puede pintarse mucho mayor que el trozo de él que se ve. */
export function quitarLoQueSeSale(raya: Raya, ventana: Pick<Raya, "x" | "fin" | "abajo" | "arriba">): readonly Raya[] {
  const seSalen = [
    ventana.x - raya.x,
    raya.fin - ventana.fin,
    ventana.abajo - raya.abajo,
    raya.arriba - ventana.arriba,
  ];
  if (Math.max(...seSalen) < SE_SALE) return [raya];
  const [abajo, arriba] = [Math.max(raya.abajo, ventana.abajo), Math.min(raya.arriba, ventana.arriba)];
  return abajo > arriba ? [] : recortarRaya({ ...raya, abajo, arriba }, ventana);
}

export function recortarRaya(raya: Raya, ventana: Pick<Raya, "x" | "fin">): readonly Raya[] {
  const [x, fin] = [Math.max(raya.x, ventana.x), Math.min(raya.fin, ventana.fin)];
  return x > fin ? [] : [{ ...raya, x, fin }];
}
