import type { LineaDePdf } from "../renglones/linea.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";
import { RENGLON_DE_TEXTO } from "../renglones/frase.ts";

export const PUNTO = new RegExp(
  String.raw`^(?:∗\s+(?=\p{Lu}\p{L})|[·⋅]\s*(?=[\p{Lu}\d¿¡«"]|\p{Ll}{2})|${PUNTOS}\s*|[–-]\s+)(?=\S)(?![.,;]$|: )`,
  "u",
);

/** «□p → p»: sin su «es necesario» diría otra cosa. Y «□ ≻ e» es lo que un programa tiene delante. */
export const DE_LOGICA = /^□ [≻≺⊢]|^[□⋄](?! )(?:[□⋄♢¬( ]*\p{L} ?(?:[→↔⇒⇔⊃∧∨]|$)|\S+(?: [≤≥=≠<>] |\)$))/u;

/**
 * En un test, el signo de delante dice cuál es la buena, «✓□ Madrid», «▶ b) Madrid», o es una casilla: «□ Sí □ No». El «•» de
 * «• (r) es la tasa» es el de cualquier lista.
 */
export const ES_LA_BUENA = /^(?:[✓✔✗✘✅❌☑☒]|[□☐].+[□☐]|[^\s(•]\s*\(?\s?[a-z]\s?\))/i;

/** «3.», «1.2.», «1.2)», «b)», «b)-», «iii.»: los ejercicios, los artículos y las respuestas de un test van cada uno en su línea. */
export const APARTADO =
  /^(?:(?:\d{1,2}\.)+|(?:(?:\d{1,2}\.)*\d{1,2}|[a-zA-Z]|[ivxIVX]{2,5})\)|(?:i{2,3}|iv|vi{1,3}|ix)\.)[-–]?\s+(?=\S)/;

/** «c.», «(c)» y «(3)» también pueden caer al principio de un renglón por casualidad, pero no detrás del anterior. */
export const LETRA_DE_APARTADO = /^(?:\(?\s?(?=[a-z])|\((?=\d\)))([a-z\d])\s?[.)]\s+(?=\S)/i;

/** «1- Calcula la media»; pero no «2- y 3-metilbutano». */
export const PASO = /^(\d{1,2})-\s+(?=\S)/;

/** «3.1», sin punto detrás o en medio de una frase, sólo numera si lo de antes era «3.» o, si es «3.2», «3.1». */
export const DENTRO_DE_OTRO = /^(\d{1,2})\.(\d{1,2})\.?\s+(?=\p{Lu})/u;

/** Word marca con una «o» de máquina los puntos de la lista que va dentro de otra; con una «u» debajo, son letras. */
export function esVineta(lineas: readonly LineaDePdf[], i: number): boolean {
  const { x } = lineas[i]!;
  const empiezaAlgo = ({ texto, paso, alLado }: LineaDePdf, j: number) =>
    texto === "o" && paso !== null && !alLado && Boolean(lineas[j + 1]?.alLado);
  if (!empiezaAlgo(lineas[i]!, i)) return false;
  const debajo = lineas.flatMap((otra, j) => (otra.paso !== null && Math.abs(otra.x - x) < 1 ? [j] : []));
  // Lo que lleva al lado también puede ser una orden, si en otro punto no lo es.
  return (
    debajo.some((j) => empiezaAlgo(lineas[j]!, j) && lineas[j + 1]!.paso === null) &&
    !debajo.some((j) => /^[^\Wo]$/.test(lineas[j]!.texto))
  );
}

const ASTERISCO = /^[*∗]\s+(?=[«“"¿¡]?\p{L}{2})/u;

/** La «o» de Word, más grande que el texto, puede quedar en su mismo renglón, pero más lejos que una palabra de otra. */
function llevaVineta({ piezas: [primera, segunda] = [], tam }: LineaDePdf): boolean {
  const esLaO = primera?.texto === "o" && primera.fija;
  return Boolean(esLaO && segunda && !segunda.fija && segunda.x - primera.fin > 0.5 * tam);
}

/** «Ejercicio 14» y, debajo, «* Demostrar que…»: ese asterisco dice que es de los difíciles. */
const NUMERADO = /^\p{Lu}\p{L}+ \d{1,3}[.:]?$/u;

/** LaTeX marca así los puntos de la tercera lista, y mucha gente los suyos; uno solo en su margen llama a una nota. */
export function conSusPuntos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const marcadas = lineas.filter(({ texto, paso, alLado }) => !paso && !alLado && ASTERISCO.test(texto));
  const margenes = Map.groupBy(marcadas, ({ x }) => Math.round(x));
  const vaBajoSuNumero = (linea: LineaDePdf) => NUMERADO.test(lineas[lineas.indexOf(linea) - 1]?.texto ?? "");
  const sonPuntos = (suyas: readonly LineaDePdf[]) => suyas.length > 1 && !suyas.every(vaBajoSuNumero);
  const puntos = new Set([...margenes.values()].filter(sonPuntos).flat());
  return lineas.map((linea) => {
    const marca = puntos.has(linea) ? ASTERISCO : llevaVineta(linea) ? /^o / : null;
    return marca ? { ...linea, texto: linea.texto.replace(marca, "• ") } : linea;
  });
}

const UNA_CASILLA = /^[□☐☑☒](?!.*[□☐☑☒])/;

/** «☐ No quiero apuntarme», en un impreso: sin su casilla parecería que es así. Varias seguidas son los puntos de una lista. */
export function esCasillaSola(lineas: readonly LineaDePdf[], i: number): boolean {
  const { texto, x, tam } = lineas[i]!;
  if (!texto.startsWith("☐")) return false;
  // Una página web sigue una opción larga debajo de su casilla.
  const sigueOtra = (linea: LineaDePdf | undefined) => linea && (linea.x > x + tam / 2 || /^\p{Ll}/u.test(linea.texto));
  return [-1, 1].every((lado) => {
    let j = i + lado;
    while (sigueOtra(lineas[j])) j += lado;
    return !UNA_CASILLA.test(lineas[j]?.texto ?? "");
  });
}

const ROMANOS = ["i", "ii", "iii", "iv", "v", "vi", "vii", "viii", "ix", "x"];

function numeroDe({ texto }: LineaDePdf): number {
  const escrito = /^(\d{1,2}|[ivx]{1,4})\.\s/.exec(texto)?.[1];
  const romano = ROMANOS.indexOf(escrito ?? "");
  return romano === -1 ? Number(escrito) : romano + 1;
}

/**
 * «la figura» y, debajo, «2. Se considera», «el capítulo» y «iv. Allí», o «f(1) =» y «0. Luego»: el número con que acaba una
 * frase puede caer al principio de un renglón. El de una lista tiene cerca al que va antes o al que lo sigue.
 */
export function acabaEnNumero(lineas: readonly LineaDePdf[], i: number): boolean {
  const [anterior, linea] = [lineas[i - 1], lineas[i]!];
  const numero = numeroDe(linea);
  const quedaAMedias =
    /(?:\p{Ll}{2},?|[=≠<>≤≥≈])$/u.test(anterior?.texto ?? "") && anterior!.texto.length > RENGLON_DE_TEXTO;
  if (!quedaAMedias || Number.isNaN(numero)) return false;
  const esDeSuLista = (una: LineaDePdf) =>
    Math.abs(numeroDe(una) - numero) === 1 && Math.abs(una.x - linea.x) < linea.tam;
  return !lineas.some(esDeSuLista);
}

/** La «a)» de unas opciones, que van una debajo de otra; la buena puede llevar delante su signo. */
export function empiezaUnaSerie(lineas: readonly LineaDePdf[], i: number): boolean {
  const { x, tam } = lineas[i]!;
  const letraDe = ({ texto }: LineaDePdf) => LETRA_DE_APARTADO.exec(texto)?.[1]?.toLowerCase();
  const sigue = (otra: LineaDePdf) => /^[bc]$/.test(letraDe(otra) ?? "") && Math.abs(otra.x - x) < 0.1 * tam;
  return letraDe(lineas[i]!) === "a" && lineas.slice(i + 1, i + 4).some(sigue);
}

const ANO = /^(?:1\d|20)\d\d(?=:? \S)/;

/** «1492 Colón llega a América» y, debajo, «1512 …»: en una cronología, cada año empieza su renglón. */
export function sigueOtroAno(lineas: readonly LineaDePdf[], i: number): boolean {
  const anoDe = (cual: number) => Number(ANO.exec(lineas[cual]?.texto ?? "")?.[0]);
  const sigue = (cual: number) =>
    anoDe(cual) > anoDe(cual - 1) && Math.abs(lineas[cual]!.x - lineas[cual - 1]!.x) < 0.1 * lineas[cual]!.tam;
  // Dos renglones de un párrafo pueden empezar por un año; tres, no.
  return sigue(i) && (sigue(i - 1) || sigue(i + 1));
}
