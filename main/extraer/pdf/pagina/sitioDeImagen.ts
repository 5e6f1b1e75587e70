import { IMAGEN_SIN_LEER } from "../../imagenesPerdidas.ts";
import type { Sitio } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/lineas.ts";
import type { TablaDePdf } from "../tablas/comoTabla.ts";

/** Lo que está a un lado queda más lejos que lo de encima y lo de debajo. */
const DE_LADO = 2;

/** Delante de qué línea se lee una imagen: detrás de la que tiene encima, o delante de la de debajo si le queda más cerca. */
function dondeVa({ x, y, ancho, alto }: Sitio, lineas: readonly LineaDePdf[]): number {
  let [donde, menor] = [lineas.length, Infinity];
  for (const [i, linea] of lineas.entries()) {
    const encima = linea.y + 0.5 * linea.tam - y - alto;
    const debajo = y - linea.y - 0.5 * linea.tam;
    const aUnLado = Math.max(0, linea.x - x - ancho, x - linea.fin);
    const lejos = Math.max(encima, debajo) + DE_LADO * aUnLado;
    if (Math.max(encima, debajo) >= 0 && lejos < menor) [donde, menor] = [encima >= 0 ? i + 1 : i, lejos];
  }
  // Lo escrito a su izquierda se lee antes.
  const vaALaIzquierda = (linea: LineaDePdf | undefined) =>
    linea && linea.fin < x + linea.tam && linea.y > y - linea.tam && linea.y < y + alto;
  while (vaALaIzquierda(lineas[donde])) donde += 1;
  return donde;
}

/** Los nombres de un esquema van a veces en letra más grande que el texto. Lo que va en lo más alto es su título. */
export const estaEnUna = (imagenes: readonly Sitio[], { x, fin, y, tam }: LineaDePdf): boolean =>
  imagenes.some((una) => x > una.x && fin < una.x + una.ancho && y > una.y && y + 2 * tam < una.y + una.alto);

/** Los renglones que tienen dentro de un dibujo la mitad de lo que llevan, o más: los rótulos de los lados se salen de él. */
export function marcarRotulos(lineas: readonly LineaDePdf[], imagenes: readonly Sitio[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    while (lineas[hasta]?.alLado) hasta += 1;
    const suyas = lineas.slice(i, hasta);
    const enUnDibujo = 2 * suyas.filter((linea) => estaEnUna(imagenes, linea)).length >= suyas.length;
    puestas.push(...(enUnDibujo ? suyas.map((linea) => ({ ...linea, enUnDibujo })) : suyas));
    i = hasta;
  }
  return puestas;
}

/** Delante de cuáles de los elementos de una página va alguna imagen; detrás de todos, si es de su número. Una tabla no se parte. */
export function huecosConImagen(
  imagenes: readonly Sitio[],
  lineas: readonly LineaDePdf[],
  elementos: readonly (LineaDePdf | TablaDePdf)[],
): ReadonlySet<number> {
  const clave = ({ x, y }: LineaDePdf) => `${x} ${y}`;
  const cuales = new Map(elementos.flatMap((uno, i) => ("texto" in uno ? [[clave(uno), i] as const] : [])));
  return new Set(
    imagenes.map((imagen) => {
      const donde = dondeVa(imagen, lineas);
      const anterior = donde > 0 ? cuales.get(clave(lineas[donde - 1]!)) : -1;
      if (anterior !== undefined) return anterior + 1;
      const siguiente = lineas.slice(donde).find((linea) => cuales.has(clave(linea)));
      return siguiente ? cuales.get(clave(siguiente))! : elementos.length;
    }),
  );
}

const EMPIEZA_POR_UNA = /^\[imagen\](?:\n\n|$)/;
const ACABA_EN_UNA = /\n\n\[imagen\]$/;

/** Lo que dice una página sin las imágenes con que empieza o acaba, que separarían la frase que pasa de una a otra. */
export const sinImagenesEnLosBordes = (escrita: string): string =>
  escrita.replace(EMPIEZA_POR_UNA, "").replace(ACABA_EN_UNA, "");

/** Cada una vuelve a su borde; si la frase viene de otra página o sigue en ella, al otro lado de su párrafo. */
export function devolverImagenes(escrita: string, limpia: string, vieneDeOtra: boolean, sigueEnOtra: boolean): string {
  const parrafos = limpia ? limpia.split("\n\n") : [];
  if (ACABA_EN_UNA.test(escrita)) parrafos.splice(parrafos.length - Number(sigueEnOtra), 0, IMAGEN_SIN_LEER);
  if (EMPIEZA_POR_UNA.test(escrita)) parrafos.splice(Number(vieneDeOtra), 0, IMAGEN_SIN_LEER);
  return parrafos.join("\n\n");
}
