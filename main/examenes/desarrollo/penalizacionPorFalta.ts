import type { ModeloDeExamen } from "../../../bridge/contrato/modelos.ts";
import { plegarParaFiltrar } from "../../../comun/texto/textos.ts";

const GENERAL = { porFalta: 0.1, delModelo: false };

export interface PenalizacionPorFalta {
  readonly porFalta: number;
  readonly delModelo: boolean;
}

const DECIMAS = ["una", "dos", "tres", "cuatro", "cinco"];
const EN_CIFRAS = /(\d+(?:[.,]\d+)?)\s*(?:puntos?\s+)?por\s+(?:cada\s+)?falta\b/g;
const EN_LETRAS = new RegExp(`\\b(${DECIMAS.join("|")}) decimas? por (?:cada )?falta\\b`, "g");
const NO_SE_PENALIZAN = [
  /\bno (?:se )?(?:penalizan?|descuentan?|restan?) (?:por )?(?:las )?faltas\b/,
  /\bsin (?:penalizacion|descuento) (?:por )?(?:las )?faltas\b/,
  /\bfaltas (?:de \p{L}+ )?no (?:se )?(?:penalizan|descuentan|restan|cuentan)\b/u,
];
/** Con un tope habría que saber cuál es y cómo se reparte: mejor lo de siempre que una cuenta a medias. */
const CON_TOPE = /falta[^.\n]{0,80}\b(?:maximo|tope|limite|como mucho)\b/;

/** Lo que quita cada falta de lengua, si el examen oficial lo dice de una sola manera. */
export function penalizacionPorFalta(modelo: ModeloDeExamen | null): PenalizacionPorFalta {
  if (modelo === null) return GENERAL;
  const texto = plegarParaFiltrar([modelo.instrucciones, ...modelo.bloques.map(({ pide }) => pide)].join("\n"));
  const cifras = new Set([
    ...Array.from(texto.matchAll(EN_CIFRAS), ([, cifra]) => Number(cifra!.replace(",", "."))),
    ...Array.from(texto.matchAll(EN_LETRAS), ([, cuantas]) => (DECIMAS.indexOf(cuantas!) + 1) / 10),
  ]);
  const noSePenalizan = NO_SE_PENALIZAN.some((patron) => patron.test(texto));
  if (CON_TOPE.test(texto)) return GENERAL;
  if (noSePenalizan) return cifras.size === 0 ? { porFalta: 0, delModelo: true } : GENERAL;
  const [unica = NaN] = cifras;
  return cifras.size === 1 && unica <= 1 ? { porFalta: unica, delModelo: true } : GENERAL;
}
