import type { PDFPageProxy } from "unpdf/pdfjs";
import { fuenteDe } from "./fuente.ts";
import { SIN_SABER } from "./signosEnBlanco.ts";

interface Letra {
  readonly unicode: string;
  readonly originalCharCode: number;
}

/** El orden en que las fuentes corrientes de Windows llevan sus dibujos, desde el 3, que es el espacio. */
const PRIMERO = 3;
const DIBUJOS = Array.from(
  " !\"#$%&'()*+,-./0123456789:;<=>?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[\\]^_`abcdefghijklmnopqrstuvwxyz{|}~" +
    "ÄÅÇÉÑÖÜáàâäãåçéèêëíìîïñóòôöõúùûü†°¢£§•¶ß®©™´¨≠ÆØ∞±≤≥¥µ∂∑∏π∫ªºΩæø¿¡¬√ƒ≈∆«»…ÀÃÕŒœ–—“”‘’÷◊ÿŸ⁄\u0001‹›ﬁﬂ‡·‚„‰" +
    "ÂÊÁËÈÍÎÏÌÓÔ",
);

/** Otras los llevan en el orden de Unicode: lo que va de cada número a su letra, en las que se teclean en inglés y en las demás. */
const EN_SU_ORDEN = [
  [/PTSans/, 29, 62],
  [/Aller$/, 33, 69],
] as const;
const PRIMERA_CON_TILDE = 0xc0;

/** Las que van mucho más allá. */
const LEJANAS: readonly (readonly [RegExp, Readonly<Record<number, string>>])[] = [
  [/Georgia/, { 774: "ff", 775: "ffi" }],
  [/PTSans/, { 541: "–", 542: "—", 543: "‘", 544: "’", 713: "fi" }],
  [/Aller-Italic/, { 434: "fi", 435: "fl", 436: "ffi" }],
  [/Aller$/, { 342: "‘", 343: "’", 345: "“", 346: "”", 421: "fi", 422: "fl" }],
];

/** Qué signo es cada número de una fuente. */
function lectorDe(fuente: string): (letra: Letra) => string {
  const lejanas = LEJANAS.find(([nombre]) => nombre.test(fuente))?.[1];
  const suOrden = EN_SU_ORDEN.find(([nombre]) => nombre.test(fuente));
  return ({ originalCharCode: numero }) => {
    const lejana = lejanas?.[numero];
    if (lejana || !suOrden || numero === PRIMERO) return lejana ?? DIBUJOS[numero - PRIMERO] ?? SIN_SABER;
    const [, teclada, otra] = suOrden;
    if (numero + teclada < 0x7f) return String.fromCharCode(numero + teclada);
    return numero + otra >= PRIMERA_CON_TILDE && numero + otra <= 0xff ? String.fromCharCode(numero + otra) : SIN_SABER;
  };
}

/**
 * Quien los numera según salen usa también los tres primeros, y el 3 puede ser cualquiera: aquí hay uno cada pocas letras, y lo
 * demás son sobre todo letras.
 */
function loPrueba(letras: readonly Letra[]): boolean {
  const signos = letras.map(lectorDe(""));
  const [espacios, deLetra] = [/^ $/, /^\p{L}$/u].map((cual) => signos.filter((signo) => cual.test(signo)).length);
  return espacios! > signos.length / 20 && deLetra! > (signos.length - espacios!) / 2;
}

/** Calibri y las que salieron con ella los llevan en otro orden. */
const TIENE_OTRO = /Calibri|Cambria|Candara|Consolas|Constantia|Corbel/;

/** Una «ffi» o un signo raro pueden estar mucho más allá que las demás. */
const CASI_TODAS = 0.9;

/** Los documentos que llaman así a sus letras: en otra fuente, o en otra página, puede haber sólo una palabra. */
const conocidos = new WeakSet<object>();

/**
 * Hay PDF que no dicen cuáles son sus letras, y de cada una llega el número de su dibujo: por «La nota» llega «/D\u0003QRWD». Qué
 * son las de cada fuente, si es de ésos.
 */
export function letrasPorSuNumero<L extends Letra>(
  pagina: PDFPageProxy,
  pintadas: ReadonlyMap<string, readonly L[]>,
): ReadonlyMap<string, readonly (readonly [L, string])[]> {
  const numeradas = [...pintadas].flatMap(([nombre, letras]) => {
    const { type, name = "" } = fuenteDe(pagina, nombre) ?? {};
    if (type !== "CIDFontType2" || TIENE_OTRO.test(name) || !letras.every(llegaSuNumero)) return [];
    const signoDe = lectorDe(name);
    const suyas = letras.map((letra) => [letra, signoDe(letra)] as const);
    const seSaben = suyas.filter(([, signo]) => signo !== SIN_SABER);
    return seSaben.length < CASI_TODAS * letras.length ? [] : [[nombre, suyas] as const];
  });
  if (numeradas.some(([nombre]) => loPrueba(pintadas.get(nombre)!))) conocidos.add(pagina.commonObjs);
  return new Map(conocidos.has(pagina.commonObjs) ? numeradas : []);
}

const llegaSuNumero = ({ unicode, originalCharCode }: Letra): boolean =>
  originalCharCode >= PRIMERO && unicode === String.fromCharCode(originalCharCode);
