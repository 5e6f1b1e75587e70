import {
  LARGO_DE_UNA_FRANJA,
  mideComoUnaFigura,
  PARTE_DE_UN_LOGOTIPO,
  VECES_DE_UN_LOGOTIPO,
} from "../imagenesPerdidas.ts";
import { JUNTO, LO_MISMO, type Sitio } from "./cuadrosDeDiapositiva.ts";
import { type Paquete, partesRelacionadas } from "./paquete.ts";
import { buscar, leerXml, primero } from "./xml.ts";

const FOTO = /\.jpe?g$/i;
const FONDO = 0.95;
const POCAS_LETRAS = 150;
const PARTE_DE_LA_DIAPOSITIVA = 0.15;

/** Lo que ocupa una diapositiva; un fichero que no lo dice las tiene como las hace PowerPoint. */
export async function papelDe(paquete: Paquete): Promise<number> {
  const presentacion = "ppt/presentation.xml";
  const xml = paquete.nombres.includes(presentacion) ? (await paquete.leer(presentacion)).toString() : "";
  const [, ancho = 9_144_000, alto = 6_858_000] = /<p:sldSz\s[^>]*?cx="(\d+)"\s+cy="(\d+)"/.exec(xml) ?? [];
  return Number(ancho) * Number(alto);
}

export interface Imagen {
  readonly fichero: string;
  readonly ancho: number;
  readonly alto: number;
  readonly x: number;
  readonly y: number;
  /** El mismo en dos diapositivas que la llevan en el mismo sitio. */
  readonly rastro: string;
}

export async function imagenesDe(paquete: Paquete, parte: string, xml: string): Promise<readonly Imagen[]> {
  if (!xml.includes("<p:pic>")) return [];
  const partes = await partesRelacionadas(paquete, parte);
  return [...buscar(leerXml(xml), "p:pic")].map((imagen) => {
    const fichero = partes.get(primero(imagen, "a:blip")?.atributos["r:embed"] ?? "") ?? "";
    // Una imagen también lleva extensiones, que se llaman igual que lo que mide.
    const marco = primero(imagen, "a:xfrm");
    const { cx, cy } = (marco && primero(marco, "a:ext"))?.atributos ?? {};
    const { x, y } = (marco && primero(marco, "a:off"))?.atributos ?? {};
    const [ancho = 0, alto = 0, ...esquina] = [cx, cy, x, y].map((medida) => Number(medida) || 0);
    return { fichero, ancho, alto, x: esquina[0]!, y: esquina[1]!, rastro: [fichero, x, y, cx, cy].join(" ") };
  });
}

/** Si lo que enseña una diapositiva está en una imagen: un esquema o una tabla con poco texto al lado, o una foto sola. */
export function esDeImagen(imagenes: readonly Imagen[], cuerpo: string, papel: number): boolean {
  if (cuerpo.length >= POCAS_LETRAS) return false;
  const ocupan = imagenes.reduce((suma, { fichero, ancho, alto }) => {
    const ocupa = ancho * alto;
    return (cuerpo && FOTO.test(fichero)) || ocupa > FONDO * papel ? suma : suma + ocupa;
  }, 0);
  return ocupan > PARTE_DE_LA_DIAPOSITIVA * papel;
}

/** Si lo último de una diapositiva está justo debajo de su única figura, sin salirse de ella o en su mismo eje: se lee detrás. */
export function esSuPie(sitio: Sitio | undefined, imagenes: readonly Imagen[], papel: number): boolean {
  const [figura, ...otras] = imagenes.filter(({ ancho, alto }) => mideComoUnaFigura(ancho, alto, papel));
  if (!sitio || !figura || otras.length > 0) return false;
  const baja = sitio.y - figura.y - figura.alto;
  const [porUnLado, porElOtro] = [figura.x - sitio.x, sitio.fin - figura.x - figura.ancho];
  const cae = Math.max(porUnLado, porElOtro) < LO_MISMO || Math.abs(porUnLado - porElOtro) < LO_MISMO;
  return baja > -LO_MISMO && baja < JUNTO && cae;
}

/** En qué diapositivas hay alguna imagen que dice algo. */
export function conImagenes(diapositivas: readonly (readonly Imagen[])[], papel: number): readonly boolean[] {
  const veces = new Map<string, number>();
  for (const { rastro } of diapositivas.flat()) veces.set(rastro, (veces.get(rastro) ?? 0) + 1);
  // El esquema que se va explicando vuelve a salir en el mismo sitio; la franja de arriba, también.
  const esUnLogotipo = ({ ancho, alto, rastro }: Imagen) =>
    veces.get(rastro)! >= VECES_DE_UN_LOGOTIPO &&
    (ancho * alto < PARTE_DE_UN_LOGOTIPO * papel ||
      Math.max(ancho, alto) > LARGO_DE_UNA_FRANJA * Math.min(ancho, alto));
  return diapositivas.map((imagenes) =>
    imagenes.some((imagen) => mideComoUnaFigura(imagen.ancho, imagen.alto, papel) && !esUnLogotipo(imagen)),
  );
}
