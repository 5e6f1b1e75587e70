import type { Pieza } from "../formulas/pieza.ts";
import type { LineaDePdf } from "./linea.ts";

/** Lo que ocupa su primera palabra, que en letra de máquina es más ancha que las demás: «$HOME/.nanorc», «http://ine.es». */
export function anchoDeLaPrimera({ texto, x, fin, piezas }: LineaDePdf): number {
  const letras = texto.split(" ", 1)[0]!.length;
  const [primera] = piezas ?? [];
  // Una página web no parte sus fórmulas.
  if (primera?.renglon !== undefined) return finDeFormula(piezas!) - x;
  const esAncha = primera?.fija || /^(?:https?|ftp):/.test(texto);
  const suya = esAncha && primera && primera.texto.length >= letras ? primera : { texto, x, fin };
  return ((suya.fin - suya.x) * letras) / suya.texto.length;
}

const finDeFormula = (piezas: readonly Pieza[]): number => {
  const texto = piezas.findIndex(({ renglon }) => renglon === undefined);
  return piezas[(texto === -1 ? piezas.length : texto) - 1]!.fin;
};
