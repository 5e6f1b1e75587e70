import { mideComoUnaFigura, PARTE_DE_UN_LOGOTIPO } from "../imagenesPerdidas.ts";
import { contarFlechas, FLECHAS_DE_UN_ESQUEMA } from "./flechas.ts";

/** El nombre de un marcador de Word no lleva espacios, así que éste no puede ser del documento. */
export const MARCA_DE_IMAGEN = "imagen sin leer";
const SENAL = `<w:bookmarkStart w:name="${MARCA_DE_IMAGEN}"/>`;

/** Lo que ocupa un folio, en las medidas de Office. */
const FOLIO = 7_560_000 * 10_692_000;
const PUNTO = 12_700;

const DIBUJO = /<w:(drawing|pict|object)\b.*?<\/w:\1>/gs;
const LLEVA_IMAGEN = /<(?:a:blip|v:imagedata)\b/;
const NO_ES_UNA_FIGURA = /behindDoc="1"|ProgID="(?:Equation|MathType)/;

function medidasDe(dibujo: string): readonly [ancho: number, alto: number] {
  const [, cx, cy] = /<wp:extent\s[^>]*?cx="(\d+)"\s+cy="(\d+)"/.exec(dibujo) ?? [];
  const [ancho, alto] = ["width", "height"].map((medida) =>
    Number(new RegExp(`<v:\\w+ [^>]*?[";]${medida}:([\\d.]+)pt`).exec(dibujo)?.[1] ?? 0),
  );
  return cx ? [Number(cx), Number(cy)] : [ancho! * PUNTO, alto! * PUNTO];
}

/** Señala las imágenes que dicen algo. La que va pequeña encima de todo lo escrito es un logotipo. */
export function senalarImagenes(xml: string): string {
  const empiezaElTexto = xml.search(/<w:t[ >]/);
  const hayEsquemas = contarFlechas(xml) >= FLECHAS_DE_UN_ESQUEMA;
  return xml.replace(DIBUJO, (dibujo: string, _: string, desde: number) => {
    if (hayEsquemas && contarFlechas(dibujo) > 0) return dibujo + SENAL;
    if (!LLEVA_IMAGEN.test(dibujo) || NO_ES_UNA_FIGURA.test(dibujo)) return dibujo;
    const [ancho, alto] = medidasDe(dibujo);
    const esUnLogotipo = desde < empiezaElTexto && ancho * alto < PARTE_DE_UN_LOGOTIPO * FOLIO;
    return mideComoUnaFigura(ancho, alto, FOLIO) && !esUnLogotipo ? dibujo + SENAL : dibujo;
  });
}
