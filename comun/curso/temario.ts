import { quitarDiacriticos } from "../texto/textos.ts";
import { temarioDeUnaGuia } from "./guiaDocente.ts";
import {
  escribirRenglon,
  LARGO_MAXIMO_DEL_TITULO,
  LARGO_QUE_SE_MIRA,
  leerFilaDeTabla,
  leerRenglon,
  leerRenglones,
  limpiarTituloDeTema,
  quitarNumeroDePagina,
  type Renglon,
} from "./lineaDeTemario.ts";
import { leerSeguidos, LINEAS_MAXIMAS_DEL_TEMARIO } from "./lineasRotas.ts";
import { nivelesDelTemario } from "./nivelesDelTemario.ts";
import { listarTitulos, quitarDiapositiva } from "../texto/titulos.ts";

export { LINEAS_MAXIMAS_DEL_TEMARIO, quitarNumeroDePagina };

/** Una línea del temario ya leída: un tema (0) o un subtema del último tema (1). */
export interface LineaDeTemario {
  /** Como viene escrito: «3», «2.1», «IV» o «b». */
  readonly numero?: string;
  readonly titulo: string;
  readonly nivel: 0 | 1;
}

/**
 * Lee un temario pegado de cualquier sitio. Es la misma lectura para la vista previa de la interfaz y para lo que se
 * guarda, así que lo que se ve es lo que entra.
 */
export function temarioDesdeTexto(texto: string): LineaDeTemario[] {
  const renglones = leerSeguidos(texto).flatMap((renglon) => {
    const titulo = limpiarTituloDeTema(renglon.texto || renglon.linea);
    return /[\p{L}\p{N}]/u.test(titulo) ? [{ ...renglon, titulo }] : [];
  });
  const niveles = nivelesDelTemario(renglones);
  return renglones.slice(0, LINEAS_MAXIMAS_DEL_TEMARIO).map(({ signo, numero, titulo }, i) => {
    const nivel = niveles[i]!;
    const escrito = signo === "A" && nivel === 1 ? numero!.toLowerCase() : numero;
    return { ...(escrito && { numero: escrito }), titulo, nivel };
  });
}

export function contarNiveles(lineas: readonly LineaDeTemario[]): {
  readonly temas: number;
  readonly subtemas: number;
} {
  const temas = lineas.filter(({ nivel }) => nivel === 0).length;
  return { temas, subtemas: lineas.length - temas };
}

/** La clave con la que se reconoce un tema aunque cambien su número, sus tildes o sus mayúsculas. */
export const normalizarTituloDeTema = (titulo: string): string =>
  quitarDiacriticos(titulo)
    .toLowerCase()
    .replace(/^\s*(?:(?:tema|unidad|bloque|capitulo)\s*)?(?:\d+(?:\.\d+)*\s*[.):–-]*|[ivxlc]+\s*[.):–-]+)\s*/, "")
    .replace(/\s+/g, " ")
    .trim();

export interface TemarioPropuesto {
  /** Un tema por línea y los subtemas sangrados, para retocarlo antes de leerlo con `temarioDesdeTexto`. */
  readonly lineas: string;
  readonly de: "guia" | "titulos" | "lineas" | "nada";
}

/** Propone un temario a partir del texto de un documento: de sus títulos o de lo que en su texto parezca un índice. */
export function temarioDesdeTitulos(documento: string): TemarioPropuesto {
  const deLaGuia = temarioDeUnaGuia(documento);
  if (deLaGuia.length > 0) return { lineas: deLaGuia.join("\n"), de: "guia" };
  const texto = documento.replaceAll("**", "");
  const titulos = lineasDeLosTitulos(texto);
  const delTexto = lineasQueParecenTemario(texto);
  // Los títulos de una guía docente son «Evaluación» o «Bibliografía»; su temario va en el texto, «Tema 1», «Tema 2»…
  const esGuia = !titulos.some(esTemaConPalabra) && delTexto.filter(esTemaConPalabra).length > 1;
  // Un título a solas es el nombre del documento: los temas van debajo, a menudo en una tabla.
  const soloElNombre = titulos.length === 1 && delTexto.length > 1;
  if (titulos.length > 0 && !esGuia && !soloElNombre) return { lineas: titulos.join("\n"), de: "titulos" };
  return { lineas: delTexto.join("\n"), de: delTexto.length > 0 ? "lineas" : "nada" };
}

function lineasDeLosTitulos(texto: string): string[] {
  const titulos = listarTitulos(texto)
    .map(({ titulo, nivel }) => ({ titulo: quitarNumeroDePagina(quitarDiapositiva(titulo)), nivel }))
    .filter(({ titulo }) => titulo !== "" && !/^notas?:?$/i.test(titulo));
  const primero = titulos.reduce((menor, { nivel }) => Math.min(menor, nivel), 6);
  const lineas = new Map<string, string>();
  for (const { titulo, nivel } of titulos) {
    const clave = `${nivel} ${titulo.toLowerCase()}`;
    if (nivel > primero + 1 || lineas.has(clave)) continue;
    lineas.set(clave, nivel === primero ? titulo : `  ${titulo}`);
    if (lineas.size === LINEAS_MAXIMAS_DEL_TEMARIO) break;
  }
  return [...lineas.values()];
}

function lineasQueParecenTemario(texto: string): string[] {
  const lineas = new Map<string, string>();
  const escritas = texto
    .split(/\r?\n/)
    .filter((linea) => linea !== "" && linea.length <= LARGO_QUE_SE_MIRA)
    .map((linea) => quitarNumeroDePagina(leerFilaDeTabla(linea).replace(/^\s*[-*] /, "")));
  for (const { linea, signo } of leerRenglones(escritas)) {
    // Un tema oficial puede ser larguísimo; una línea larga que sólo empieza por un número es un párrafo.
    const esDelIndice = linea.length <= LARGO_MAXIMO_DEL_TITULO && (signo === "I" || EMPIEZA_POR_NUMERO.test(linea));
    if (linea.length < 3 || !(esDelIndice || esTemaConPalabra(linea))) continue;
    const clave = linea.toLowerCase();
    if (!lineas.has(clave)) lineas.set(clave, linea);
    if (lineas.size === LINEAS_MAXIMAS_DEL_TEMARIO) break;
  }
  const halladas = [...lineas.values()];
  return separarLosTemas(halladas.join("\n"))?.split("\n") ?? halladas;
}

/** Con menos no se sabe si el texto es un programa entero. */
const TEMAS_DE_UN_PROGRAMA = 3;

/**
 * Lo que va del primer tema al último, si alrededor hay más: quien pega un programa entero trae también cómo se califica y
 * cuándo se recupera. Nada si todo es temario, o si sus temas no dicen que lo son.
 */
export function separarLosTemas(texto: string): string | null {
  const renglones = leerSeguidos(texto);
  const clases = renglones.map(claseDeLinea);
  const primerTema = clases.indexOf("Tema");
  const ultimoTema = clases.lastIndexOf("Tema");
  if (clases.filter((clase) => clase === "Tema").length < TEMAS_DE_UN_PROGRAMA) return null;
  // Lo que también hay entre tema y tema es de ellos: así cuelgan sus apartados.
  const deLosTemas = new Set(clases.slice(primerTema, ultimoTema));
  const esDeFuera = (clase: string) => (clase === "suelta" || clase === "1") && !deLosTemas.has(clase);
  const desde = clases.findLastIndex((clase, i) => i < primerTema && esDeFuera(clase)) + 1;
  const hasta = clases.findIndex((clase, i) => i > ultimoTema && esDeFuera(clase));
  const suyos = renglones.slice(desde, hasta === -1 ? undefined : hasta);
  return suyos.length < renglones.length ? suyos.map(escribirRenglon).join("\n") : null;
}

function claseDeLinea({ signo, sangria, texto }: Renglon): string {
  if (signo !== null) return signo;
  if (sangria >= 2) return "sangrada";
  return /^\p{Ll}/u.test(texto) ? "a media frase" : "suelta";
}

const EMPIEZA_POR_NUMERO = /^\d+(?:\.\d+)*[.)]?\s+\p{L}/u;
const esTemaConPalabra = (linea: string) => /^(?:Tema|Bloque)$/.test(leerRenglon(linea).signo ?? "");
