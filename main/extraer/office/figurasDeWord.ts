import { IMAGEN_SIN_LEER, LARGO_DE_UNA_FRANJA, mideComoUnaFigura, PARTE_DE_UN_LOGOTIPO } from "../imagenesPerdidas.ts";
import { contarFlechas, FLECHAS_DE_UN_ESQUEMA } from "./flechas.ts";

/** El nombre de un marcador de Word no lleva espacios, así que éste no puede ser del documento. */
export const MARCA_DE_IMAGEN = "imagen sin leer";
/** La de una que va entre las letras, como una más, y no donde la deje quien la arrastra. */
export const MARCA_DE_IMAGEN_EN_SU_SITIO = `${MARCA_DE_IMAGEN} en su sitio`;
const senalCon = (marca: string) => `<w:bookmarkStart w:name="${marca}"/>`;
const SENAL = senalCon(MARCA_DE_IMAGEN);
const ESCRITA = `<w:t>${IMAGEN_SIN_LEER}</w:t>`;

/** Lo que ocupa un folio, en las medidas de Office. */
const FOLIO = 7_560_000 * 10_692_000;
const PUNTO = 12_700;

const DIBUJO = /<w:(drawing|pict|object)\b.*?<\/w:\1>/gs;
const LLEVA_IMAGEN = /<(?:a:blip|v:imagedata)\b/;
const FLOTA = /<wp:anchor\b|position:absolute/;
const NO_ES_UNA_FIGURA = /behindDoc="1"|ProgID="(?:Equation|MathType)/;

type Medidas = readonly [ancho: number, alto: number];

function medidasDe(dibujo: string): Medidas {
  const [, cx, cy] = /<wp:extent\s[^>]*?cx="(\d+)"\s+cy="(\d+)"/.exec(dibujo) ?? [];
  const [ancho, alto] = ["width", "height"].map((medida) =>
    Number(new RegExp(`<v:\\w+ [^>]*?[";]${medida}:([\\d.]+)pt`).exec(dibujo)?.[1] ?? 0),
  );
  return cx ? [Number(cx), Number(cy)] : [ancho! * PUNTO, alto! * PUNTO];
}

/**
 * Las filas de una tabla que tienen una celda en la que no hay más que una imagen: si son varias, ella dice de qué es cada una,
 * por pequeña que sea. En una sola fila puede ser un logotipo.
 */
function filasConImagen(xml: string): readonly (readonly [desde: number, hasta: number])[] {
  return Array.from(xml.matchAll(/<w:tbl>.*?<\/w:tbl>/gs)).flatMap(({ 0: tabla, index }) => {
    const filas = Array.from(tabla.matchAll(/<w:tr\b.*?<\/w:tr>/gs)).filter(([fila]) =>
      fila.split("<w:tc>").some((celda) => LLEVA_IMAGEN.test(celda) && !/<w:t[ >]/.test(celda)),
    );
    return filas.length < 2
      ? []
      : filas.map((fila) => [index + fila.index, index + fila.index + fila[0].length] as const);
  });
}

const LO_QUE_SE_VE = /<w:(t|br|drawing|pict|object)\b/g;

/** Entre dos saltos de línea de un párrafo, lo que se lee detrás de ella es otro renglón. */
function vaEnSuRenglon(xml: string, desde: number, hasta: number): boolean {
  const delante = xml.slice(xml.lastIndexOf("</w:p>", desde) + 1, desde);
  const despues = xml.slice(hasta, xml.indexOf("</w:p>", hasta));
  const [anterior, siguiente] = [
    Array.from(delante.matchAll(LO_QUE_SE_VE)).at(-1)?.[1],
    despues.matchAll(LO_QUE_SE_VE).next().value?.[1],
  ];
  return anterior === "br" && (siguiente ?? "br") === "br";
}

/** «Escribe la orden:», y debajo, una captura en la que a veces no cabe más que un renglón. */
function laAnuncian(xml: string, desde: number): boolean {
  const acaba = xml.lastIndexOf("</w:p>", desde);
  if (acaba === -1) return false;
  const anterior = xml.slice(xml.lastIndexOf("</w:p>", acaba - 1) + 1, acaba);
  return !/<w:t[ >]/.test(xml.slice(acaba, desde)) && /:\s*<\/w:t>(?!.*<w:t[ >])/s.test(anterior);
}

/** Lo que mide una captura de un renglón, al lado de la menor de las demás. */
const DE_UN_RENGLON = 0.3;

/** Las franjas en que se cortó una captura van una debajo de otra, sin nada escrito en medio, y son igual de anchas. */
const sigueLaFranja = (enMedio: string, [ancho, alto]: Medidas, [otroAncho, otroAlto]: Medidas): boolean =>
  ancho === otroAncho && ancho > LARGO_DE_UNA_FRANJA * Math.max(alto, otroAlto) && !/<w:t[ >]/.test(enMedio);

/** Señala las imágenes que dicen algo. La que va pequeña encima de todo lo escrito es un logotipo. */
export function senalarImagenes(xml: string): string {
  const filas = LLEVA_IMAGEN.test(xml) ? filasConImagen(xml) : [];
  const empiezaElTexto = xml.search(/<w:t[ >]/);
  const hayEsquemas = contarFlechas(xml) >= FLECHAS_DE_UN_ESQUEMA;
  let [hasta, deAntes]: [number, Medidas] = [0, [0, 0]];
  return xml.replace(DIBUJO, (dibujo: string, _: string, desde: number) => {
    if (hayEsquemas && contarFlechas(dibujo) > 0) return dibujo + SENAL;
    if (!LLEVA_IMAGEN.test(dibujo) || NO_ES_UNA_FIGURA.test(dibujo)) return dibujo;
    if (filas.some(([arriba, abajo]) => desde > arriba && desde < abajo)) return dibujo + SENAL;
    const [ancho, alto] = medidasDe(dibujo);
    const esUnLogotipo = desde < empiezaElTexto && ancho * alto < PARTE_DE_UN_LOGOTIPO * FOLIO;
    const menor = laAnuncian(xml, desde) ? DE_UN_RENGLON : 1;
    if (!mideComoUnaFigura(ancho, alto, FOLIO, menor) || esUnLogotipo) return dibujo;
    const estaSenalada = sigueLaFranja(xml.slice(hasta, desde), [ancho, alto], deAntes);
    [hasta, deAntes] = [desde + dibujo.length, [ancho, alto]];
    if (vaEnSuRenglon(xml, desde, hasta)) return dibujo + ESCRITA;
    return dibujo + (FLOTA.test(dibujo) || estaSenalada ? SENAL : senalCon(MARCA_DE_IMAGEN_EN_SU_SITIO));
  });
}
