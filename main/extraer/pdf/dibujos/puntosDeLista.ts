import type { Matriz } from "../giro.ts";
import { CON_RAYA, CON_RELLENO, type Sitio, sitioDeCaja, type Trazado } from "./trazados.ts";

/** Los puntos de una lista que va dentro de otra son, en una página web, sólo un contorno. */
export interface PuntoDeLista extends Sitio {
  readonly contorno?: boolean;
}

/** El de uno que lleva dentro su número es más grande. */
const TAMANO_DE_PUNTO = [1.5, 16] as const;

/** Lo que lleva un trazado de una sola raya: ir y ella. El de un triángulo es el más corto de los que encierran algo. */
const LARGO_DE_UNA_RAYA = 6;
const LARGO_DE_TRIANGULO = 10;

/** Los que salen de un trazado: un cuadrado, un círculo o una raya tan gruesa como larga. */
export function puntosDeTrazado([como, [pasos], caja]: Trazado, grosor: number, matriz: Matriz): PuntoDeLista[] {
  const contorno = CON_RAYA.includes(como);
  if (!pasos || !(contorno || CON_RELLENO.includes(como))) return [];
  if (pasos.length > LARGO_DE_TRIANGULO) {
    return puntosDeCaja(caja, matriz).map((punto) => (contorno ? { ...punto, contorno } : punto));
  }
  return contorno && pasos.length === LARGO_DE_UNA_RAYA ? puntosDeCaja(cajaDeRaya(pasos, grosor / 2), matriz) : [];
}

function cajaDeRaya(pasos: ArrayLike<number>, medio: number): readonly number[] {
  const [x, y, suX, suY] = [pasos[1]!, pasos[2]!, pasos[4]!, pasos[5]!];
  const [ancho, alto] = [x === suX ? medio : 0, y === suY ? medio : 0];
  return [Math.min(x, suX) - ancho, Math.min(y, suY) - alto, Math.max(x, suX) + ancho, Math.max(y, suY) + alto];
}

/** El sitio de un cuadrado o de un círculo pequeños. */
export const puntosDeCaja = (caja: unknown, matriz: Matriz): Sitio[] =>
  caja ? [sitioDeCaja(caja, matriz)].filter(esUnPunto) : [];

function esUnPunto({ ancho, alto }: Sitio): boolean {
  const [menor, mayor] = [ancho, alto].sort((a, b) => a - b) as [number, number];
  return menor > TAMANO_DE_PUNTO[0] && mayor < TAMANO_DE_PUNTO[1] && menor > 0.8 * mayor;
}

/** Los puntos de una lista que son imágenes. Las que van pegadas son el relleno de un dibujo. */
export function puntosDeImagen(imagenes: readonly Sitio[]): Sitio[] {
  const clave = (x: number, y: number) => `${Math.round(x)} ${Math.round(y)}`;
  const sitios = new Set(imagenes.map(({ x, y }) => clave(x, y)));
  return imagenes.filter((imagen) => {
    const { x, y, ancho, alto } = imagen;
    const pegadas = [clave(x - ancho, y), clave(x + ancho, y), clave(x, y - alto), clave(x, y + alto)];
    return esUnPunto(imagen) && !pegadas.some((sitio) => sitios.has(sitio));
  });
}

/** Lo que separa a un punto de lo que dice, y a éste de lo que dice el de encima, en letras. */
const [TRAS_SU_PUNTO, ENTRE_PUNTOS] = [1.5, 3];

/** Un renglón con su punto dibujado y, justo encima y en su mismo margen, otro con el suyo. */
export function acabaUnaLista<T extends Sitio & { readonly tam: number }>(
  rotulo: T,
  otros: readonly T[],
  puntos: readonly Sitio[],
): boolean {
  const tienePunto = ({ x, y, alto, tam }: T) =>
    puntos.some((punto) => {
      const [hueco, medio] = [x - punto.x - punto.ancho, punto.y + punto.alto / 2];
      return hueco > 0 && hueco < TRAS_SU_PUNTO * tam && medio > y && medio < y + alto;
    });
  const vaEncima = ({ x, y, tam }: T) =>
    Math.abs(x - rotulo.x) < 1 && y > rotulo.y && y - rotulo.y < ENTRE_PUNTOS * tam;
  return tienePunto(rotulo) && otros.some((otro) => vaEncima(otro) && tienePunto(otro));
}
