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

const signoDe = ({ originalCharCode }: Letra): string => DIBUJOS[originalCharCode - PRIMERO] ?? SIN_SABER;

/**
 * Quien los numera según salen usa también los tres primeros, y el 3 puede ser cualquiera: aquí hay uno cada pocas letras, y lo
 * demás son sobre todo letras.
 */
function loPrueba(letras: readonly Letra[]): boolean {
  const signos = letras.map(signoDe);
  const [espacios, deLetra] = [/^ $/, /^\p{L}$/u].map((cual) => signos.filter((signo) => cual.test(signo)).length);
  return espacios! > signos.length / 20 && deLetra! > (signos.length - espacios!) / 2;
}

/** Calibri y las que salieron con ella los llevan en otro orden. */
const TIENE_OTRO = /Calibri|Cambria|Candara|Consolas|Constantia|Corbel/;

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
    return type === "CIDFontType2" && !TIENE_OTRO.test(name) && letras.every(llegaSuNumero);
  });
  if (suyas.some(([, letras]) => loPrueba(letras))) conocidos.add(pagina.commonObjs);
  if (!conocidos.has(pagina.commonObjs)) return new Map();
  return new Map(suyas.map(([nombre, letras]) => [nombre, letras.map((letra) => [letra, signoDe(letra)] as const)]));
}

const llegaSuNumero = ({ unicode, originalCharCode }: Letra): boolean =>
  originalCharCode >= PRIMERO && originalCharCode < 0x102 && unicode === String.fromCharCode(originalCharCode);
