import { escribirSubrayado, HUECO, quitarDestacado } from "../destacado.ts";
import type { Elemento } from "./codigoDeWord.ts";

/** El campo de un formulario sin rellenar lleva cinco espacios anchos. */
export const CAMPO_VACIO = /\u2002{5}/g;
const CON_GUIA = /<w:pPr>((?:(?!<\/w:pPr>).)*? w:leader="(?!none).*?)<\/w:pPr>(.*?)(?=<\/w:p>)/gs;
const GUIAS = /<w:tab [^>]*?w:val="(?!clear)[^>]*>/g;

/** Un control sin rellenar pide lo suyo, «Elija un elemento», donde va la respuesta. Lo que pide quien hizo la ficha es otra cosa. */
const SIN_RELLENAR =
  /<w:sdtPr>((?:(?!<\/w:sdtPr>).)*<w:showingPlcHdr\/>(?:(?!<\/w:sdtPr>).)*)<\/w:sdtPr>(.*?)<\/w:sdtContent>/gs;
const PIDE_ALGO = /^(?:(?:haga|haz|feu) clic|pulse|elija un|seleccione un|trieu un|click (?:or tap|here)|choose an) /i;

/** La lista antigua no lleva escrito lo elegido, sino su número. */
const LISTA_ANTIGUA = /<w:ddList>(.*?)<\/w:ddList>.*?<\/w:fldChar>/gs;

const valoresDe = (xml: string, elemento: RegExp): string[] =>
  Array.from(xml.matchAll(elemento), ([, valor]) => valor!);

function vaciarControl(control: string, propiedades: string, contenido: string): string {
  const pide = contenido.replace(/<[^>]*>/g, "").trim();
  if (!PIDE_ALGO.test(pide)) return control;
  const opciones = valoresDe(propiedades, /<w:listItem\b[^>]* w:displayText="([^"]+)"/g).filter((una) => una !== pide);
  const hueco = opciones.length > 0 ? `${HUECO} (${opciones.join(" / ")})` : HUECO;
  let puesto = "";
  return control.replace(/(<w:t\b[^>]*>)[^<]*(?=<\/w:t>)/g, (_, abre: string) => {
    const escrito = abre + (puesto ? "" : hueco);
    puesto = hueco;
    return escrito;
  });
}

function escribirElegida(lista: string, datos: string): string {
  const [elegida = "0"] = valoresDe(datos, /<w:(?:result|default) w:val="(\d+)"/g);
  const opciones = valoresDe(datos, /<w:listEntry w:val="([^"]*)"/g);
  return `${lista}<w:t>${opciones[Number(elegida)] ?? ""}</w:t>`;
}

/**
 * «Nombre: ……»: la raya de un tabulador es el sitio de la respuesta, si no lleva a otra cosa: un precio, la página de un
 * índice, la traducción de una palabra.
 */
export const marcarHuecos = (xml: string): string =>
  (xml.includes('w:leader="') ? xml.replace(CON_GUIA, rellenarTabuladores) : xml)
    .replace(CAMPO_VACIO, HUECO)
    .replace(SIN_RELLENAR, vaciarControl)
    .replace(LISTA_ANTIGUA, escribirElegida);

const llevaAOtraCosa = (escrito: string, esRaya: boolean): boolean =>
  esRaya ? /^\d/.test(escrito) : escrito !== "" && !escrito.endsWith(":");

/** Lo mismo, en un RTF. El tabulador que va detrás de la marca de una lista es suyo. */
export function rellenarGuias(parrafo: string, esRaya: boolean): string {
  const [marca] = /^(?:\t*[^\t]{0,4}[^\p{L}\t]\t(?=[^\t]))?/u.exec(parrafo)!;
  const [primero, ...trozos] = parrafo.slice(marca.length).split("\t");
  return (
    marca +
    trozos.reduce((antes, trozo) => {
      const escrito = quitarDestacado(trozo).trim();
      return antes + (llevaAOtraCosa(escrito, esRaya) ? "\t" : ` ${HUECO} `) + trozo;
    }, primero!)
  );
}

function rellenarTabuladores(parrafo: string, propiedades: string, contenido: string): string {
  const guias = propiedades.match(GUIAS) ?? [];
  const [primero = "", ...trozos] = contenido.split("<w:tab/>");
  const escritos = trozos.map((trozo) => trozo.replace(/<[^>]*>/g, "").trim());
  const escrito = trozos.reduce((antes, trozo, i) => {
    const [, guia = "none"] = / w:leader="(\w+)"/.exec(guias[Math.min(i, guias.length - 1)] ?? "") ?? [];
    return (
      antes +
      (guia === "none" || llevaAOtraCosa(escritos[i]!, guia === "underscore") ? "<w:tab/>" : `<w:t> ${HUECO} </w:t>`) +
      trozo
    );
  }, primero);
  return parrafo.slice(0, parrafo.length - contenido.length) + escrito;
}

/** Y también lo es la raya de debajo de unos espacios. La de un signo que va solo es suya: «±». */
export function escribirLoSubrayado(elemento: Elemento, sigue = false): Elemento {
  const { type, isUnderline, children = [] } = elemento;
  const soloTieneEspacios = children.every(({ type: suyo }) => suyo === "text" || suyo === "tab");
  if (type === "run" && isUnderline && soloTieneEspacios) {
    const escrito = children.map(({ value = "     " }) => value).join("");
    const leido = escribirSubrayado(escrito);
    if (leido !== escrito && (leido === HUECO || !sigue)) elemento.children = [{ type: "text", value: leido }];
  } else {
    for (const [i, hijo] of children.entries()) {
      const vecinos = [children[i - 1], children[i + 1]];
      escribirLoSubrayado(
        hijo,
        vecinos.some((vecino) => vecino?.isUnderline && vecino.children?.some(({ value = "" }) => value.trim())),
      );
    }
  }
  return elemento;
}
