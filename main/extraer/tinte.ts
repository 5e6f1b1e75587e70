/** Lo que un color se aparta del gris, de 0 a 255. */
export const tinteDe = (canales: readonly number[]): number => Math.max(...canales) - Math.min(...canales);

/** Con más, lo escrito o lo repasado en él destaca. */
export const VIVO = 64;

/** Los dos signos de cada canal: «ff», «c0», «00». */
export const canalesDe = (hexadecimal: string): readonly number[] =>
  (hexadecimal.match(/[\da-f]{2}/gi) ?? []).map((canal) => parseInt(canal, 16));
