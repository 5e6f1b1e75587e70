import { IMAGEN_SIN_LEER } from "../../imagenesPerdidas.ts";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { cabeEn, seTocan, tieneEjes } from "../dibujos/torcidos.ts";
import { type Sitio, sitioDeRaya } from "../dibujos/trazados.ts";
import { NUMERO_DE_FORMULA } from "../formulas/palabras.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";
import type { TablaDePdf } from "../tablas/comoTabla.ts";
import type { Reja } from "../tablas/rejas.ts";

/** Lo que está a un lado queda más lejos que lo de encima y lo de debajo. */
const DE_LADO = 2;

/** Casi todos los renglones que empiezan en el mismo sitio llegan hasta ahí: un título o el final de un párrafo son más cortos. */
const CASI_TODOS = 0.75;

function finDeColumnas(lineas: readonly LineaDePdf[]): ReadonlyMap<number, number> {
  const deCada = Map.groupBy(lineas, ({ x }) => Math.round(x));
  return new Map(
    Array.from(deCada, ([x, suyas]) => {
      const finales = suyas.map(({ fin }) => fin).toSorted((uno, otro) => uno - otro);
      return [x, finales[Math.floor(CASI_TODOS * finales.length)]!];
    }),
  );
}

const MARCA_SOLA = new RegExp(String.raw`^(?:\(?[\p{L}\d]{1,3}[.)]|${PUNTOS})$`, "u");

/** Delante de qué línea se lee una imagen: detrás de la que tiene encima, o delante de la de debajo si le queda más cerca. */
export function dondeVa(imagen: Sitio, lineas: readonly LineaDePdf[]): number {
  const { x, y, ancho, alto } = imagen;
  const primero = lineas.findIndex(({ dibujo }) => dibujo === imagen);
  if (primero !== -1) return primero;
  // La que va en un renglón, como una letra más, se lee delante de lo que la sigue en él.
  const detrasDeElla = lineas.findIndex(
    (linea) =>
      !linea.alLado && Math.abs(linea.y - y) < 0.05 * linea.tam && Math.abs(linea.x - x - ancho) < 0.6 * linea.tam,
  );
  if (detrasDeElla !== -1) return detrasDeElla;
  let [donde, menor] = [lineas.length, Infinity];
  const columnas = finDeColumnas(lineas);
  for (const [i, linea] of lineas.entries()) {
    if (asomaEnUna([imagen], linea)) continue;
    const encima = linea.y + 0.5 * linea.tam - y - alto;
    const debajo = y - linea.y - 0.5 * linea.tam;
    const aUnLado = Math.max(0, linea.x - x - ancho, x - Math.max(linea.fin, columnas.get(Math.round(linea.x))!));
    const lejos = Math.max(encima, debajo) + DE_LADO * aUnLado;
    if (Math.max(encima, debajo) >= 0 && lejos < menor) [donde, menor] = [encima >= 0 ? i + 1 : i, lejos];
  }
  // La frase que empieza a su derecha, a la altura de su pie, sigue debajo de ella.
  const [empieza, sigue] = [lineas[donde - 1], lineas[donde]];
  if (empieza && sigue && empieza.y < y && empieza.x > x + ancho && sigue.x < x + ancho) {
    const baja = (empieza.y - sigue.y) / sigue.tam;
    if (baja > 0 && baja < 2) donde -= 1;
  }
  // El «6.» de un ejercicio, o de un título, y el «•» de una lista van con lo que dicen.
  const marca = lineas[donde - 1];
  if (marca && lineas[donde]?.alLado && MARCA_SOLA.test(marca.texto)) donde += marca.y > y ? 1 : -1;
  // Ni parte el renglón que tiene encima, ni el de debajo, aunque sea «Figura 1:» y, más lejos, su nombre.
  const parteUnRenglon = () =>
    donde > 0 && lineas[donde]?.alLado && Math.abs(lineas[donde - 1]!.y - lineas[donde]!.y) < 1;
  while (parteUnRenglon() && lineas[donde]!.y < y) donde -= 1;
  while (parteUnRenglon() && lineas[donde]!.y > y + alto) donde += 1;
  // Y el número de una ecuación, con ella.
  const detras = lineas[donde];
  if (detras?.alLado && NUMERO_DE_FORMULA.test(detras.texto)) donde += 1;
  // Lo escrito a su izquierda se lee antes.
  const vaALaIzquierda = (linea: LineaDePdf | undefined) =>
    linea && linea.fin < x + linea.tam && linea.y > y - linea.tam && linea.y < y + alto + linea.tam;
  while (vaALaIzquierda(lineas[donde])) donde += 1;
  return donde;
}

/** Los nombres de un esquema van a veces en letra más grande que el texto. Lo que va en lo más alto es su título. */
export const estaEnUna = (imagenes: readonly Sitio[], { x, fin, y, tam }: LineaDePdf): boolean =>
  imagenes.some((una) => x > una.x && fin < una.x + una.ancho && y > una.y && y + 2 * tam < una.y + una.alto);

/** Los nombres de los ejes están en la punta de cada uno, y se salen del dibujo. */
const LARGO_DE_ROTULO = 12;
const asomaEnUna = (imagenes: readonly Sitio[], { texto, x, fin, y, tam }: LineaDePdf): boolean =>
  texto.length < LARGO_DE_ROTULO && imagenes.some((una) => seTocan(una, { x, y, ancho: fin - x, alto: 0.5 * tam }, 0));

/** Los renglones que tienen en un dibujo la mitad de lo que llevan, o más: los rótulos de los lados pueden quedar fuera de él. */
export function marcarRotulos(lineas: readonly LineaDePdf[], imagenes: readonly Sitio[]): readonly LineaDePdf[] {
  const puestas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    let hasta = i + 1;
    while (lineas[hasta]?.alLado) hasta += 1;
    const suyas = lineas.slice(i, hasta);
    const enUnDibujo =
      2 * suyas.filter((linea) => estaEnUna(imagenes, linea) || asomaEnUna(imagenes, linea)).length >= suyas.length;
    puestas.push(...(enUnDibujo ? suyas.map((linea) => ({ ...linea, enUnDibujo })) : suyas));
    i = hasta;
  }
  return puestas;
}

const HOLGURA = 3;

/**
 * Los ejes de una gráfica, o su cuadrícula, se cruzan como las rayas de una tabla, pero llevan marcas o su curva pasa por encima; lo
 * dibujado en una tabla va en su celda.
 */
export const sinLasDeUnDibujo = (
  rejas: readonly Reja[],
  imagenes: readonly Sitio[],
  { torcidos, rayas, cajas }: Pick<Dibujado, "torcidos" | "rayas" | "cajas">,
): readonly Reja[] =>
  rejas.filter((reja) => {
    const entera = sitioDeRaya(reja);
    const dibujo = imagenes.find((imagen) => cabeEn(entera, imagen, HOLGURA));
    const pasaPorEncima = (uno: Sitio) =>
      cabeEn(uno, entera, HOLGURA) && !reja.celdas.some((celda) => cabeEn(uno, sitioDeRaya(celda), HOLGURA));
    return !dibujo || !(torcidos.some(pasaPorEncima) || tieneEjes(dibujo, [...rayas, ...cajas]));
  });

/** En un dibujo, lo que no va justo debajo o pegado es de otra caja, esté donde esté: no hay párrafos que cambien de columna. */
export function esOtroRotulo(anterior: LineaDePdf | undefined, linea: LineaDePdf): boolean {
  if (!anterior?.enUnDibujo || !linea.enUnDibujo) return false;
  if (![anterior, linea].some(({ texto }) => /\p{L}/u.test(texto))) return false;
  const tam = Math.max(anterior.tam, linea.tam);
  const [baja, hueco] = [anterior.y - linea.y, Math.max(linea.x - anterior.fin, anterior.x - linea.fin)];
  return hueco > 0.2 * tam || baja < -0.5 * tam || baja > 1.8 * tam;
}

/** Lo menos que separa a dos figuras, una encima de otra; las partes de una misma van más juntas. */
const ENTRE_FIGURAS = 10;
/** De lo que ocupa la mayor, lo menos que ocupa otra: el globo que señala algo de una captura es de ella. */
const PARTE_DE_LA_MAYOR = 1 / 3;

/** Cuántas hay, una justo debajo de otra; las que van a un lado son de la misma. */
function cuantasFiguras(imagenes: readonly Sitio[]): number {
  const mayor = Math.max(...imagenes.map(({ ancho, alto }) => ancho * alto));
  const grandes = imagenes.filter(({ ancho, alto }) => ancho * alto >= PARTE_DE_LA_MAYOR * mayor);
  const deArribaAbajo = grandes.toSorted((una, otra) => otra.y + otra.alto - una.y - una.alto);
  const vaDebajo = ({ x, y, ancho, alto }: Sitio, i: number) =>
    i === 0 ||
    (deArribaAbajo.slice(0, i).every((otra) => y + alto < otra.y - ENTRE_FIGURAS) &&
      x < deArribaAbajo[i - 1]!.x + deArribaAbajo[i - 1]!.ancho &&
      x + ancho > deArribaAbajo[i - 1]!.x);
  return deArribaAbajo.filter(vaDebajo).length;
}

/** Delante de cuáles de los elementos de una página va alguna imagen, y cuántas; detrás de todos, si es de su número. Una tabla no se parte. */
export function huecosConImagen(
  imagenes: readonly Sitio[],
  lineas: readonly LineaDePdf[],
  elementos: readonly (LineaDePdf | TablaDePdf)[],
): ReadonlyMap<number, number> {
  const clave = ({ x, y }: LineaDePdf) => `${x} ${y}`;
  const cuales = new Map(elementos.flatMap((uno, i) => ("texto" in uno ? [[clave(uno), i] as const] : [])));
  const huecoDe = (imagen: Sitio) => {
    const donde = dondeVa(imagen, lineas);
    const anterior = donde > 0 ? cuales.get(clave(lineas[donde - 1]!)) : -1;
    if (anterior !== undefined) return anterior + 1;
    const siguiente = lineas.slice(donde).find((linea) => cuales.has(clave(linea)));
    return siguiente ? cuales.get(clave(siguiente))! : elementos.length;
  };
  return new Map(Array.from(Map.groupBy(imagenes, huecoDe), ([hueco, suyas]) => [hueco, cuantasFiguras(suyas)]));
}

const EMPIEZA_POR_UNA = /^(?:\[imagen\](?:\n\n|$))+/;
const ACABA_EN_UNA = /(?:\n\n\[imagen\])+$/;

/** Lo que dice una página sin las imágenes con que empieza o acaba, que separarían la frase que pasa de una a otra. */
export const sinImagenesEnLosBordes = (escrita: string): string =>
  escrita.replace(EMPIEZA_POR_UNA, "").replace(ACABA_EN_UNA, "");

const imagenesDe = (borde: RegExpExecArray | null): string[] =>
  borde?.[0].split("\n\n").filter((una) => una === IMAGEN_SIN_LEER) ?? [];

/** Cada una vuelve a su borde; si la frase viene de otra página o sigue en ella, al otro lado de su párrafo. */
export function devolverImagenes(escrita: string, limpia: string, vieneDeOtra: boolean, sigueEnOtra: boolean): string {
  const parrafos = limpia ? limpia.split("\n\n") : [];
  parrafos.splice(
    parrafos.length - Number(sigueEnOtra),
    0,
    ...imagenesDe(ACABA_EN_UNA.exec(escrita.replace(EMPIEZA_POR_UNA, ""))),
  );
  parrafos.splice(Number(vieneDeOtra), 0, ...imagenesDe(EMPIEZA_POR_UNA.exec(escrita)));
  return parrafos.join("\n\n");
}
