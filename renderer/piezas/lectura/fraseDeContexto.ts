import { buscarPalabraEntera } from "../../../comun/texto/textos.ts";

const LARGO_MAXIMO = 600;
const FINAL_DE_FRASE = /[.?!] /g;

/** La frase en la que está una palabra: sin ella, el traductor no sabe de qué «banco» se habla. */
export function sacarFraseDeContexto(palabra: string, texto: string): string | null {
  const buscada = palabra.trim();
  const corrido = texto.replace(/\s+/g, " ").trim();
  if (buscada === "" || corrido === "" || corrido === buscada) return null;
  const entera = buscarPalabraEntera(corrido, buscada);
  const sitio = entera ?? corrido.toLowerCase().indexOf(buscada.toLowerCase());
  if (sitio === -1) return null;
  const finales = [...corrido.matchAll(FINAL_DE_FRASE)].map(({ index }) => index);
  const anterior = finales.findLast((final) => final <= sitio);
  const siguiente = finales.find((final) => final >= sitio + buscada.length);
  return corrido
    .slice(anterior === undefined ? 0 : anterior + 2, siguiente === undefined ? undefined : siguiente + 1)
    .trim()
    .slice(0, LARGO_MAXIMO);
}
