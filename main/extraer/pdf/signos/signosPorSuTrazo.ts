import type { PDFPageProxy } from "unpdf/pdfjs";
import { fuenteDe } from "./fuente.ts";
import { type Letra, medir, NUMEROS, trazadoDe } from "./signosAltos.ts";

/** De lo que un Mac da por su número, lo que sí puede ser una sola raya. */
const SON_RAYAS = /^[-_~|\s]$/;
const ANCHO_DEL_MENOS = 400;
/** Una raya de puntas redondas no tiene más números. */
const LARGO_DE_UNA_RAYA = 64;

/**
 * Un Mac numera los signos según salen, y al que no sabe nombrar lo da por el de su número: los espacios de Word por «#», y los
 * guiones por «=». La raya se conoce por su trazado, que es de una sola parte; al espacio, el lector no le encuentra ninguno.
 */
export function signoPorSuNumero(pagina: PDFPageProxy, letra: string, signo: Letra): string | undefined {
  const { unicode, fontChar, originalCharCode, width } = signo;
  const loDaPorSuNumero = unicode === String.fromCharCode(originalCharCode) && !SON_RAYAS.test(unicode);
  if (originalCharCode > 126 || !loDaPorSuNumero) return undefined;
  const { name = "", type, missingFile } = fuenteDe(pagina, letra) ?? {};
  // Word llama así a todas las suyas, y el signo que les falta es el que dice.
  const esDeMac = type === "TrueType" && !missingFile && /^(?!ABCDEE)[A-Z]{6}\+/.test(name);
  if (esDeMac && fontChar === unicode) return " ";
  if (!esDeMac && unicode !== "!") return undefined;
  const [ancho, alto] = medidasDeUnaParte(trazadoDe(pagina, letra, signo));
  if (ancho > 3 * alto) return width < ANCHO_DEL_MENOS ? "-" : "−";
  return unicode === "!" && alto > 3 * ancho ? "|" : undefined;
}

/** Lo que ocupa un trazado, si es de una sola parte. */
function medidasDeUnaParte(trazado: ArrayLike<number> = []): readonly [ancho: number, alto: number] {
  const [xs, ys]: [number[], number[]] = [[], []];
  if (trazado.length === 0 || trazado.length > LARGO_DE_UNA_RAYA) return [0, 0];
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    if (i > 0 && trazado[i] === 0) return [0, 0];
    for (let j = 1; j < NUMEROS[trazado[i]!]!; j += 2) {
      xs.push(trazado[i + j]!);
      ys.push(trazado[i + j + 1]!);
    }
  }
  return [Math.max(...xs) - Math.min(...xs), Math.max(...ys) - Math.min(...ys)];
}

/** Los que más salen de la fuente de los acentos y los puntos suspensivos, con lo que ocupan de ancho y hasta dónde suben. */
const DEL_EDITOR = [
  ["˙", 333, 0.62],
  ["⋮", 333, 0.76],
  ["•", 304, 0.38],
  ["→", 410, 0.07],
  ["≜", 549, 0.86],
  ["⋃", 660, 0.75],
] as const;

/** Un Mac numera los signos del editor de ecuaciones de Word según salen: se conocen por su forma. */
export function signoDelEditor(pagina: PDFPageProxy, letra: string, signo: Letra): string | undefined {
  if (!/^[!-/]$/.test(signo.unicode) || !/MT-?Extra$/.test(fuenteDe(pagina, letra)?.name ?? "")) return undefined;
  const arriba = medir(pagina, letra, signo)?.arriba ?? 0;
  return DEL_EDITOR.find(([, ancho, sube]) => ancho === Math.round(signo.width) && Math.abs(arriba - sube) < 0.02)?.[0];
}
