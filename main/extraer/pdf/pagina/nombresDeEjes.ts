import { juntar, seTocan } from "../dibujos/torcidos.ts";
import type { Sitio } from "../dibujos/trazados.ts";
import { NUMEROS_DE_UN_EJE } from "./ejes.ts";

const ES_NUMERO = /^[−-]?\d[\d.,]*$/;

/** Lo que puede quedar el eje de debajo de la última raya, en letras. */
const HASTA_SU_EJE = 1.5;

/** Debajo de una gráfica que tiene los números de un eje a su lado van los del otro, o unos nombres, todos igual de separados. */
export function ejeDeDebajo<T extends Sitio & { readonly texto: string; readonly tam: number }>(
  { x, y, ancho }: Sitio,
  rotulos: readonly T[],
  posibles: readonly T[],
): readonly T[] {
  const alLado = rotulos.filter((uno) => ES_NUMERO.test(uno.texto) && uno.x + uno.ancho < x);
  if (alLado.length < NUMEROS_DE_UN_EJE) return [];
  const debajo = posibles.filter((uno) => {
    const baja = y - uno.y - uno.alto;
    return baja > 0 && baja < HASTA_SU_EJE * uno.tam && uno.x > x - uno.tam && uno.x + uno.ancho < x + ancho + uno.tam;
  });
  const centros = debajo.map((uno) => uno.x + uno.ancho / 2).toSorted((uno, otro) => uno - otro);
  const pasos = centros.slice(1).map((centro, i) => centro - centros[i]!);
  const vanIguales = Math.max(...pasos) - Math.min(...pasos) < 0.5 * (debajo[0]?.tam ?? 0);
  return debajo.length >= NUMEROS_DE_UN_EJE && vanIguales ? debajo.filter((uno) => !rotulos.includes(uno)) : [];
}

/** En una gráfica, los nombres de los ejes y su título van en medio de cada lado, más allá de los números. */
export function nombresDeEjes<T extends Sitio & { readonly texto: string; readonly tam: number }>(
  { x, y, ancho, alto }: Sitio,
  rotulos: readonly T[],
  posibles: readonly T[],
): readonly T[] {
  const numeros = rotulos.filter(({ texto }) => ES_NUMERO.test(texto));
  if (numeros.length < NUMEROS_DE_UN_EJE) return [];
  const conNumeros = numeros.reduce<Sitio>(juntar, { x, y, ancho, alto });
  return posibles.filter((uno) => {
    const enMedioDe = (lado: number, suyo: number, largo: number) => Math.abs(lado - suyo - largo / 2) < 0.05 * largo;
    const centrado = enMedioDe(uno.x + uno.ancho / 2, x, ancho) || enMedioDe(uno.y + uno.alto / 2, y, alto);
    return centrado && !/^[−-]?\d/.test(uno.texto) && !rotulos.includes(uno) && seTocan(uno, conNumeros, 1.2 * uno.tam);
  });
}
