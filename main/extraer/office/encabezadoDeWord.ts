import { type Encabezado, MARCA_DE_SECCION } from "../encabezados.ts";
import { type Paquete, partesRelacionadas } from "./paquete.ts";
import { leerXml, type Nodo } from "./xml.ts";

/** El de cada sección que lleva el suyo, por el orden de ella: las demás siguen con el de la de antes. */
export async function encabezadosDeWord(paquete: Paquete): Promise<ReadonlyMap<number, Encabezado>> {
  const parte = paquete.nombres.find((nombre) => ES_EL_DOCUMENTO.test(nombre));
  const encabezados = new Map([[0, { arriba: "", abajo: "" }]]);
  if (!parte) return encabezados;
  const partes = await partesRelacionadas(paquete, parte);
  for (const [i, seccion] of seccionesDe((await paquete.leer(parte)).toString()).entries()) {
    const propiedades = seccion.slice(seccion.search(/<w:sectPr[ >]/));
    const [arriba, abajo] = [
      await leerElDe(propiedades, "header", paquete, partes),
      await leerElDe(propiedades, "footer", paquete, partes),
    ];
    if (arriba || abajo) encabezados.set(i, { arriba, abajo });
  }
  return encabezados;
}

export const ES_EL_DOCUMENTO = /^word\/document\d*\.xml$/;

/** El de la primera hoja, si es distinto y dice algo; si no, el de las demás. */
async function leerElDe(
  propiedades: string,
  clase: "header" | "footer",
  paquete: Paquete,
  partes: ReadonlyMap<string, string>,
): Promise<string> {
  const referencias = [...propiedades.matchAll(new RegExp(`<w:${clase}Reference\\s[^>]*>`, "g"))].map(([una]) => una);
  const conPrimera = /<w:titlePg(?:\/| w:val="(?:1|true|on)")/.test(propiedades);
  for (const cual of conPrimera ? ["first", "default"] : ["default"]) {
    const referencia = referencias.find((una) => una.includes(`w:type="${cual}"`)) ?? "";
    const nombre = partes.get(/\sr:id="([^"]*)"/.exec(referencia)?.[1] ?? "");
    const escrito = nombre ? escritoEn(leerXml(sinAutomaticos((await paquete.leer(nombre)).toString()))) : "";
    if (escrito.trim()) return escrito;
  }
  return "";
}

/** Una sección acaba con el párrafo que dice cómo es, y la última, con el documento. */
function seccionesDe(xml: string): readonly string[] {
  const secciones: string[] = [];
  const dice = /<\/w:sectPr>(?!\s*<\/w:(?:sectPrChange|body)>)/g;
  let desde = 0;
  while (dice.exec(xml)) {
    const parrafo = xml.indexOf("</w:p>", dice.lastIndex);
    if (parrafo === -1) break;
    dice.lastIndex = parrafo + "</w:p>".length;
    secciones.push(xml.slice(desde, dice.lastIndex));
    desde = dice.lastIndex;
  }
  return [...secciones, xml.slice(desde)];
}

export const marcarSecciones = (xml: string, encabezados: ReadonlyMap<number, Encabezado>): string =>
  encabezados.size === 1
    ? xml
    : seccionesDe(xml)
        .map((seccion, i) => (i > 0 && encabezados.has(i) ? PARRAFO_DE_SECCION + seccion : seccion))
        .join("");

const PARRAFO_DE_SECCION = `<w:p><w:r><w:t>${MARCA_DE_SECCION}</w:t></w:r></w:p>`;

/** La fecha en que se abre o se imprime, y el nombre del fichero. */
const AUTOMATICO =
  /(?:<w:instrText\b[^<>]*>|w:instr=")\s*(?:\w*DATE|TIME|FILENAME)\b.*?(?:w:fldCharType="end"|<\/w:fldSimple>|<\/w:p>|$)/gs;
const sinAutomaticos = (xml: string): string =>
  xml.replace(AUTOMATICO, (campo) => campo.replace(/<w:t\b[^>]*>[^<]*<\/w:t>/g, ""));

function escritoEn(nodo: Nodo): string {
  if (nodo.nombre === "w:t") return nodo.texto;
  if (/^w:(?:tab|ptab|br|cr)$/.test(nodo.nombre)) return "\n";
  // La alternativa para programas antiguos repite lo mismo, y «Escriba aquí» es de la plantilla.
  if (nodo.nombre === "mc:Fallback" || esDePlantilla(nodo)) return "";
  const dentro = nodo.hijos.map(escritoEn).join("");
  return nodo.nombre === "w:p" ? `\n${dentro}\n` : dentro;
}

const esDePlantilla = ({ nombre, hijos }: Nodo): boolean =>
  nombre === "w:sdt" && hijos.some((hijo) => hijo.hijos.some((propiedad) => propiedad.nombre === "w:showingPlcHdr"));
