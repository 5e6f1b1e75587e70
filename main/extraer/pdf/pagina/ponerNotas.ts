import { bloquesDe } from "../renglones/figurasEnMedio.ts";
import { llamadaA } from "../renglones/llamadas.ts";
import { DE_INDICE } from "../tablas/tablas.ts";
import { conAsteriscos, SIGNO_DE_NOTA } from "./notasAlPie.ts";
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
/** El título de un trabajo, quién lo hizo o cuándo; si son muchos, en una tabla. */
const DE_PORTADA = /^[#|]|^(?![`-]).{0,200}[^.:;?!]$|^```\n.{1,80}\n```$/u;
/** Los que puede haber hasta el primer párrafo. */
const RENGLONES_DE_PORTADA = 20;
/** El resumen, aunque su título vaya en la letra del texto, o el índice. */
const empiezaElTexto = (bloque: string): boolean => RESUMEN.test(bloque) || DE_INDICE.test(bloque);

const LLAMADAS_DEL_FINAL = new RegExp(String.raw`(?:\[\d{1,3}\]|${SIGNO_DE_NOTA})+$`, "u");
const sinLlamadas = (bloque: string): string => bloque.replace(LLAMADAS_DEL_FINAL, "");

const ACABA_LA_FRASE = /[.;?!][)\]»”"’]*$/u;

/** Lo que se dice a continuación: un ejemplo o el resto de la frase. */
function anunciaAlgo(bloque: string): boolean {
  const escrito = sinLlamadas(bloque);
  return escrito.endsWith(":") || (escrito.length > LARGO_DE_FRASE && /[\p{Ll},]$/u.test(escrito));
}

/** Si lo que va detrás es de lo mismo: otro punto de la lista, lo que anuncian los dos puntos o el final de la frase. */
function sigueEn(bloque: string, siguiente: string): boolean {
  if (TITULO.test(siguiente)) return false;
  if (PUNTO_DE_LISTA.test(bloque) && SEGUIDO_DE_LISTA.test(siguiente)) return true;
  if (anunciaAlgo(bloque) && (!PUNTO_DE_LISTA.test(siguiente) || sinLlamadas(bloque).endsWith(":"))) return true;
  // El nombre de un programa puede empezar otra en minúscula.
  return /^\p{Ll}{2}/u.test(siguiente) && !ACABA_LA_FRASE.test(sinLlamadas(bloque));
}

/** Una ecuación, la palabra de un ejemplo o un rótulo: lo que se anuncia puede ir en muchos. */
const esUnTrozo = (bloque: string): boolean =>
  bloque.length < LARGO_DE_FRASE && !ACABA_LA_FRASE.test(bloque) && !/^(?:#|```|\||[-•◦] )/.test(bloque);
/** Con más no se sabe dónde acaba. */
const TROZOS = 60;

/** La de un título espera a que acabe el párrafo que lleva debajo; las de una portada van todas detrás de ella. */
function saltarTitulos(bloques: readonly string[], desde: number): number {
  const vaEnLaPortada = (bloque: string) => DE_PORTADA.test(sinLlamadas(bloque)) && !empiezaElTexto(bloque);
  const hastaAhi = bloques.slice(0, desde + 1);
  // El título puede llevar encima dónde se publicó.
  if (hastaAhi.every(vaEnLaPortada) && hastaAhi.filter((bloque) => TITULO.test(bloque)).length < 2) {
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
  const empieza = saltarTitulos(bloques, desde);
  let cual = empieza;
  let seAnuncia = false;
  const esLista = PUNTO_DE_LISTA.test(bloques[cual]!);
  const sigueLaLista = (i: number) => esLista && PUNTO_DE_LISTA.test(bloques[i] ?? "");
  const esDeSuPunto = (i: number) => DENTRO_DE_UN_PUNTO.test(bloques[i]!) && sigueLaLista(i + 1);
  for (let i = cual + 1; i < bloques.length; i += 1) {
    const esOtroTrozo =
      seAnuncia && esUnTrozo(bloques[cual]!) && (esUnTrozo(bloques[i]!) || DENTRO_DE_UN_PUNTO.test(bloques[i]!));
    if (!sigueEn(bloques[cual]!, bloques[i]!) && !sigueLaLista(i) && !esDeSuPunto(i) && !esOtroTrozo) break;
    seAnuncia ||= anunciaAlgo(bloques[cual]!);
    cual = i;
  }
  return seAnuncia && cual - empieza > TROZOS ? empieza : cual;
}

/** Un programa puede llevar «[1]» o un asterisco en cualquier sitio. */
const sinProgramas = (texto: string): string =>
  texto.replace(/^```\n[^]*?^```$/gmu, (programa) => " ".repeat(programa.length));

/** Dónde la llama su página; pegada a una palabra, mejor que en «véase [1]», que es un libro. */
function dondeSeLlama(pagina: string, marca: string, cual = 0): number {
  const [escrita, suya] = [conAsteriscos(pagina), conAsteriscos(marca)];
  const numero = /\d+/.exec(suya)?.[0];
  const llamada = numero ? llamadaA(numero).source : suya.replaceAll("*", "\\*");
  const sitios = Array.from(escrita.matchAll(new RegExp(llamada, "g")), ({ index }) => index);
  // Ni «**» ni «∗∗» llaman a la de un solo asterisco.
  const vaSola = (sitio: number) =>
    escrita[sitio - 1] !== suya[0] && escrita[sitio + suya.length] !== suya[suya.length - 1];
  const antesDe = (sitio: number) =>
    escrita
      .slice(Math.max(0, sitio - 5), sitio)
      .replace(/(?:\*\*|~~)+$/, "")
      .at(-1) ?? "\n"; // tras lo resaltado o lo tachado
  const detrasDeAlgo = sitios.filter((sitio) => antesDe(sitio) !== "\n" && vaSola(sitio));
  const pegadas = detrasDeAlgo.filter((sitio) => antesDe(sitio) !== " ");
  return pegadas[cual] ?? pegadas[0] ?? detrasDeAlgo[0] ?? -1;
}

/** El sitio del texto en que se llama a cada nota, o el que le toca si su llamada no se lee. */
function sitiosDeLlamada(texto: string, empiezan: readonly number[], notas: readonly NotaEscrita[]): readonly number[] {
  const paginaDe = (cual: number) => texto.slice(empiezan[cual], empiezan[cual + 1]);
  const sitios = notas.map(({ pagina, marca }, i) => {
    const iguales = notas.slice(0, i).filter((otra) => otra.pagina === pagina && otra.marca === marca).length;
    const suya = dondeSeLlama(paginaDe(pagina), marca, iguales);
    const deAntes = suya === -1 && pagina > 0 ? dondeSeLlama(paginaDe(pagina - 1), marca) : -1;
    return suya !== -1 ? empiezan[pagina]! + suya : deAntes !== -1 ? empiezan[pagina - 1]! + deAntes : null;
  });
  return notas.map((nota, i) => {
    // La llamada que no se lee está antes que la de la nota siguiente.
    const deLaSiguiente = sitios.find((sitio, j) => j > i && sitio !== null && notas[j]!.pagina === nota.pagina);
    const acaba = empiezan[nota.pagina]! + Math.max(0, paginaDe(nota.pagina).trimEnd().length - 1);
    return sitios[i] ?? deLaSiguiente ?? acaba;
  });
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
  const sitios = sitiosDeLlamada(sinProgramas(texto), empiezan, notas);
  const colocadas = notas.map((nota, i) => ({ nota, sitio: sitios[i]! }));
  const detrasDe = Map.groupBy(colocadas, ({ sitio }) => {
    const cual = finales.findIndex((final) => final > sitio);
    return cual === -1 ? bloques.length - 1 : dondeAcaba(sinNegritas, cual);
  });
  const escritasTras = (i: number) => (detrasDe.get(i) ?? []).map(({ nota }) => nota.texto);
  const largos = bloques.map((_, i) => escritasTras(i).reduce((suma, nota) => suma + nota.length + 2, 0));
  let puesto = 0;
  const corridos = largos.map((largo) => (puesto += largo));
  const correr = (sitio: number) => sitio + (corridos[finales.findLastIndex((final) => final < sitio)] ?? 0);
  return {
    texto: bloques.flatMap((bloque, i) => [bloque, ...escritasTras(i)]).join("\n\n"),
    empiezan: empiezan.map(correr),
  };
}
