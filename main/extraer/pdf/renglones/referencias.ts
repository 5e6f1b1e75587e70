import { acabaLaFrase, RENGLON_DE_TEXTO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";

const CITA = /^(?:\[[\p{L}\d+_]{1,12}\] |[¹²³⁴-⁹][⁰¹²³⁴-⁹]*[\p{L}«]|[†‡] ?\p{Lu})/u;

/** En una bibliografía, cada «[Bor44]» empieza la suya, y cada nota al pie; en un párrafo puede caer al principio de un renglón. */
const acabaUnaCita = (linea: LineaDePdf, siguiente: LineaDePdf) =>
  CITA.test(siguiente.texto) &&
  (/^[†‡]/.test(siguiente.texto) ||
    linea.x > siguiente.x + linea.tam ||
    (siguiente.tam < 0.95 * linea.tam && /^\[\d+\] \p{L}/u.test(siguiente.texto)) ||
    (acabaLaFrase(linea) && siguiente.x > linea.x + 0.5 * linea.tam) ||
    // Los números de unas notas acaban a la vez, y «ii» empieza antes que «i».
    (CITA.test(linea.texto) && Math.abs(linea.x - siguiente.x) < 0.5 * linea.tam));

/**
 * En una bibliografía puede ir una debajo de otra, y partida: «https://ine.es/de-la-» «celula-al-tejido». De «ine.es/~ana/», LaTeX
 * puede haber dejado «ine.es/ ana/».
 */
const ACABA_EN_DIRECCION = /(?:(?:https?|ftp):\/\/(?:\S+\/ (?=\w+\/))?|^(?=\S+[/.-]\S)(?=[^a-z]*[a-z]))\S*[^\s,;:]$/i;

/** También si lleva encima de quién es: «Alan Turing:» «https://ine.es/turing». */
function empiezaOtraDireccion({ texto }: LineaDePdf, deDebajo: LineaDePdf | undefined): boolean {
  const direccion = /^(?:https?|ftp):\/\/\S/;
  return direccion.test(texto) || (/^\p{Lu}.{0,40}:$/u.test(texto) && direccion.test(deDebajo?.texto ?? ""));
}

/** En una bibliografía sólo sobresale el primer renglón de cada obra, y el último de la de antes puede acabar en el margen. */
function acabaUnaObra(lineas: readonly LineaDePdf[], i: number): boolean {
  const [primera, ultima, otra] = [lineas[i - 1], lineas[i]!, lineas[i + 1]!];
  if (!primera || acabaLaFrase(primera) || !/^\p{Lu}/u.test(otra.texto) || primera.tam !== otra.tam) return false;
  const entra = (ultima.x - otra.x) / otra.tam;
  const vanSeguidas = primera.y > ultima.y && Math.abs(primera.y + otra.y - 2 * ultima.y) < 0.5 * otra.tam;
  const estaLlena = primera.texto.length > RENGLON_DE_TEXTO && primera.fin > Math.max(ultima.fin, otra.fin) - otra.tam;
  return Math.abs(primera.x - otra.x) < 1 && entra > 0.5 && entra < 5 && vanSeguidas && estaLlena;
}

/** «2 Tomás y Valiente, F. …», al pie de la página, debajo de la nota 1, que puede acabar junto al margen. */
function empiezaOtraNota(lineas: readonly LineaDePdf[], i: number): boolean {
  const { texto, x, tam } = lineas[i]!;
  const numero = Number(/^\[?(\d{1,3})\]? [«“"]?\p{L}{2}/u.exec(texto)?.[1]);
  const esDeLasNotas = (una: LineaDePdf) => una.tam === tam && una.x < x + 0.1 * tam;
  const desde = lineas.findLastIndex((una, j) => j < i && !esDeLasNotas(una)) + 1;
  const laDeAntes = new RegExp(`^\\[?${numero - 1}\\]? `);
  return numero > 1 && lineas.slice(desde, i).some((una) => Math.abs(una.x - x) < 1 && laDeAntes.test(una.texto));
}

/** En una bibliografía o en las notas al pie, cada una empieza su renglón, aunque la de antes llene el suyo. */
export function empiezaOtraReferencia(lineas: readonly LineaDePdf[], i: number): boolean {
  const [linea, siguiente] = [lineas[i]!, lineas[i + 1]!];
  return (
    acabaUnaCita(linea, siguiente) ||
    (acabaLaFrase(linea) && (empiezaOtraNota(lineas, i + 1) || acabaUnaObra(lineas, i))) ||
    (ACABA_EN_DIRECCION.test(linea.texto) && empiezaOtraDireccion(siguiente, lineas[i + 2]))
  );
}
