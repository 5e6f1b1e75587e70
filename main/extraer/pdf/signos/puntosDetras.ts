import type { Trozo } from "../trozo.ts";

const PUNTO = /^\s*[•♦◦▪■●·]\s*$/;
/** Los trozos en los que cabe un párrafo. */
const LOS_DE_UN_PARRAFO = 200;
/** Lo que un punto se aparta de lo que marca, en letras. */
const HUECO_DE_PUNTO = 4;

/** Hay programas que pintan el punto de una lista detrás de su párrafo entero: se lee delante. */
export function adelantarPuntos<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const puestos: T[] = [];
  for (const trozo of trozos) {
    const donde = PUNTO.test(trozo.str) ? dondeEmpiezaSuRenglon(trozo, puestos) : -1;
    if (donde === -1) puestos.push(trozo);
    else puestos.splice(donde, 0, trozo);
  }
  return puestos;
}

/** El principio del renglón que marca, si lo último que se ha pintado ya es de otro. */
function dondeEmpiezaSuRenglon({ transform, width }: Trozo, puestos: readonly Trozo[]): number {
  const [, , , tam = 0, x = 0, y = 0] = transform;
  const vaAlLado = (otro: Trozo) => otro.str.trim() !== "" && Math.abs(otro.transform[5]! - y) < 0.1 * tam;
  const ultimo = puestos.findLast(({ str }) => str.trim());
  if (!ultimo || ultimo.transform[5]! > y - 0.5 * tam) return -1;
  const desde = Math.max(0, puestos.length - LOS_DE_UN_PARRAFO);
  const primero = puestos.slice(desde).findIndex(vaAlLado);
  const hueco = primero === -1 ? -1 : puestos[desde + primero]!.transform[4]! - x - width;
  return hueco >= 0 && hueco < HUECO_DE_PUNTO * tam ? desde + primero : -1;
}
