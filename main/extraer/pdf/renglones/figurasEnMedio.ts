import { IMAGEN_SIN_LEER } from "../../imagenesPerdidas.ts";
import { PIE } from "../../pies.ts";
import { vaEnCodigo } from "./entrePaginas.ts";
import { FALTA_ALGO, RENGLON_DE_TEXTO } from "./frase.ts";
import type { LineaDePdf } from "./linea.ts";
import { margenDerecho } from "./margen.ts";
import { unirLineas } from "./partidas.ts";
import { anchoDeLaPrimera } from "./primeraPalabra.ts";

/** Lo que dice que es una figura, y no algo escrito ahí a propósito. */
const esFigura = (bloque: string): boolean => bloque === IMAGEN_SIN_LEER || PIE.test(bloque);
/** Las del margen de una página se leen antes que su texto. */
const esNota = (bloque: string): boolean => /^\[\d+\] /.test(bloque);
const VALLA = /^(?:```|~~~~)/;
/** Lo que no lleva un rótulo. En alemán hay pocas minúsculas seguidas, pero la frase acaba en su punto. */
const ES_UNA_FRASE = /\p{L}\p{Ll}[,;]? (?:\p{Ll}+[,;]? ){3}\p{Ll}/u;
const MUCHAS_PALABRAS = /(?<!\p{L})(?:\p{L}{2,}[,;.]? ){8}/u;
const esUnaFrase = (bloque: string): boolean =>
  ES_UNA_FRASE.test(bloque) || (/\p{Ll}\.$/u.test(bloque) && MUCHAS_PALABRAS.test(bloque));

/** Lo que LaTeX pone donde cabe: una figura con sus rótulos y su pie, una tabla, un programa o una nota. */
const vaDondeCabe = (bloque: string): boolean =>
  PIE.test(bloque) ||
  esNota(bloque) ||
  /^(?:\||```|~~~~)/.test(bloque) ||
  !(/^(?:#|- |\d+[.)] )/.test(bloque) || esUnaFrase(bloque));

/** Los párrafos, las tablas y los programas de una página; los de una lista van todos en uno. */
export function bloquesDe(escrita: string): string[] {
  const bloques: string[] = [];
  let valla = "";
  for (const trozo of escrita.split("\n\n")) {
    if (valla) bloques.push(`${bloques.pop()}\n\n${trozo}`);
    else bloques.push(trozo);
    valla ||= VALLA.exec(trozo)?.[0] ?? "";
    if (valla && bloques.at(-1)!.length > valla.length && trozo.endsWith(valla)) valla = "";
  }
  return bloques;
}

/** Si el renglón es el último de los que hay en un párrafo ya escrito, o el primero: lo dicen sus letras de ese lado. */
const loAcaba =
  (escrito: string, letras = 8) =>
  ({ texto }: LineaDePdf): boolean =>
    texto.length > RENGLON_DE_TEXTO / 2 && escrito.endsWith(texto.slice(-letras));
const loEmpieza =
  (escrito: string, letras = 8) =>
  ({ texto }: LineaDePdf): boolean =>
    texto.length > 8 && escrito.startsWith(texto.slice(0, letras));

/** Si lo que queda a medias en el último renglón de un párrafo sigue en el primero del otro, los dos en la misma letra. */
function esLaMismaFrase(
  [antes, suyas]: readonly [string, readonly LineaDePdf[]],
  [despues, otras]: readonly [string, readonly LineaDePdf[]],
): boolean {
  if (!/(?:\p{L}|\p{L}[,-])$/u.test(antes) || !/^(?:\p{Ll}{2,}|[aeouy])(?!\p{L}|[._(]\w)/u.test(despues)) return false;
  const [ultima, primera] = [suyas.findLast(loAcaba(antes)), otras.find(loEmpieza(despues))];
  if (!ultima || !primera || vaEnCodigo(ultima) || vaEnCodigo(primera) || ultima.tam !== primera.tam) return false;
  return ultima.fin + anchoDeLaPrimera(primera) + ultima.tam > margenDerecho(suyas, ultima);
}

/**
 * Los rótulos de un dibujo pueden pintarse los últimos, aunque esté más arriba que la frase con la que acaba su página; una
 * ecuación que sigue en otra columna es de la frase.
 */
function sigueMasArriba(antes: string, lineas: readonly LineaDePdf[]): boolean {
  const ultima = lineas.findLastIndex(({ texto }) => texto.length > 8 && antes.endsWith(texto.slice(-8)));
  const detras = lineas.slice(ultima + 1);
  return (
    ultima !== -1 &&
    detras.length > 0 &&
    detras.every(({ texto, y }) => y > lineas[ultima]!.y && !/[=<>≤≥≈]/.test(texto))
  );
}

/** Dónde acaba lo que va con un párrafo: «… se define así:» lleva detrás su fórmula, y ésta, lo que falta de la frase. */
function finDeLoSuyo(bloques: readonly string[], parrafo: number): number {
  const formula = bloques[parrafo + 1] ?? "";
  if (!bloques[parrafo]!.endsWith(":") || !/ [=<>≤≥≈] /.test(formula) || esFigura(formula)) return parrafo + 1;
  return parrafo + (/^\p{Ll}{2}/u.test(bloques[parrafo + 2] ?? "") ? 3 : 2);
}

/** «de Buenos Aires a» y, en el renglón de debajo, «Rosario.»: la figura que va a un lado se pinta entre los dos. */
function sigueJustoDebajo(antes: string, despues: string, lineas: readonly LineaDePdf[]): boolean {
  if (!FALTA_ALGO.test(antes) || !/^\p{Lu}/u.test(despues)) return false;
  const ultima = lineas.find(loAcaba(antes, 20));
  return (
    ultima !== undefined &&
    lineas
      .filter(({ texto }) => texto !== "" && despues.startsWith(texto.slice(0, 20)))
      .some(
        ({ x, y, tam }) =>
          tam === ultima.tam && x < ultima.x + 1 && x > ultima.x - 3 * tam && y < ultima.y && ultima.y - y < 1.6 * tam,
      )
  );
}

/** Los párrafos de una página, con cada figura detrás del que partía en dos. */
function sinPartir(bloques: readonly string[], lineas: readonly LineaDePdf[]): string[] {
  const enteros = [...bloques];
  for (let i = 0; i < enteros.length - 2; i += 1) {
    if (vaDondeCabe(enteros[i]!)) continue;
    const texto = enteros.findIndex((bloque, j) => j > i && !vaDondeCabe(bloque));
    const hastaElTexto = enteros.slice(0, texto === -1 ? undefined : texto + 1);
    const debajo = hastaElTexto.findIndex((bloque, j) => j > i && sigueJustoDebajo(enteros[i]!, bloque, lineas));
    const sigue = debajo === -1 ? texto : debajo;
    if (sigue === -1) break;
    const enMedio = enteros.slice(i + 1, sigue);
    if (!enMedio.some(esFigura)) continue;
    if (debajo === -1 && !esLaMismaFrase([enteros[i]!, lineas], [enteros[sigue]!, lineas])) continue;
    const suyos = enteros.slice(sigue + 1, finDeLoSuyo(enteros, sigue));
    const entero = unirLineas(enteros[i]!, enteros[sigue]!);
    enteros.splice(i, sigue - i + 1 + suyos.length, entero, ...suyos, ...enMedio);
  }
  return enteros;
}

const HASTA_SU_PUNTO = /^[^]*?[.:;?!](?=\s|$)/;

/** La frase que sigue detrás de una página que es toda de figuras acaba en la suya, y lo demás se queda donde está. */
function saltarPaginasDeFiguras(bloques: readonly string[][], paginas: readonly (readonly LineaDePdf[])[]): void {
  for (const [i, suyos] of bloques.entries()) {
    const ultimo = suyos.findLastIndex((bloque) => !vaDondeCabe(bloque));
    if (ultimo === -1) continue;
    let otra = i + 1;
    while (bloques[otra]?.some(esFigura) && bloques[otra]!.every(vaDondeCabe)) otra += 1;
    const primero = bloques[otra]?.findIndex((bloque) => !vaDondeCabe(bloque)) ?? -1;
    if (otra === i + 1 || primero === -1) continue;
    const [antes, despues] = [suyos[ultimo]!, bloques[otra]![primero]!];
    if (!esLaMismaFrase([antes, paginas[i]!], [despues, paginas[otra]!])) continue;
    const final = HASTA_SU_PUNTO.exec(despues)?.[0] ?? despues;
    suyos[ultimo] = unirLineas(antes, final);
    bloques[otra]![primero] = despues.slice(final.length).trimStart();
  }
}

/**
 * Una figura puede caer en medio de una frase, dentro de una página o entre dos: va detrás de su párrafo o, si es lo último
 * de la página, delante. Con las páginas así ordenadas, las que acaban en una frase que sigue en la otra.
 */
export function apartarFiguras(paginas: readonly (readonly LineaDePdf[])[], escritas: readonly string[]) {
  const bloques = escritas.map((escrita, i) => sinPartir(bloquesDe(escrita), paginas[i]!));
  saltarPaginasDeFiguras(bloques, paginas);
  const siguen = new Set<number>();
  for (const [i, suyos] of bloques.entries()) {
    const otros = bloques[i + 1] ?? [];
    const ultimo = suyos.findLastIndex((bloque) => !vaDondeCabe(bloque));
    const primero = otros.findIndex((bloque) => !vaDondeCabe(bloque));
    if (ultimo === -1 || primero === -1) continue;
    const [abajo, arriba] = [suyos.splice(ultimo + 1), otros.slice(0, primero)];
    const [antes, despues] = [suyos[ultimo]!, otros[primero]!];
    const estorban = [...abajo, ...arriba].some(esFigura) || arriba.some(esNota) || sigueMasArriba(antes, paginas[i]!);
    if (!estorban || !esLaMismaFrase([antes, paginas[i]!], [despues, paginas[i + 1]!])) {
      suyos.push(...abajo);
      continue;
    }
    const [palabra = "", ...resto] = /\p{L}-$/u.test(antes) ? despues.split(" ") : ["", despues];
    // Si la frase ya viene de la página de antes, las figuras esperan a que acabe.
    const [delante, detras] = ultimo === 0 && siguen.has(i - 1) ? [[], abajo] : [abajo, []];
    suyos.splice(ultimo, 1, ...delante, palabra ? unirLineas(antes, palabra) : antes);
    const loSuyo = otros.slice(primero + 1, finDeLoSuyo(otros, primero));
    otros.splice(0, primero + 1 + loSuyo.length, resto.join(" "), ...loSuyo, ...detras, ...arriba);
    siguen.add(i);
  }
  return { escritas: bloques.map((suyos) => suyos.filter(Boolean).join("\n\n")), siguen };
}
