/** Parte de cada trozo en la que se busca dónde cortar. */
const MARGEN = 0.05;

/** Reparte una grabación en trozos, cortando donde menos se habla para no partir una palabra. */
export function partirEnSilencios(bloques: readonly Float32Array[], maximo: number): Float32Array[][] {
  const trozos: Float32Array[][] = [];
  let trozo: Float32Array[] = [];
  let largo = 0;
  let corte = { despuesDe: 0, volumen: Infinity };
  for (const bloque of bloques) {
    if (trozo.length > 0 && largo + bloque.length > maximo) {
      trozos.push(trozo.slice(0, corte.despuesDe));
      trozo = trozo.slice(corte.despuesDe);
      largo = trozo.reduce((suma, { length }) => suma + length, 0);
      corte = { despuesDe: 0, volumen: Infinity };
    }
    trozo.push(bloque);
    largo += bloque.length;
    if (largo < maximo * (1 - MARGEN)) continue;
    const volumen = bloque.reduce((mayor, muestra) => Math.max(mayor, Math.abs(muestra)), 0);
    if (volumen <= corte.volumen) corte = { despuesDe: trozo.length, volumen };
  }
  return trozo.length > 0 ? [...trozos, trozo] : trozos;
}
