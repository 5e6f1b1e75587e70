/** Donde hay una, la letra suelta en negrita es un vector o una matriz. */
export const FORMULA = /\p{Sm}|′|(?<![\p{L}\d])\p{L}\p{M}*(?:[_^][\p{L}\d(]|\(\ufdd0\p{L}\ufdd1)/u;
const SUELTA =
  /^(?:[^\p{L}\p{N}]*(?:\p{L}|(?!Ex)\p{Lu}\p{M}*[\p{Lu}α-ωvwx])\p{M}*(?:_\p{L}{1,3})?\d{0,2}[^\p{L}\p{N}]*|[\s\p{S}\p{P}]*[01][\s\p{S}\p{P}]*)$/u;

/** «v × w» y «v̂ŵ» también son vectores, y no algo que destaque. */
const PRODUCTO_DE_VECTORES =
  /^[\s(]*(?:\p{L}\p{M}*(?:\s*[×·⋅]\s*\p{L}\p{M}*)+|(?:\p{L}[\u0302\u20d7]){2,})[\s).,\p{M}]*$/u;

export const esDeUnaFormula = (antes: string, trozo: string, despues: string, hayFormula: boolean): boolean =>
  /[_^]\(?$/.test(antes) ||
  /^(?:_|\p{M})/u.test(despues) ||
  PRODUCTO_DE_VECTORES.test(trozo.normalize("NFD")) ||
  (SUELTA.test(trozo) && (hayFormula || /\p{L}\($/u.test(antes)));

/**
 * Un programa copiado en una frase, «\usepackage[…]{tabla}» o «0.5\width», lleva en negrita los nombres de sus órdenes, y uno
 * leído como texto, «6 \item Pan», los de cada renglón.
 */
const esDeUnPrograma = (antes: string, trozo: string, despues: string): boolean =>
  /\\\s?$|#$/.test(antes) ||
  (antes.endsWith("{") && despues.startsWith("}")) ||
  (/(?:^|\s)\\\S+$/.test(trozo) && (/[{[]$/.test(trozo) || /^(?:[{[]|\\\p{L})/u.test(despues))) ||
  (/^\\\S+$/.test(trozo) && /(?:[\p{L}\p{N}}]|^\d+ )$/u.test(antes));

/** El número de una nota, o lo que se pone en el sitio de un dibujo. */
const LLAMADA = /^\s*\[(?:\d{1,3}|fórmula|imagen)\]\s*$/;

/** El volumen de «Phys. Rev. Lett. **19** (1967) 1264» o de «Software, **22**.» */
const esDeUnaRevista = (antes: string, trozo: string, despues: string): boolean =>
  /^\s*\d{1,4}\s*$/.test(trozo) &&
  (/^\s*(?:\(\d|[,:;]\s*(?:\d|pp?\b))/.test(despues) || (/,\s*$/.test(antes) && /^[.(]/.test(despues)));

/** Va en negrita porque así se escriben una orden, una llamada o una cita, y no porque importe más que lo demás. */
export const esDeOtraCosa = (antes: string, trozo: string, despues: string): boolean =>
  LLAMADA.test(trozo) || esDeUnPrograma(antes, trozo, despues) || esDeUnaRevista(antes, trozo, despues);
