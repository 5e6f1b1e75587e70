import { esCabeceraSuelta, LARGO_QUE_SE_MIRA, leerMarca, tieneMarca } from "./lineaDeTemario.ts";
import type { Serie } from "./serieDelTemario.ts";

// Al copiar un temario de un PDF, los títulos largos llegan partidos en varias líneas, con los números de página por
// medio. Aquí se vuelven a juntar, pero sólo cuando el corte se ve: una lista escrita a mano no se toca.

const NUMERO_SUELTO = /^\d{1,3}$/;
const NUMERO_DE_PAGINA = /^(?:[-–]\s*\d{1,3}\s*[-–]|p[áa]g(?:ina|\.)?\s*\d{1,4}(?:\s*(?:de|\/)\s*\d{1,4})?)$/i;

/** Ningún título acaba en una de estas palabras. */
const SIN_ACABAR =
  /(?:^|\s)(?:a|al|con|de|del|desde|e|el|en|entre|hacia|hasta|la|las|lo|los|o|para|por|que|según|sin|sobre|su|sus|u|un|una|y)$/;
const A_MEDIA_FRASE = /^(?:\p{Ll}|\d+\/\d)/u;
const NUMERO_SIN_SIGNO = /^\d+\s/;

/** Una línea más corta que esto la ha acabado quien la escribió, no el borde de la página. */
const LARGO_DE_UNA_LINEA_CORTADA = 40;
const ANCHO_DE_PAGINA = 60;

export function recomponerLineas(lineas: readonly string[], serie: Serie | null): string[] {
  return juntarCabeceras(juntarCortadas(quitarNumerosSueltos(lineas), serie));
}

/** Los números solos son de página, salvo que sean la columna de un índice: 1, 2, 3…, cada uno con su título debajo. */
function quitarNumerosSueltos(lineas: readonly string[]): string[] {
  const sueltos = lineas.flatMap((linea, i) => (NUMERO_SUELTO.test(linea.trim()) ? [i] : []));
  const sonDeIndice = sueltos.every((i, n) => {
    const debajo = lineas[i + 1]?.trim() ?? "";
    return Number(lineas[i]) === n + 1 && /\p{L}/u.test(debajo) && !tieneMarca(debajo);
  });
  return lineas.flatMap((linea, i) => {
    if (NUMERO_DE_PAGINA.test(linea.trim()) || NUMERO_SUELTO.test(linea.trim())) return [];
    return sonDeIndice && sueltos.includes(i - 1) ? [`${lineas[i - 1]!.trim()}. ${linea.trim()}`] : [linea];
  });
}

function juntarCortadas(lineas: readonly string[], serie: Serie | null): string[] {
  const ancho = anchoDelTexto(lineas);
  const juntas: string[] = [];
  let ultima = "";
  for (const linea of lineas) {
    const anterior = juntas.at(-1);
    const deLaSerie = serie?.signo.test(linea.trim()) ?? false;
    if (
      anterior !== undefined &&
      ultima.trim() !== "" &&
      !deLaSerie &&
      sigueLaAnterior(anterior, ultima, linea, ancho)
    ) {
      juntas[juntas.length - 1] = juntarDos(anterior, linea);
    } else juntas.push(linea);
    ultima = linea;
  }
  return juntas;
}

function sigueLaAnterior(anterior: string, ultima: string, linea: string, ancho: number): boolean {
  const texto = linea.trim();
  const final = ultima.trimEnd();
  if (texto === "") return false;
  const marcada = tieneMarca(texto);
  // «Ley 31/1995, de / 8 de noviembre»: ese 8 no es un tema.
  if (SIN_ACABAR.test(final)) return !marcada || NUMERO_SIN_SIGNO.test(texto);
  if (marcada) return false;
  const { resto } = leerMarca(anterior);
  const conNumero = resto !== anterior.trim() && /^\P{L}*\p{Lu}/u.test(resto);
  if (!conNumero && final.length < LARGO_DE_UNA_LINEA_CORTADA) return false;
  if (/\p{L}-$/u.test(final) || final.endsWith(",")) return true;
  if (A_MEDIA_FRASE.test(linea)) return !/[.:]$/.test(final);
  return conNumero && texto !== texto.toUpperCase() && noCabia(texto, final, ancho);
}

/** La palabra siguiente no cabía en la línea: por eso está debajo. */
const noCabia = (texto: string, final: string, ancho: number) =>
  final.length + 1 + (texto.split(/\s/, 1)[0]?.length ?? 0) > ancho * 0.9;

/** Sólo tiene ancho el texto con varias líneas casi igual de largas. */
function anchoDelTexto(lineas: readonly string[]): number {
  const ancho = lineas.reduce((mayor, linea) => Math.max(mayor, linea.trimEnd().length), 0);
  const llenas = lineas.filter((linea) => linea.trimEnd().length > ancho * 0.85).length;
  return ancho >= ANCHO_DE_PAGINA && llenas >= 3 ? ancho : Infinity;
}

function juntarDos(anterior: string, linea: string): string {
  // De un título no se guarda tanto, y seguir creciendo haría lento un texto sin un solo punto y aparte.
  if (anterior.length > LARGO_QUE_SE_MIRA) return anterior;
  const texto = linea.trim();
  const cortada = /\p{L}-\s*$/u.test(anterior) && /^\p{Ll}/u.test(texto);
  return cortada ? anterior.trimEnd().slice(0, -1) + texto : `${anterior.trimEnd()} ${texto}`;
}

/** «Tema 1» en una línea y «La célula» en la siguiente son un solo tema, si todos vienen así. */
function juntarCabeceras(lineas: readonly string[]): string[] {
  const conTexto = lineas.filter((linea) => linea.trim() !== "");
  const esTitulo = (linea: string | undefined) => linea !== undefined && !tieneMarca(linea);
  const cabeceras = conTexto.flatMap((linea, i) => (esCabeceraSuelta(linea.trim()) ? [i] : []));
  if (!cabeceras.every((i) => esTitulo(conTexto[i + 1]) && !esTitulo(conTexto[i + 2]))) return conTexto;
  const juntas = new Set(cabeceras);
  return conTexto.flatMap((linea, i) => {
    if (juntas.has(i)) return [];
    return juntas.has(i - 1) ? [`${conTexto[i - 1]!.trim()}. ${linea.trim()}`] : [linea];
  });
}
