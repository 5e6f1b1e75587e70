import {
  HORAS,
  LARGO_QUE_SE_MIRA,
  leerFilaDeTabla,
  leerRenglon,
  leerRenglones,
  quitarNumeroDePagina,
  type Renglon,
} from "./lineaDeTemario.ts";
import { separarTemasSeguidos } from "./temasSeguidos.ts";

// Al copiar un temario de un PDF o de una tabla, los títulos largos llegan partidos en varias líneas, con los números de
// página por medio. Aquí se vuelven a juntar, pero sólo cuando el corte se ve: una lista escrita a mano no se toca.

export const LINEAS_MAXIMAS_DEL_TEMARIO = 400;

/** Un temario no ocupa más; quien pegue un libro entero no tiene que esperar a que se lea. */
const TEXTO_MAXIMO = LINEAS_MAXIMAS_DEL_TEMARIO * LARGO_QUE_SE_MIRA;

export const leerSeguidos = (texto: string): Renglon[] =>
  juntarRenglones(leerRenglones(limpiarLineas(texto.slice(0, TEXTO_MAXIMO))));

const VINETA_SUELTA = /^[-–—−•*·▪●○◦■‣\uF0B7]$/;
const NUMERO_SUELTO = /^(\d{1,3}(?:\.\d{1,2})*)[.):–-]*$/;
const PIES = [
  new RegExp(
    String.raw`^(?:\d{1,3}|[-–]\s*\d{1,3}\s*[-–]|p[áa]g(?:ina|\.)?\s*\d{1,4}(?:\s*(?:de|\/)\s*\d{1,4})?|${HORAS})$`,
    "i",
  ),
  // Lo que pone un boletín oficial en cada página: un programa de oposición se copia de allí con todo ello por medio.
  /^(?:https?:\S+ +)?(?:BOLET[ÍI]N|DIARI[OI]) OFICIAL\b[^\p{Ll}]*$/u,
  /^(?=.*\bn[úu]m(?:ero|\.)? ?\d)(?=.*\bde \d{4}\b).*\bp[áa]g(?:ina|\.)? ?\d/i,
  /^(?:cve: ?\S+|verificable en https?:\S+)$/i,
];

/** Lo que encabeza el programa en un boletín, que no es ningún tema. */
const CABECERA_DEL_ANEXO =
  /^\s*anexo(?: (?:[IVX]+|\d+))?[.:]?(?:[^\S\n]*\n)+(?![^\S\n]*(?:anexo\b|\n))(?:[^\S\n]*(?:programas?|temario)[.:]?[^\S\n]*\n)?/i;

const NUMERO_DE_PAGINA = /^(?:\d{1,3}|p[áa]g(?:ina|\.)?\s*\d{1,4}.*)$/i;

/** El nombre del centro o del programa, que sale otra vez en cada página, pegado a su número. */
function loQueSaleEnCadaPagina(lineas: readonly string[]): ReadonlySet<string> {
  const escritas = lineas.map((linea) => linea.trim()).filter((linea) => linea !== "");
  const veces = Map.groupBy(escritas, (linea) => linea);
  const juntoAlNumero = escritas.filter((_, i) =>
    [escritas[i - 1], escritas[i + 1]].some((vecina) => vecina !== undefined && NUMERO_DE_PAGINA.test(vecina)),
  );
  return new Set(
    juntoAlNumero.filter(
      (linea) => veces.get(linea)!.length > 1 && /\p{L}\s+\p{L}/u.test(linea) && leerRenglon(linea).signo === null,
    ),
  );
}

/** Lo que encabeza un índice copiado entero, y no es ningún tema. */
const CABECERA_DEL_INDICE = /^(?:[íi]ndice(?: general| de contenidos?)?|tabla de contenidos?|sumario)[.:]?$/i;

/** Deja una línea por marca, sin los números de página ni las letras raras que añade un PDF. */
function limpiarLineas(texto: string): string[] {
  const crudas = texto
    .normalize("NFC")
    .replace(/[\uFB00-\uFB06]/g, (ligadura) => ligadura.normalize("NFKC"))
    .replace(/\u00AD(?:\r?\n)?/g, "")
    .replace(/^([ \t]*)#{1,6}[ \t]|\*\*/gm, "$1")
    .replace(CABECERA_DEL_ANEXO, "")
    .split(/\r?\n/)
    .map(leerFilaDeTabla)
    .flatMap(separarTemasSeguidos);
  const hayColumna = hayColumnaDeNumeros(crudas);
  const deCadaPagina = hayColumna ? new Set<string>() : loQueSaleEnCadaPagina(crudas);
  const lineas: string[] = [];
  let marca = "";
  let trasElPie = false;
  for (const linea of crudas) {
    const escrito = linea.trim();
    if (CABECERA_DEL_INDICE.test(escrito)) continue;
    if (VINETA_SUELTA.test(escrito) || (hayColumna && NUMERO_SUELTO.test(escrito))) marca = linea.trimEnd();
    else if (deCadaPagina.has(escrito) || PIES.some((pie) => pie.test(escrito))) {
      // Con los huecos de alrededor: lo que partió el salto de página tiene que quedar seguido.
      while (lineas.at(-1)?.trim() === "") lineas.pop();
      trasElPie = true;
    } else if (escrito !== "") {
      lineas.push(marca === "" ? linea : `${marca} ${escrito}`);
      [marca, trasElPie] = ["", false];
    } else if (!trasElPie) lineas.push("");
  }
  return lineas;
}

/** Los números solos son de página, salvo que sean la columna de un índice: 1, 2, 3…, cada uno con su título debajo. */
function hayColumnaDeNumeros(lineas: readonly string[]): boolean {
  const conTexto = lineas.map((linea) => linea.trim()).filter((linea) => linea !== "");
  const sueltos = conTexto.flatMap((linea, i) => (NUMERO_SUELTO.test(linea) ? [i] : []));
  const enteros = sueltos.filter((i) => /^\d+\D*$/.test(conTexto[i]!));
  return (
    enteros.every((i, n) => Number.parseInt(conTexto[i]!, 10) === n + 1) &&
    sueltos.every((i) => /\p{L}/u.test(conTexto[i + 1] ?? "") && leerRenglon(conTexto[i + 1]!).signo === null)
  );
}

/** Ningún título acaba en una de estas palabras, ni en un paréntesis o un intervalo abiertos. */
const SIN_ACABAR =
  /(?:^|\s)(?:a|al|con|de|del|desde|e|el|en|entre|hacia|hasta|la|las|lo|los|o|para|por|que|según|sin|sobre|su|sus|u|un|una|y)$|[(«“]$|\d[-–]$/;
/** En mayúsculas sólo donde todo va en mayúsculas: «Cromosomas X e Y» está acabado. */
const SIN_ACABAR_EN_MAYUSCULAS =
  /(?:^|\s)(?:AL|CON|DE|DEL|DESDE|EL|EN|ENTRE|LA|LAS|LOS|PARA|POR|QUE|SIN|SOBRE|SUS?|UNA?|Y)$/;
/** Ningún título empieza, en minúscula, por una de éstas. */
const SIGUE_LA_FRASE = /^(?:al|con|de|del|e|en|entre|para|por|que|sobre|u|y)\s/;
const A_MEDIA_FRASE = /^(?:\p{Ll}|\d+\/\d)/u;
const NUMERO_SIN_SIGNO = /^\d+[\s)]/;

/** Una línea más corta que esto la ha acabado quien la escribió, no el borde de la página. */
const LARGO_DE_UNA_LINEA_CORTADA = 40;
const ANCHO_MINIMO = 30;

function juntarRenglones(renglones: readonly Renglon[]): Renglon[] {
  const todoEnMinuscula = empiezaEnMinuscula(renglones);
  const ancho = todoEnMinuscula ? Infinity : anchoDelTexto(renglones);
  const juntos: Renglon[] = [];
  renglones.forEach((renglon, i) => {
    const anterior = juntos.at(-1);
    if (anterior && sigueLaAnterior(anterior, renglon, renglones[i + 1], ancho, todoEnMinuscula)) {
      juntos[juntos.length - 1] = { ...anterior, linea: renglon.linea, texto: juntarTextos(anterior.texto, renglon) };
    } else juntos.push(renglon);
  });
  return juntarCabeceras(juntos.filter(({ linea }) => linea.trim() !== ""));
}

/** Quien no pone mayúsculas al principio de sus temas: en su lista, una línea en minúscula es otro tema. */
function empiezaEnMinuscula(renglones: readonly Renglon[]): boolean {
  const principios = renglones.filter(
    ({ texto, signo }, i) => texto !== "" && (signo !== null || (renglones[i - 1]?.texto ?? "") === ""),
  );
  return principios.filter(({ texto }) => /^\p{Ll}/u.test(texto)).length > principios.length / 2;
}

const estaSinAcabar = (escrito: string, texto: string) =>
  SIN_ACABAR.test(escrito) || (enMayusculas(texto) && SIN_ACABAR_EN_MAYUSCULAS.test(escrito));

function sigueLaAnterior(
  anterior: Renglon,
  renglon: Renglon,
  siguiente: Renglon | undefined,
  ancho: number,
  todoEnMinuscula: boolean,
): boolean {
  const texto = renglon.linea.trim();
  const final = anterior.linea.trim();
  // Detrás de su número de página no sigue nada.
  if (texto === "" || anterior.texto === "" || quitarNumeroDePagina(final) !== final) return false;
  // «Ley 31/1995, de / 8 de noviembre»: ese 8 no es un tema.
  if (estaSinAcabar(final, anterior.texto)) return renglon.signo === null || NUMERO_SIN_SIGNO.test(texto);
  if (renglon.signo !== null) return false;
  if (vaPartida(final, texto)) return true;
  const conNumero = anterior.signo !== null && /^\P{L}*\p{Lu}/u.test(anterior.texto);
  if (!conNumero && final.length < LARGO_DE_UNA_LINEA_CORTADA) return false;
  if (/\p{L}-$/u.test(final) || final.endsWith(",")) return true;
  if (conNumero && !todoEnMinuscula && SIGUE_LA_FRASE.test(texto) && !/[.:]$/.test(final)) return true;
  if (sigueUnaLista(texto, siguiente, final.length)) return false;
  const estabaLlena = noCabia(renglon, final, ancho * 0.9);
  if (A_MEDIA_FRASE.test(renglon.linea) && !todoEnMinuscula) {
    return estabaLlena || (final.length >= LARGO_DE_UNA_LINEA_CORTADA && !/[.:]$/.test(final));
  }
  return conNumero && estabaLlena && !esCabecera(texto, anterior.texto);
}

/** «La mate- / ria» o «LA MATE- / RIA»: el guion es del corte. El de «Born- / Haber» es suyo. */
const vaPartida = (encima: string, debajo: string) =>
  (/\p{L}-$/u.test(encima) && /^\p{Ll}/u.test(debajo)) || (/\p{Lu}{2}-$/u.test(encima) && /^\p{Lu}{2}/u.test(debajo));

/** «Oxidación- / reducción»: ninguna palabra lleva dos tildes. */
const sonDosPalabras = (encima: string, debajo: string) =>
  /[áéíóú]\p{L}*-$/iu.test(encima) && /^\p{L}*[áéíóú]/iu.test(debajo);

/** Si lo de debajo también cabía aquí, esto no es un título partido: es una lista. */
const sigueUnaLista = (texto: string, siguiente: Renglon | undefined, ancho: number) =>
  siguiente?.signo === null && siguiente.texto !== "" && !/[.,;:]$/.test(texto) && !noCabia(siguiente, texto, ancho);

/** «MATERIAS ESPECÍFICAS», que no es de ningún tema. Donde todo va en mayúsculas, se nota en que no lleva ni un signo. */
const esCabecera = (texto: string, titulo: string) =>
  enMayusculas(texto) && !(enMayusculas(titulo) && (!titulo.endsWith(".") || /[.,;:]/.test(texto)));

const enMayusculas = (texto: string) => !/\p{Ll}/u.test(texto);

/** La primera palabra no cabía en la línea de encima: por eso está debajo. */
const noCabia = ({ linea }: Renglon, encima: string, ancho: number) =>
  encima.length + 1 + linea.trim().split(/\s/, 1)[0]!.length > ancho;

/** El de la página que ha cortado el texto, si se nota que lo ha cortado: hay frases que siguen debajo de líneas llenas. */
function anchoDelTexto(renglones: readonly Renglon[]): number {
  const ancho = renglones.reduce((mayor, { linea }) => Math.max(mayor, linea.trimEnd().length), 0);
  const cortadas = renglones.filter(({ linea, texto }, i) => {
    const debajo = renglones[i + 1];
    const llena = linea.trimEnd().length > ancho * 0.8;
    const aMedias = estaSinAcabar(linea.trimEnd(), texto) || (enMayusculas(texto) && !texto.endsWith("."));
    return llena && debajo?.signo === null && debajo.texto !== "" && (aMedias || A_MEDIA_FRASE.test(debajo.linea));
  });
  return ancho >= ANCHO_MINIMO && cortadas.length >= 2 ? ancho : Infinity;
}

function juntarTextos(anterior: string, { linea }: Renglon): string {
  // De un título no se guarda tanto, y seguir creciendo haría lento un texto sin un solo punto y aparte.
  if (anterior.length > LARGO_QUE_SE_MIRA) return anterior;
  const texto = linea.trim();
  if (vaPartida(anterior, texto) && !sonDosPalabras(anterior, texto)) return anterior.slice(0, -1) + texto;
  return /[-–(«“]$/.test(anterior) ? anterior + texto : `${anterior} ${texto}`;
}

/** «Tema 1» en una línea y «La célula» en la siguiente son un solo tema, si todos vienen así. */
function juntarCabeceras(renglones: readonly Renglon[]): Renglon[] {
  const esTitulo = (renglon: Renglon | undefined) => renglon?.signo === null;
  const sueltas = renglones.flatMap(({ texto }, i) => (texto === "" ? [i] : []));
  if (!sueltas.every((i) => esTitulo(renglones[i + 1]) && !esTitulo(renglones[i + 2]))) return [...renglones];
  return renglones.flatMap((renglon, i) => {
    if (renglones[i - 1]?.texto === "") return [];
    return renglon.texto === "" ? [{ ...renglon, texto: renglones[i + 1]!.texto }] : [renglon];
  });
}
