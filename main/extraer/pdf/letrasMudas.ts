interface Trozo {
  readonly str: string;
  readonly fontName: string;
}

const ESCRITURAS = [
  /[\u0100-\u02af]/,
  /[\u0370-\u03ff]/,
  /[\u0400-\u052f]/,
  /[\u0530-\u058f]/,
  /[\u0590-\u06ff]/,
  /[\u0900-\u0dff]/,
  /[\u3040-\u9fff]/,
  /[\uac00-\ud7af]/,
];

/** Una fuente que no dice sus letras da unas cualesquiera, armenias al lado de coreanas: «Ă뺮˞Պʚ». */
const mezclaEscrituras = (texto: string): boolean =>
  /[\u0180-\u02af\u0530-\u058f]/.test(texto) && ESCRITURAS.filter((letras) => letras.test(texto)).length > 2;

/** Las notas, las claves y los silencios de una partitura suben y cuelgan más que cualquier letra. */
const deUnaPartitura = ({ ascent, descent }: { readonly ascent: number; readonly descent: number }): boolean =>
  ascent > 1.1 && descent < -0.5;
/** Aunque sus notas lleguen como «hhh». */
const PALABRA = /(\p{L})(?!\1)\p{L}{2}/u;

/** Las fuentes de una página de las que no sale nada que se pueda leer. */
export function letrasMudas(
  trozos: readonly Trozo[],
  letras: Readonly<Record<string, { readonly ascent: number; readonly descent: number }>>,
): ReadonlySet<string> {
  const mudas = [...Map.groupBy(trozos, ({ fontName }) => fontName)].filter(
    ([letra, suyos]) =>
      suyos.some(({ str }) => mezclaEscrituras(str)) ||
      (deUnaPartitura(letras[letra]!) && !suyos.some(({ str }) => PALABRA.test(str))),
  );
  return new Set(mudas.map(([letra]) => letra));
}
