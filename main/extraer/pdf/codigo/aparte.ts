import type { LineaDePdf } from "../renglones/linea.ts";
import { SOLO_SUS_PAGINAS } from "../renglones/indices.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";

/** «\orden . . 83», o sólo con sus puntos. */
const LLEVA_A_SU_PAGINA = /^\\\S+ +(?:\. ?)+(?: *\d+(?:(?:, |–)\d+)*)?$/;

/**
 * Lo que empieza por el signo del terminal no sigue al renglón de encima; lo que va detrás de un «=» o de un guion, sí. Lo que
 * explica una opción va más adentro que ella, y la que lleva debajo sus páginas es de un índice.
 */
export const estaSuelta = (
  lineas: readonly LineaDePdf[],
  i: number,
  acabaAntes: (i: number) => boolean,
  interlinea: number,
): boolean =>
  !/(?: =|\p{L}-)$/u.test(lineas[i - 1]?.texto ?? "") &&
  !SOLO_SUS_PAGINAS.test(lineas[i + 1]?.texto ?? "") &&
  !LLEVA_A_SU_PAGINA.test(lineas[i]!.texto) &&
  (entraSola(lineas, i, interlinea) ||
    vaEntrePuntos(lineas, i) ||
    bajaSinFalta(lineas, i) ||
    ((/^[$#>] /.test(lineas[i]!.texto) || vaAparte(lineas, i - 1, acabaAntes, interlinea)) &&
      (vaAparte(lineas, i, acabaAntes) || esSuExplicacion(lineas[i + 1]!, lineas[i]!))));

/**
 * «se instala con» y, debajo, ella sola, «apt install git»: cabía en el renglón de la frase, y detrás de ella, lo que la sigue.
 */
function bajaSinFalta(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, { x, y, tam, piezas = [] }, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  if (!anterior || !siguiente || anterior.paso || siguiente.paso) return false;
  return (
    anterior.y > y &&
    y > siguiente.y &&
    Math.abs(siguiente.x - x) < 2 * tam &&
    /\p{Ll}{2} (?:\p{L}+ )*\p{Ll}+$/u.test(anterior.texto) &&
    piezas.every(({ fija }) => fija) &&
    !ES_PUNTO.test(siguiente.texto) &&
    [i, i + 1].every((cual) => cabiaEncima(lineas, cual, VARIOS))
  );
}

/** La orden que lleva debajo, en un «•» de más adentro, lo que hace no sigue lo que dice el «•» de la de antes. */
function vaEntrePuntos(lineas: readonly LineaDePdf[], i: number): boolean {
  const { x, y, tam } = lineas[i]!;
  const vaDentro = (otra: LineaDePdf) => otra.x > x + 0.5 * tam;
  const esPuntoDeDentro = (otra: LineaDePdf | undefined) => otra && ES_PUNTO.test(otra.texto) && vaDentro(otra);
  const deAntes = lineas
    .slice(Math.max(0, i - CERCA), i)
    .findLast((otra) => ES_PUNTO.test(otra.texto) || !vaDentro(otra));
  const siguiente = lineas[i + 1];
  return Boolean(esPuntoDeDentro(deAntes) && esPuntoDeDentro(siguiente) && deAntes!.y > y && siguiente!.y < y);
}

const ES_PUNTO = /^[•●▪◦–] /;

/**
 * La orden de un ejemplo entra más que la frase de encima y que la de debajo, aunque no haya otro hueco. También entran el
 * primer renglón de un párrafo, los argumentos que siguen a un paréntesis, lo que no cabe en un punto o en una explicación, que
 * empieza donde su texto, y lo que está centrado.
 */
function entraSola(lineas: readonly LineaDePdf[], i: number, interlinea: number): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  if (!anterior || !siguiente || !(anterior.y > linea.y && linea.y > siguiente.y)) return false;
  const { x, fin, tam, piezas: [primera] = [] } = linea;
  if (primera && !primera.fija) return false;
  const entra = x - Math.max(anterior.x, siguiente.x);
  const llega = fin > Math.max(anterior.fin, siguiente.fin) - tam;
  const vaHolgada = dejaMasHueco(lineas, i, interlinea);
  if (entra < (llega && !vaHolgada ? SANGRIA : 1.2) * tam || x > Math.min(anterior.fin, siguiente.fin)) return false;
  const estaCentrado = [anterior, siguiente].every((otra) => Math.abs(otra.x + otra.fin - x - fin) < 2);
  const sigueAUnPunto = (anterior.piezas ?? []).some(
    (pieza, j, piezas) => j > 0 && Math.abs(pieza.x - x) < 0.3 * tam && x - piezas[j - 1]!.fin > 0.3 * tam,
  );
  // Los dos puntos de «clave:» son suyos, y lo que vale sigue debajo.
  const laAnuncia = anterior.texto.endsWith(":") && !anterior.piezas?.at(-1)?.fija;
  const noHaBajado = vaHolgada || laAnuncia || cabiaEncima(lineas, i);
  return !estaCentrado && !sigueAUnPunto && !dejaUnoAbierto(anterior.texto) && noHaBajado;
}

/** Los renglones de una frase van todos igual de juntos; un ejemplo se aparta algo de ella por arriba y por abajo. */
const dejaMasHueco = (lineas: readonly LineaDePdf[], i: number, interlinea: number): boolean =>
  interlinea > 0 && [i, i + 1].every((cual) => lineas[cual - 1]!.y - lineas[cual]!.y > 1.1 * interlinea);

/** Los renglones que enseñan el margen: uno solo puede ser más largo que los demás. */
const VARIOS = 2;

/** Si su primera palabra cabía al final del renglón de encima, como en otros tantos de alrededor, no ha bajado por eso. */
function cabiaEncima(lineas: readonly LineaDePdf[], i: number, tantos = 1): boolean {
  const [anterior, { texto, x, fin }] = [lineas[i - 1]!, lineas[i]!];
  const palabra = ((fin - x) * (texto.indexOf(" ") + 1 || texto.length)) / texto.length;
  const cerca = lineas.slice(Math.max(0, i - CERCA), i + CERCA).filter((otra) => !otra.paso && otra.x < anterior.fin);
  const margen = cerca.map((otra) => otra.fin).toSorted((a, b) => b - a)[tantos - 1] ?? -Infinity;
  return anterior.fin + palabra + 0.3 * anterior.tam < margen;
}

/** Entre tantos renglones alguno llega al margen. */
const CERCA = 12;

/** Lo más que entra el primer renglón de un párrafo, en letras. */
const SANGRIA = 2.2;

const dejaUnoAbierto = (texto: string): boolean =>
  (texto.match(/\(/g)?.length ?? 0) > (texto.match(/\)/g)?.length ?? 0);

const esSuExplicacion = ({ x }: LineaDePdf, opcion: LineaDePdf): boolean =>
  x > opcion.x + 2 * opcion.tam && (opcion.piezas ?? []).every(({ fija }) => fija);

const LARGO_DE_RENGLON = 20;

/** La dirección o la orden con que termina una frase, que ha caído en el renglón de abajo. Detrás puede empezar el código. */
export function acabaUnParrafo(
  lineas: readonly LineaDePdf[],
  [i, hasta]: readonly [number, number],
  acabaAntes: (i: number) => boolean,
  interlinea: number,
): boolean {
  const [anterior, linea, siguiente] = [lineas[i - 1], lineas[i]!, lineas[i + 1]];
  // Los argumentos que no caben entran más que el nombre de su función.
  const sigueMasAdentro = dejaUnoAbierto(linea.texto) && siguiente!.x > linea.x + linea.tam;
  // Ninguna frase acaba en un comentario, ni en lo que se teclea en un terminal, ni en una raya.
  const esDeOtraCosa = /^(?:(?:[$>]|#+) |[_=-]{8})/.test(linea.texto);
  if (!anterior || sigueMasAdentro || esDeOtraCosa || vaAparte(lineas, i - 1, acabaAntes, interlinea)) return false;
  // Ni en lo que hay debajo de su título.
  if (sonDosOrdenes(lineas, i) || (anterior.enNegrita && !linea.enNegrita)) return false;
  // Detrás de «así:», lo que deja un hueco debajo es un ejemplo; detrás de «http:», lo que falta de la dirección.
  if (/(?<!https?):$/.test(anterior.texto) && lineas[hasta] && vaAparte(lineas, hasta - 1, () => false)) return false;
  // Lo que sigue a un punto de una lista empieza donde su texto, y lo que sigue a una sangría, en el margen.
  const sangria = anterior.x - linea.x;
  const estaEnSuPunto = /^(?:[–•●▪◦]|\d{1,2}[.)]) /.test(anterior.texto) && sangria < 0 && sangria > -3 * linea.tam;
  const tieneSangria = vaAparte(lineas, i - 2, acabaAntes, interlinea) && !anterior.texto.endsWith(":");
  return (
    (Math.abs(sangria) < (anterior.texto.endsWith(":") ? 1 : 0.6 * linea.tam) ||
      estaEnSuPunto ||
      (tieneSangria && sangria > 0 && sangria < 3 * linea.tam)) &&
    estaEnLaLetraDeUnaFrase(lineas, i) &&
    anterior.fin - anterior.x > LARGO_DE_RENGLON * anterior.tam
  );
}

/**
 * Detrás de la orden con que acaba una frase, otra que cabía a su lado no baja justo debajo: son las dos de un programa. Y si la
 * frase ya había acabado, aunque no cupiera.
 */
function sonDosOrdenes(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, { texto, x, y, tam, piezas = [] }, siguiente] = [lineas[i - 1]!, lineas[i]!, lineas[i + 1]!];
  // «apt-get» y, como no cabía, debajo «source paquete»: la primera es el final de la que la frase ya había empezado.
  const deLaFrase = anterior.piezas?.at(-1);
  const laSigue = deLaFrase?.fija && deLaFrase.x > anterior.x && !cabiaEncima(lineas, i);
  return (
    !laSigue &&
    !/\S[.:,]$/.test(texto) && // pero «cmake .» está entera
    !FALTA_ALGO.test(anterior.texto) &&
    (piezas.length === 0 || (piezas[0]!.fija && piezas.at(-1)!.fija)) &&
    siguiente.tam === tam &&
    (Math.abs(siguiente.x - x) < 1 || (siguiente.x > x && ABRE_ALGO.test(texto))) &&
    y - siguiente.y < 1.5 * tam &&
    (/\p{L}\.$/u.test(anterior.texto) || cabiaEncima(lineas, i + 1))
  );
}

const ABRE_ALGO = /^\\begin\{|\{$/;

/** Un programa puede ir en letra más pequeña que las órdenes que hay en las frases. */
function estaEnLaLetraDeUnaFrase(lineas: readonly LineaDePdf[], i: number): boolean {
  const { tam } = lineas[i]!;
  const deLasFrases = lineas.flatMap(({ paso, piezas = [] }) =>
    paso ? [] : piezas.filter(({ fija }) => fija).map((pieza) => pieza.tam),
  );
  return deLasFrases.length > 0 ? deLasFrases.includes(tam) : tam > 0.75 * lineas[i - 1]!.tam;
}

/** Si el párrafo de una línea se acaba en ella. */
function vaAparte(
  lineas: readonly LineaDePdf[],
  i: number,
  acabaAntes: (i: number) => boolean,
  interlinea = 0,
): boolean {
  const [linea, siguiente] = [lineas[i], lineas[i + 1]];
  if (!linea || !siguiente || acabaAntes(i)) return true;
  // Detrás de «así:» basta con que haya algo más que entre dos renglones.
  const loMenos = linea.texto.endsWith(":") ? 0 : 1.3 * linea.tam;
  return Math.abs(linea.y - siguiente.y) > (interlinea ? Math.max(1.02 * interlinea, loMenos) : 1.5 * linea.tam);
}
