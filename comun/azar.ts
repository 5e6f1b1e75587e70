/** Números de 0 a 1, como `Math.random`. */
export type Azar = () => number;

/** Una copia barajada; con una fuente sembrada repite siempre el mismo orden. */
export function barajarCon<T>(lista: readonly T[], azar: Azar): T[] {
  const copia = [...lista];
  for (let i = copia.length - 1; i > 0; i--) {
    // El resto deja dentro a las fuentes que dan exactamente 1.
    const otro = Math.floor(azar() * (i + 1)) % (i + 1);
    [copia[i], copia[otro]] = [copia[otro] as T, copia[i] as T];
  }
  return copia;
}

export const barajar = <T>(lista: readonly T[]) => barajarCon(lista, Math.random);
