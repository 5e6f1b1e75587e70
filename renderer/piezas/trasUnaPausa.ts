/**
 * Pide algo cuando se deja de teclear; `sigue` dice si lo que llega es de lo último que se ha escrito. Devuelve cómo
 * dejarlo, para el `return` de un efecto.
 */
export function trasUnaPausa(pausa: number, pedir: (sigue: () => boolean) => unknown): () => void {
  let vigente = true;
  const espera = setTimeout(() => void pedir(() => vigente), pausa);
  return () => {
    vigente = false;
    clearTimeout(espera);
  };
}
