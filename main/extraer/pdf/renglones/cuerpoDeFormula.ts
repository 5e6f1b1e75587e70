import type { PDFPageProxy } from "unpdf/pdfjs";
import { esTrazada } from "../dibujos/letrasTrazadas.ts";
import { prestadas } from "../formulas/letrasPrestadas.ts";
import type { Ecuacion } from "../formulas/pintadasPorLetras.ts";
import { estaEn } from "../formulas/recortadas.ts";
import { fuenteDe } from "../signos/fuente.ts";
import type { TrozoDePdf } from "./linea.ts";
import { masFrecuente } from "./masFrecuente.ts";

const DE_FORMULA = /\+(?:KaTeX|MathJax)_/;

/** Lo que crece la letra de las fórmulas al lado de la del texto. */
const AGRANDADA = 1.21;

export const vaEnFormula = (pagina: PDFPageProxy, { fontName }: TrozoDePdf): boolean =>
  fontName !== undefined && (esTrazada(fontName) || DE_FORMULA.test(fuenteDe(pagina, fontName)?.name ?? ""));

/**
 * En una página web, la letra de las fórmulas es mayor que la del texto en el que van, y una sola en su renglón no es un
 * título. Las raíces y los paréntesis que se dibujan también son de ellas.
 */
export function conSuCuerpo<T extends TrozoDePdf>(
  trozos: readonly T[],
  pagina: PDFPageProxy,
  ecuaciones: readonly Ecuacion[],
): readonly T[] {
  const deOtra = prestadas(trozos, (trozo) => vaEnFormula(pagina, trozo));
  const deFormula = new Set(
    trozos.filter((trozo) => {
      const { fontName, transform, width = 0 } = trozo;
      const [medio, altura] = [transform[4]! + width / 2, transform[5]! + 0.25 * transform[3]!];
      return (
        fontName === undefined ||
        vaEnFormula(pagina, trozo) ||
        deOtra.has(trozo) ||
        ecuaciones.some(({ sitio }) => estaEn(sitio, medio, altura))
      );
    }),
  );
  const tamDe = ({ transform }: TrozoDePdf) => Math.round(10 * transform[3]!) / 10;
  const tamanos = new Map<number, number>();
  for (const trozo of trozos) {
    if (!deFormula.has(trozo)) tamanos.set(tamDe(trozo), (tamanos.get(tamDe(trozo)) ?? 0) + trozo.str.length);
  }
  const mayor = () => Math.max(...trozos.filter((trozo) => vaEnFormula(pagina, trozo)).map(tamDe));
  // En una página sin texto, el de las demás.
  const cuerpo = masFrecuente(tamanos) || mayor() / AGRANDADA || Infinity;
  return trozos.map((trozo) => (deFormula.has(trozo) ? { ...trozo, cuerpo: Math.min(cuerpo, tamDe(trozo)) } : trozo));
}
