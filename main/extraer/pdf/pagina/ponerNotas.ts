import { bloquesDe } from "../renglones/figurasEnMedio.ts";
import { DE_INDICE } from "../tablas/tablas.ts";
import { RESUMEN } from "./titulosPorSuLetra.ts";

/** Una nota al pie ya escrita, y la página en que está. */
export interface NotaEscrita {
  readonly pagina: number;
  readonly marca: string;
  readonly texto: string;
}

const PUNTO_DE_LISTA = /^(?:[-•◦] |\d{1,3}[.)] )/;
const SEGUIDO_DE_LISTA = /^(?:\s|[-•◦] |\d{1,3}[.)] )/;
const TITULO = /^#/;
/** Uno más corto sin su punto puede ser un rótulo. */
const LARGO_DE_FRASE = 70;
/** El título de un trabajo, quién lo hizo o cuándo. */
const DE_PORTADA = /^#|^(?![|`-]).{0,200}[^.:;?!]$|^```\n.{1,80}\n```$/u;
/** Los que puede haber hasta el primer párrafo. */
const RENGLONES_DE_PORTADA = 20;
/** El resumen, aunque su título vaya en la letra del texto, o el índice. */
const empiezaElTexto = (bloque: string): boolean => RESUMEN.test(bloque) || DE_INDICE.test(bloque);

const sinLlamadas = (bloque: string): string => bloque.replace(/(?:\[\d{1,3}\]|[*∗†‡§¶])+$/u, "");

/** Si lo que va detrás es de lo mismo: otro punto de la lista, lo que anuncian los dos puntos o el final de la frase. */
function sigueEn(bloque: string, siguiente: string): boolean {
  if (TITULO.test(siguiente)) return false;
  if (PUNTO_DE_LISTA.test(bloque) && SEGUIDO_DE_LISTA.test(siguiente)) return true;
  const escrito = sinLlamadas(bloque);
  const estaAMedias = escrito.length > LARGO_DE_FRASE && /[\p{Ll},]$/u.test(escrito) && !PUNTO_DE_LISTA.test(siguiente);
  return escrito.endsWith(":") || estaAMedias || /^\p{Ll}{2}/u.test(siguiente);
}

/** La de un título espera a que acabe el párrafo que lleva debajo; las de una portada van todas detrás de ella. */
function saltarTitulos(bloques: readonly string[], desde: number): number {
  const vaEnLaPortada = (bloque: string) => DE_PORTADA.test(sinLlamadas(bloque)) && !empiezaElTexto(bloque);
  const [titulo, ...demas] = bloques.slice(0, desde + 1);
  if (vaEnLaPortada(titulo!) && demas.every((bloque) => vaEnLaPortada(bloque) && !TITULO.test(bloque))) {
    const acaba = bloques.findIndex((bloque, i) => i > desde && (TITULO.test(bloque) || !vaEnLaPortada(bloque)));
    return acaba === -1 || acaba > RENGLONES_DE_PORTADA ? desde : acaba - 1;
  }
  const siguiente = bloques[desde + 1];
  return TITULO.test(bloques[desde]!) && siguiente && !TITULO.test(siguiente) ? desde + 1 : desde;
}

/** Lo que un punto de una lista puede llevar dentro. */
const DENTRO_DE_UN_PUNTO = /^(?:```|\||\[imagen\])/;

/** Dónde acaba el párrafo, o la lista entera, que llama a una nota. */
function dondeAcaba(bloques: readonly string[], desde: number): number {
  let cual = saltarTitulos(bloques, desde);
  const esLista = PUNTO_DE_LISTA.test(bloques[cual]!);
  const sigueLaLista = (i: number) => esLista && PUNTO_DE_LISTA.test(bloques[i] ?? "");
  const esDeSuPunto = (i: number) => DENTRO_DE_UN_PUNTO.test(bloques[i]!) && sigueLaLista(i + 1);
  for (let i = cual + 1; i < bloques.length; i += 1) {
    if (!sigueEn(bloques[cual]!, bloques[i]!) && !sigueLaLista(i) && !esDeSuPunto(i)) break;
    cual = i;
  }
  return cual;
}

/** Dónde la llama su página; pegada a una palabra, mejor que en «véase [1]», que es un libro. */
function dondeSeLlama(pagina: string, marca: string): number {
  const sitios: number[] = [];
  for (let i = pagina.indexOf(marca); i !== -1; i = pagina.indexOf(marca, i + 1)) sitios.push(i);
  // Ni «**» ni «∗∗» llaman a la de un solo asterisco.
  const vaSola = (sitio: number) =>
    pagina[sitio - 1] !== marca[0] && pagina[sitio + marca.length] !== marca[marca.length - 1];
  const detrasDeAlgo = sitios.filter((sitio) => sitio > 0 && pagina[sitio - 1] !== "\n" && vaSola(sitio));
  return detrasDeAlgo.find((sitio) => pagina[sitio - 1] !== " ") ?? detrasDeAlgo[0] ?? -1;
}

/**
 * El texto con cada nota detrás del párrafo o de la lista que la llama, aunque sigan en otra página, y dónde empiezan así las
 * páginas.
 */
export function ponerNotas(
  texto: string,
  empiezan: readonly number[],
  notas: readonly NotaEscrita[],
): { readonly texto: string; readonly empiezan: readonly number[] } {
  if (notas.length === 0) return { texto, empiezan };
  const bloques = bloquesDe(texto);
  const sinNegritas = bloques.map((bloque) => bloque.replaceAll("**", ""));
  const finales: number[] = [];
  for (const { length } of bloques) finales.push((finales.at(-1) ?? -2) + 2 + length);
  const detrasDe = Map.groupBy(notas, ({ pagina, marca }) => {
    const paginaDe = (cual: number) => texto.slice(empiezan[cual], empiezan[cual + 1]);
    const deAntes = pagina > 0 ? dondeSeLlama(paginaDe(pagina - 1), marca) : -1;
    const suya = dondeSeLlama(paginaDe(pagina), marca);
    const acaba = empiezan[pagina]! + Math.max(0, paginaDe(pagina).trimEnd().length - 1);
    const sitio = suya !== -1 ? empiezan[pagina]! + suya : deAntes !== -1 ? empiezan[pagina - 1]! + deAntes : acaba;
    const cual = finales.findIndex((final) => final > sitio);
    return cual === -1 ? bloques.length - 1 : dondeAcaba(sinNegritas, cual);
  });
  const largos = bloques.map((_, i) => (detrasDe.get(i) ?? []).reduce((suma, nota) => suma + nota.texto.length + 2, 0));
  let puesto = 0;
  const corridos = largos.map((largo) => (puesto += largo));
  const correr = (sitio: number) => sitio + (corridos[finales.findLastIndex((final) => final < sitio)] ?? 0);
  return {
    texto: bloques.flatMap((bloque, i) => [bloque, ...(detrasDe.get(i) ?? []).map((nota) => nota.texto)]).join("\n\n"),
    empiezan: empiezan.map(correr),
  };
}
