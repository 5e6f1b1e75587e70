import type { PaginaLeida } from "./lectorDePaginas.ts";

/** En una página de fórmulas no llegan a tanto. */
const MUCHAS_MUDAS = 0.3;

/** De tantas de sus letras no se sabe cuáles son que las demás, sueltas, no dicen nada. */
export function esIlegible({ plano }: PaginaLeida): boolean {
  // oxlint-disable-next-line no-control-regex
  const mudas = plano.match(/[\u0001-\u0008\u000e-\u001f\ufffd]/g)?.length ?? 0;
  return mudas > 100 && mudas > MUCHAS_MUDAS * plano.replace(/\s/g, "").length;
}

export const GARABATOS =
  "Este PDF no dice qué letra es cada uno de sus signos, y lo que sale de él son garabatos. Volver a intentarlo daría lo " +
  "mismo: pásale el reconocimiento de texto con otro programa y sube el resultado.";

/** «JHNáÖM» no lo es, con mayúsculas por en medio. */
const PALABRA = /(?<!\p{L})(?:\p{L}?\p{Ll}{2,}|\p{Lu}{3,}|\p{Lo}+)(?!\p{L})/gu;

/** Sus letras no están casi nunca en palabras, y muchas no se sabe ni cuáles son. En unas fórmulas pasa sólo lo primero. */
export function sonGarabatos(texto: string, sinLetra: number): boolean {
  if (sinLetra < 10) return false;
  const largoDe = (patron: RegExp) => (texto.match(patron) ?? []).reduce((suma, trozo) => suma + trozo.length, 0);
  const signos = largoDe(/[^\s\d|.-]+/g);
  return sinLetra > 0.01 * signos && largoDe(PALABRA) < 0.35 * signos;
}
