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

/** Las que van mucho más allá. */
const DE_GEORGIA: Readonly<Record<number, string>> = { 774: "ff", 775: "ffi" };
const DE_PT_SANS: Readonly<Record<number, string>> = { 541: "–", 542: "—", 543: "‘", 544: "’", 713: "fi" };

/** PT Sans lleva las que no se teclean en inglés en el orden de Unicode, con la «é» donde otras tienen los puntos suspensivos. */
const ULTIMA_TECLADA = 0x61;
const HASTA_LATIN_1 = 0x3e;

function signoDe({ originalCharCode: numero }: Letra, fuente = ""): string {
  const esPtSans = /PTSans/.test(fuente);
  const esDeLatin1 = esPtSans && numero > ULTIMA_TECLADA && numero + HASTA_LATIN_1 <= 0xff;
  if (esDeLatin1) return String.fromCharCode(numero + HASTA_LATIN_1);
  const lejana = esPtSans ? DE_PT_SANS[numero] : /Georgia/.test(fuente) ? DE_GEORGIA[numero] : undefined;
  return lejana ?? (esPtSans && numero > ULTIMA_TECLADA ? undefined : DIBUJOS[numero - PRIMERO]) ?? SIN_SABER;
}

/**
 * Quien los numera según salen usa también los tres primeros, y el 3 puede ser cualquiera: aquí hay uno cada pocas letras, y lo
 * demás son sobre todo letras.
 */
function loPrueba(letras: readonly Letra[]): boolean {
  const signos = letras.map((letra) => signoDe(letra));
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
  const suyas = [...pintadas].filter(([nombre, letras]) => {
    const { type, name = "" } = fuenteDe(pagina, nombre) ?? {};
    const deLasCorrientes = letras.filter(({ originalCharCode }) => originalCharCode < PRIMERO + DIBUJOS.length);
    return (
      type === "CIDFontType2" &&
      !TIENE_OTRO.test(name) &&
      letras.every(llegaSuNumero) &&
      deLasCorrientes.length >= CASI_TODAS * letras.length
    );
  });
  if (suyas.some(([, letras]) => loPrueba(letras))) conocidos.add(pagina.commonObjs);
  if (!conocidos.has(pagina.commonObjs)) return new Map();
  return new Map(
    suyas.map(([nombre, letras]) => {
      const fuente = fuenteDe(pagina, nombre)?.name;
      return [nombre, letras.map((letra) => [letra, signoDe(letra, fuente)] as const)];
    }),
  );
}

const llegaSuNumero = ({ unicode, originalCharCode }: Letra): boolean =>
  originalCharCode >= PRIMERO && unicode === String.fromCharCode(originalCharCode);
