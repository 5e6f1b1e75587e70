import type { Pluma } from "./pluma.ts";

const ACENTOS: Readonly<Record<string, string>> = {
  "´": "\u0301",
  "`": "\u0300",
  "¨": "\u0308",
  "˜": "\u0303",
  ˆ: "\u0302",
  "¯": "\u0304",
  "¸": "\u0327",
  ˇ: "\u030c",
  "˘": "\u0306",
  "˚": "\u030a",
  "˝": "\u030b",
};

const COMO_SE_TECLEA: Readonly<Record<string, string>> = { "~": "˜", "^": "ˆ" };

/**
 * Muchos PDF de LaTeX dibujan la tilde y su letra por separado: «introducci´on». Un acento grave sólo cuenta dentro de
 * una palabra, porque delante es la comilla del código, y detrás de un nombre como «mi_ruta», la que lo cierra; la virgulilla
 * de «/~ana» es de una dirección y la de «el ~ une», un signo, como el gorro de «[^a-z]», de «[:^upper:]»,
 * de «^FNC» y de la tecla «^C».
 */
export const componerAcentos = (texto: string): string =>
  texto
    .replace(/(?<=\/)˜|(?<!\S)˜(?= [^n])/gi, "~")
    .replace(/(?<=\[:?)ˆ|ˆ(?=[B-DF-HJ-NP-TV-Z][A-Z]{2}|[A-Z](?![\p{L}\p{M}]))/gu, "^")
    .replace(HUECO_DE_TILDE, "")
    .replace(HUECO_EN_MINUSCULA, "")
    .replace(APOSTROFO, "’")
    .replace(ENTRE_TILDES, "'$1'")
    .replace(
      /([´¨˜ˆ¸ˇ˘˝]|(?<=\p{L})(?<!_\p{L}+|(?<![\p{L}\p{M}])`[^`]*)`) ?([a-zıȷ])/giu,
      (original, acento: string, letra: string) => {
        const compuesta = con(letra, acento);
        return compuesta.length === 1 ? compuesta : original;
      },
    );

/** El de «It´s», «I´m», «we´ll» y «you´re», que en un teclado español se escribe con la tilde. */
const APOSTROFO = /(?<=\p{L})´(?=(?:s|m|ll|re)(?![\p{L}\p{M}]))/gu;

/** «´register´»: hay quien entrecomilla con la tilde, y estas letras no la llevan. */
const ENTRE_TILDES = /(?<![\p{L}\p{M}])´([bdfghjkmpqrtvwx][a-z]{2,})´(?!\p{L})/gu;

const SIN_PUNTO: Readonly<Record<string, string>> = { ı: "i", ȷ: "j" };
const con = (letra: string, acento: string): string => ((SIN_PUNTO[letra] ?? letra) + ACENTOS[acento]).normalize("NFC");

/** «x̂», «θ̃»: no hay una letra que los lleve. Detrás de otra, el gorro es el de una potencia, «2ˆn»; y delante de una palabra, el de un patrón: «ˆfoo». */
const GORRO_DE_FORMULA = /(?<![\p{L}\p{N})\]}])([˜ˆ¯])([\p{Lu}\p{Ll}])(?!\p{Ll}{2})/gu;

/**
 * La tilde de una letra ancha va en su centro, y lo que deja delante parece un espacio: «INTRODUCCI ´ON». Lo es seguro
 * que no detrás de una consonante suelta o en la que no acaba ninguna palabra, ni delante de «ñ» o de «-ón».
 */
const HUECO_DE_TILDE =
  /(?<=[BCFGHJKMPQTVWX]|(?<![\p{L}\p{M}])[DLNRSZ]) (?=[´¨] ?[AEOU])|(?<=\p{Lu}) (?=˜ ?N|´ ?ON(?:ES)?\b)/gu;
const HUECO_EN_MINUSCULA =
  /(?<=[bcfghjkmpqtvwx]|(?<![\p{L}\p{M}])[B-DF-HJ-NP-TV-Zdlnrsz]) (?=[´¨] ?[aeou])|(?<=\p{Ll}) (?=˜ ?n|´ ?on(?:es)?\b)/gu;

/** El de delante de una tilde que va en otro trozo: «M ´onica». En minúscula, en catalán es el de dos palabras: «molt ´util»; y siempre, en «X ´es mesurable» y «D ´e o diâmetro». */
const HUECO_TRAS_INICIAL =
  /(?<=(?<![\p{L}\p{M}])[B-DF-HJ-NP-TV-XZ]) (?=[´¨][aeou])(?!´e(?:s(?!\p{L})| (?:os?|uma?) ))/u;

/** La tilde con la que acaba un trozo, que puede ser de la letra que empieza el siguiente. */
export const ULTIMA_TILDE = /[´`¨˜~ˆ^¸ˇ˘˚˝¯]$/;

/** Si el último signo está dibujado encima de lo que sigue es su tilde, aunque el documento lo escriba como «~». */
export function ponerTilde(texto: string, letras: string, seMontan: boolean, enCodigo = false): string | null {
  // El anillo de «Å» también puede pintarse detrás de su letra.
  if (seMontan && texto.endsWith("A") && letras.startsWith("˚")) return `${texto.slice(0, -1)}Å${letras.slice(1)}`;
  const acento = seMontan ? ULTIMA_TILDE.exec(texto)?.[0] : undefined;
  // En una fórmula, sobre otra letra es la flecha de un vector.
  if (!acento || (acento === "~" && !(enCodigo ? /^[nao]/i : /^n/i).test(letras))) return null;
  // El anillo de «Å» y el acento grave, sueltos, son el signo de los grados y una comilla; la raya de «amīcus» es del latín.
  if ((/^[`¯]$/.test(acento) && /^[aeiouyı]/i.test(letras)) || (acento === "˚" && /^[au]/i.test(letras))) {
    const letra = SIN_PUNTO[letras[0]!] ?? letras[0]!;
    return (texto.slice(0, -1) + letra + ACENTOS[acento]! + letras.slice(1)).normalize("NFC");
  }
  const suelta = (COMO_SE_TECLEA[acento] ?? acento) + letras;
  const puesta = componerAcentos(
    suelta.replace(GORRO_DE_FORMULA, (_, gorro: string, letra: string) => con(letra, gorro)),
  );
  if (puesta === suelta) return null;
  const final = texto.slice(-4);
  const sobra = [HUECO_DE_TILDE, HUECO_TRAS_INICIAL].some(
    (hueco) => (final + letras).search(hueco) === final.length - 2,
  );
  return texto.slice(0, sobra ? -2 : -1) + puesta;
}

const TECLA: Readonly<Record<string, string>> = { ˆ: "^", "˜": "~" };
/** Las letras que puede haber entre un acento y la suya, al pintarlos. */
const CERCA = 3;

type Pintada = Pick<Pluma["letras"][number], "str" | "escritas" | "width" | "transform">;

/** TeX vuelve atrás para pintar la letra, y el acento puede empezar donde ella acaba. */
function acentua({ width, transform }: Pintada, letra: Pintada, vaDetras: boolean): boolean {
  const [[, , , tam = 0, x = 0, y = 0], [, , , , suX = 0, suY = 0]] = [transform, letra.transform];
  const sePisan = Math.min(x + width, suX + letra.width) - Math.max(x, suX);
  const vuelveAtras = vaDetras && suX < x && suX > x - tam;
  return Math.abs(suY - y) < tam && (vuelveAtras || sePisan > 0.2 * Math.min(width, letra.width));
}

/** El gorro de «G^AATT» y la virgulilla de «~/datos» van al lado de las letras; los que las acentúan, encima de una. */
export const acentosTecleados = (letras: readonly Pintada[]): Pluma["cifras"] =>
  new Map(
    letras.flatMap((letra, i) => {
      const { str, escritas, width } = letra;
      if (!TECLA[str]) return [];
      const [antes, detras] = [letras.slice(Math.max(0, i - CERCA), i), letras.slice(i + 1, i + 1 + CERCA)];
      // En una lista de acentos es uno de ellos, y dos virgulillas seguidas tacharían lo que las sigue.
      const vaConOtros = [antes.at(-1), detras[0]].some((otra) => /^[´¨˜ˇ˘˙˚¸˝]$/.test(otra?.str ?? ""));
      const tecla = width > 0 && !vaConOtros ? TECLA[str] : undefined;
      const esAcento =
        antes.some((otra) => acentua(letra, otra, false)) || detras.some((otra) => acentua(letra, otra, true));
      return tecla && !esAcento ? [[escritas, [str, tecla]] as const] : [];
    }),
  );
