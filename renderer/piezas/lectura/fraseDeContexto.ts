import { buscarPalabraEntera } from "../../../comun/texto/textos.ts";

const LARGO_MAXIMO = 600;
const FINAL_DE_FRASE = /[.?!] /g;

const juntarBlancos = (texto: string) => texto.replace(/\s+/g, " ").trimStart();

/**
 * La frase en la que está una palabra: sin ella, el traductor no sabe de qué «banco» se habla. Si el texto la repite,
 * `desde` dice a partir de qué letra está la que importa.
 */
export function sacarFraseDeContexto(palabra: string, texto: string, desde = 0): string | null {
  const buscada = juntarBlancos(palabra).trimEnd();
  const corrido = juntarBlancos(texto).trimEnd();
  if (buscada === "" || corrido === "" || corrido === buscada) return null;
  const sitio = buscarDesde(buscada, corrido, juntarBlancos(texto.slice(0, desde)).trimEnd().length);
  if (sitio === null) return null;
  const finales = [...corrido.matchAll(FINAL_DE_FRASE)].map(({ index }) => index);
  const anterior = finales.findLast((final) => final <= sitio);
  const siguiente = finales.find((final) => final >= sitio + buscada.length);
  return corrido
    .slice(anterior === undefined ? 0 : anterior + 2, siguiente === undefined ? undefined : siguiente + 1)
    .trim()
    .slice(0, LARGO_MAXIMO);
}

function buscarDesde(buscada: string, corrido: string, desde: number): number | null {
  const resto = corrido.slice(desde);
  const sitio = buscarPalabraEntera(resto, buscada) ?? resto.toLowerCase().indexOf(buscada.toLowerCase());
  return sitio === -1 ? null : desde + sitio;
}
