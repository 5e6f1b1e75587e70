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

/** Si lo que enseña una diapositiva está en una imagen: un esquema o una tabla con poco texto al lado, o una foto sola. */
export async function esDeImagen(
  paquete: Paquete,
  parte: string,
  xml: string,
  cuerpo: string,
  papel: number,
): Promise<boolean> {
  if (cuerpo.length >= POCAS_LETRAS || !xml.includes("<p:pic>")) return false;
  const partes = await partesRelacionadas(paquete, parte);
  const ocupan = [...buscar(leerXml(xml), "p:pic")].reduce((suma, imagen) => {
    const fichero = partes.get(primero(imagen, "a:blip")?.atributos["r:embed"] ?? "") ?? "";
    const { cx, cy } = primero(imagen, "a:ext")?.atributos ?? {};
    const ocupa = Number(cx) * Number(cy) || 0;
    return (cuerpo && FOTO.test(fichero)) || ocupa > FONDO * papel ? suma : suma + ocupa;
  }, 0);
  return ocupan > PARTE_DE_LA_DIAPOSITIVA * papel;
}
