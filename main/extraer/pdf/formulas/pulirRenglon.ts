import { contarCombinaciones } from "../../exponentes.ts";
import { componerAcentos } from "../signos/acentos.ts";

const CON_SUELTOS = /[´`¨˜ˆ¸ˇ˘]/;

/** Los puntos que en un índice llenan el renglón se quedan en cuatro. */
export function pulirRenglon(texto: string): string {
  const conAcentos = CON_SUELTOS.test(texto) ? componerAcentos(texto) : texto;
  const sinGuia = tienePuntosDeGuia(conAcentos) ? conAcentos.replace(/(?:\s*\.){5,}/g, " .... ") : conAcentos;
  const sinHuecos = sinGuia.replace(LETRAS_SUELTAS, (letras) => letras.replaceAll(" ", ""));
  return (
    contarCombinaciones(sinHuecos)
      .replace(/\/ ?∈|∈\//g, "∉")
      .replaceAll("˚A", "Å")
      .replace(/([ıȷ])([\u0301\u0302\u0304])/g, (_, letra, tilde) => `${letra === "ı" ? "i" : "j"}${tilde}`.normalize())
      .replaceAll("ˊı", "í") // el acento de las fórmulas de una página web es otro signo
      .replace(/(?<!\p{L})(?:lım|mın|ınf)(?!\p{L})/gu, (limite) => limite.replace("ı", "í"))
      .replace(/↦(?:−?→|⟶)/g, "↦")
      .replaceAll("⨛", "∫\u0305")
      .replaceAll("⨜", "∫\u0332")
      // La «A» de LATEX sube, y la «E» de XELATEX está del revés: ni una potencia, ni varias palabras.
      .replace(/L\^A ?T/g, "LAT")
      .replace(/\bX ?E ?(?=(?:LA)?TEX(?!\p{Lu}))/gu, "XE")
      .replace(/(?<=[([{]) (?=[∑∏∐⋃⋂^]|\p{L}\p{M})/gu, "")
      .replace(/\s+/g, " ")
      .trim()
  );
}

/** En un renglón chino o japonés muy estirado, cada letra parece una palabra: «这 在 第». */
const LETRAS_SUELTAS = /(?:[\u3001-\u30ff\u4e00-\u9fff] ){3,}/g;

/** Los que llevan la vista del título de un índice a su página. */
export const tienePuntosDeGuia = (texto: string): boolean => texto.includes(".....") || texto.includes(". . . . .");
