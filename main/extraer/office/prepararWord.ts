import { ANCHO_FIJO } from "../codigo.ts";
import { coloresDeQueHabla } from "../coloresDelTexto.ts";
import { FORMULA_DIBUJADA } from "../formulasPerdidas.ts";
import { signoDeCampo } from "../simbolos.ts";
import { canalesDe, tinteDe, VIVO } from "../tinte.ts";
import { escribirCampos } from "./camposDeFormula.ts";
import { leerCuadros } from "./cuadrosDeWord.ts";
import { esquemaSeguido, type PuntoDeEsquema } from "./esquema.ts";
import { escribirFormulas } from "./formulas.ts";
import type { Grafico } from "./graficos.ts";
import type { NumeracionDeWord } from "./numeracionDeWord.ts";
import { escaparXml, textoSeguidoDe } from "./xml.ts";

/**
 * Lo que Word apunta en cada palabra y el conversor no usa. Es la mayor parte de un documento largo, y leerla no cabría
 * en la memoria que tiene. De las letras sólo importan las de ancho fijo, que son las del código.
 */
const ADORNOS = new RegExp(
  `<w:(?:rFonts(?![^>]* w:ascii="[^"]*(?:${ANCHO_FIJO.source}))|szCs|sz|lang|color|kern|spacing|proofErr|lastRenderedPageBreak)\\b[^>]*/>`,
  "g",
);

export const ROTULADO = "rotulador";
const REPASADO = `<w:highlight w:val="${ROTULADO}"/>`;
/** Una palabra metida en un recuadro, como la respuesta que alguien rodea, importa igual. */
const ROTULADOR = /<w:(?:highlight|bdr)\b[^>]* w:val="(?!none|nil)[^"]*"[^>]*\/>/g;
/** El de Google Docs es un fondo, como el gris de las palabras de un programa, pero de un color vivo. */
const FONDO = /<w:shd\b[^>]* w:fill="([\da-f]{6})"[^>]*\/>(?=(?:<w:[^>]*\/>)*<\/w:rPr>)/gi;
/** Lo escrito en un color se distingue del resto, y lo repasado con el rotulador, además, importa. */
const EN_COLOR = new RegExp(
  `<w:color\\b[^>]* w:val="(?!auto|([\\da-f]{2})\\1\\1)[^"]*"[^>]*/>(?!(?:<w:[^>]*/>)*${REPASADO})`,
  "gi",
);
/** Cómo era el párrafo, o la tabla, antes de un cambio con el control de cambios puesto. */
const ANTES_DEL_CAMBIO = /<w:((?:p|r|tr|tc)PrChange|tblGridChange)\b.*?<\/w:\1>/gs;

/** Lo que Word no enseña ni imprime, como el «Principio del formulario» de lo que se copia de una página web. */
const OCULTO = /<w:vanish\/>(?<=<w:r(?: [^>]*)?><w:rPr>(?:<(?!\/?w:rPr>)[^>]*>)*).*?<\/w:r>/gs;

/** La letra grande con la que empieza un capítulo va en un párrafo suyo, y es de la primera palabra del siguiente. */
const LETRA_CAPITAL =
  /(<w:framePr [^>]*w:dropCap="(?:drop|margin)"(?:(?!<\/w:p>).)*)<\/w:p>\s*<w:p\b[^>]*>(?:<w:pPr>.*?<\/w:pPr>)?/gs;

/** Así escribe LibreOffice lo elevado y los subíndices: más arriba o más abajo, y más pequeño. */
const MOVIDO_Y_PEQUENO = /<w:position w:val="(-?)[1-9]\d*"\/>(?=<w:sz )/g;

/** Los campos sencillos («Figura 1») llevan su texto dentro, y el conversor se los salta enteros. */
const CAMPOS_SENCILLOS = /<\/?w:fldSimple\b[^>]*>/g;

/** La fila que empieza más a la derecha que las demás: en su sitio va una celda vacía. */
const HUECO_DELANTE = /<w:gridBefore\b[^>]* w:val="([1-9]\d*)".*?<\/w:trPr>/gs;

/** Hay programas que lo escriben en las celdas que siguen a la de encima, y ninguna ocupa menos de una columna. */
const SIN_COLUMNAS = /<w:gridSpan\b[^>]* w:val="0"[^>]*\/>/g;

/** Una fila con los bordes corridos empieza por una tira en blanco donde no cabe ni una letra: no es otra columna. */
const TIRA_DELANTE =
  /(<w:tr\b(?:(?!<w:tc>|<\/w:tr>).)*<w:tc>\s*<w:tcPr>\s*<w:tcW\b(?=[^>]* w:type="dxa")[^>]* w:w="(?:[1-9]\d?|1\d\d|2[0-4]\d)"(?:(?!<\/w:tcPr>).)*<\/w:tcPr>)(?:(?!<\/w:tc>|<w:(?:t|tc|numPr|bookmarkStart|drawing|pict|object|sym)\b|<m:).)*(?=<\/w:tc>)/gs;

/** Lo que el conversor se salta con su texto dentro, como un óvalo escrito, vale por otra cosa parecida que sí mira. */
const PARECIDAS = /(<\/?)(?:(v):(?:oval|line|polyline|arc|curve)|(w):(?:dir|bdo|ruby|rubyBase))\b/g;

/** Cómo se leen unas letras chinas o japonesas, en pequeño encima de ellas: «東京(とうきょう)». */
const LECTURA = /<w:rt>(.*?)<\/w:rt>(.*?)(?=<\/w:ruby>)/gs;

/** En medio de una frase, el salto a otra página o a otra columna también separa dos palabras. */
const BAJAN_DE_RENGLON = /<w:cr\/>|<w:br\b[^>]* w:type="(?:page|column)"[^>]*\/>/g;

/** El texto de un rótulo de WordArt de los de antes es una opción de su dibujo. */
const LETRERO = /<v:textpath\b[^>]* string="([^"]+)"[^>]*>/g;

/** Un campo con un signo y el resultado vacío. */
const SIGNO_DE_CAMPO =
  /<w:instrText\b[^>]*>\s*SYMBOL\s+(\d+)([^<]*)<\/w:instrText>(?=(?:(?!<w:t\b|w:fldCharType="end").)*w:fldCharType="end")/gs;

const ESQUEMA = /<dgm:relIds\s[^>]*r:dm="([^"]*)"[^>]*>.*?<\/w:drawing>/gs;

const GRAFICO = /<c:chart\s[^>]*r:id="([^"]*)"[^>]*>.*?<\/w:drawing>/gs;

/** Las del editor de ecuaciones de antes y las de MathType: un dibujo, sin nada escrito dentro. */
const FORMULA_INCRUSTADA = /<w:object\b(?:(?!<\/w:object>).)*?ProgID="(?:Equation|MathType|")[^"]*".*?<\/w:object>/gs;

/** Una fórmula a la que le falta el nombre de su programa no se distingue de un logotipo por otra cosa que su tamaño. */
const esUnaFigura = (objeto: string): boolean =>
  objeto.includes('ProgID=""') && Number(/[";]height:([\d.]+)pt/.exec(objeto)?.[1]) > 72;

const DIBUJO = /<w:drawing>\s*<wp:inline\b.*?<\/w:drawing>/gs;
/** Dos centímetros y medio, en las medidas de Office. Las figuras son más altas. */
const ALTO_DE_FORMULA = 914_400;

/** La que alguien ha pegado como imagen es un dibujo de trazos en medio de un párrafo. */
export function marcarFormulasPegadas(xml: string, imagenes: ReadonlyMap<string, string>): string {
  return xml.replace(DIBUJO, (dibujo, desde: number) => {
    const [, imagen = ""] = /\sr:embed="([^"]*)"/.exec(dibujo) ?? [];
    const [, alto] = /<wp:extent\s[^>]*?cy="(\d+)"/.exec(dibujo) ?? [];
    if (!/\.[ew]mf$/i.test(imagenes.get(imagen) ?? "") || Number(alto) > ALTO_DE_FORMULA) return dibujo;
    const principio = Math.max(...["<w:p>", "<w:p "].map((parrafo) => xml.lastIndexOf(parrafo, desde)));
    return /<w:t[ >]/.test(xml.slice(principio, xml.indexOf("</w:p>", desde)))
      ? `<w:t>${FORMULA_DIBUJADA}</w:t>`
      : dibujo;
  });
}

/** El nombre de un marcador de Word no lleva espacios, así que éste no puede ser del documento. */
export const MARCA_DE_LISTA = "lista ";

/** Detrás van qué lista es y lo que entra: una con más sangría que la de delante cuelga de su último punto. */
export const MARCA_DE_SANGRIA = "sangria ";

const DATOS = ["pStyle", "numId", "ilvl"].map((nombre) => new RegExp(`<w:${nombre} [^>]*?w:val="([^"]*)"`));
const PARRAFOS = /<w:pPr>(.*?)<\/w:pPr>/gs;

/**
 * El texto de una parte del documento, con lo que el conversor pasa por alto escrito de forma que lo vea: las fórmulas, los
 * esquemas y el número de cada párrafo de una lista.
 */
export function prepararWord(
  xml: string,
  numeracion: NumeracionDeWord,
  esquemas: ReadonlyMap<string, readonly PuntoDeEsquema[]>,
  graficos: ReadonlyMap<string, Grafico>,
): string {
  const conDibujos = xml
    .replace(ESQUEMA, (escrito, nombre: string) => {
      return `${escrito}<w:t>${escaparXml(esquemaSeguido(esquemas.get(nombre) ?? []))}</w:t>`;
    })
    .replace(
      GRAFICO,
      (escrito, nombre: string) => `${escrito}<w:br/><w:t>${escaparXml(enUnRenglon(graficos.get(nombre)))}</w:t>`,
    );
  const diceAlgo = coloresDeQueHabla(textoSeguidoDe(xml));
  const limpio = leerCuadros(conDibujos)
    .replace(ROTULADOR, REPASADO)
    .replace(FONDO, (fondo, color: string) => (tinteDe(canalesDe(color)) > VIVO ? REPASADO : fondo))
    .replace(EN_COLOR, (escrito) =>
      diceAlgo(canalesDe(/ w:val="([^"]*)"/.exec(escrito)![1]!)) ? REPASADO : '<w:highlight w:val="letra"/>',
    )
    .replace(LETRA_CAPITAL, "$1")
    .replace(LETRERO, "<v:textbox><w:txbxContent><w:p><w:r><w:t>$1</w:t></w:r></w:p></w:txbxContent></v:textbox>")
    .replaceAll("<w:dstrike/>", "<w:strike/>")
    .replace(MOVIDO_Y_PEQUENO, (_, menos: string) => `<w:vertAlign w:val="${menos ? "subscript" : "superscript"}"/>`)
    .replace(ADORNOS, "")
    .replace(OCULTO, (trozo) => trozo.replace(/<w:t\b[^>]*>[^<]*<\/w:t>/g, ""))
    .replace(ANTES_DEL_CAMBIO, "")
    .replace(CAMPOS_SENCILLOS, "")
    .replace(LECTURA, "$2<w:t>(</w:t>$1<w:t>)</w:t>")
    .replace(PARECIDAS, (_, abre: string, dibujo?: string) => abre + (dibujo ? "v:rect" : "w:smartTag"))
    .replace(BAJAN_DE_RENGLON, "<w:br/>")
    .replace(/<w:ptab\b[^>]*\/>/g, "<w:tab/>")
    .replace(SIN_COLUMNAS, "")
    .replace(TIRA_DELANTE, "$1")
    .replace(HUECO_DELANTE, '$&<w:tc><w:tcPr><w:gridSpan w:val="$1"/></w:tcPr></w:tc>')
    .replace(
      SIGNO_DE_CAMPO,
      (_, numero: string, opciones: string) => `<w:t>${escaparXml(signoDeCampo(numero, opciones))}</w:t>`,
    )
    .replace(FORMULA_INCRUSTADA, (objeto) => (esUnaFigura(objeto) ? "" : `<w:t>${FORMULA_DIBUJADA}</w:t>`));
  const conNumeros = limpio.replace(PARRAFOS, (escrito, propiedades: string) => {
    // Un párrafo borrado no cuenta.
    if (/<w:(?:del|moveFrom) /.test(propiedades)) return escrito;
    const [estilo, lista, nivel] = DATOS.map((dato) => dato.exec(propiedades)?.[1]);
    const etiqueta = numeracion.siguiente(estilo, lista, nivel);
    if (etiqueta === null) return escrito;
    const marcada = `${escrito}<w:bookmarkStart w:name="${MARCA_DE_LISTA}${escaparXml(etiqueta)}"/>`;
    if (!lista || (nivel && nivel !== "0")) return marcada;
    const sangria = /<w:ind [^>]*?w:(?:left|start)="(\d+)"/.exec(propiedades)?.[1] ?? numeracion.sangriaDe(lista);
    return `${marcada}<w:bookmarkStart w:name="${MARCA_DE_SANGRIA}${escaparXml(lista)} ${sangria}"/>`;
  });
  return escribirFormulas(escribirCampos(conNumeros));
}

/** «Enero: ventas 3, gastos 2; febrero: …»: el conversor no admite una tabla dentro de un párrafo. */
function enUnRenglon(grafico: Grafico | undefined): string {
  const [cabecera = [], ...filas] = grafico?.filas ?? [];
  const datos = filas
    .map(([punto, ...valores]) => {
      const conNombre = valores.map((valor, i) =>
        [valores.length > 1 && cabecera[i + 1], valor].filter(Boolean).join(" "),
      );
      return `${punto}: ${conNombre.join(", ")}`;
    })
    .join("; ");
  return [grafico?.titulo, datos].filter(Boolean).join(". ");
}
