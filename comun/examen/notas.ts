/** De 0 a 10 con un decimal. La pizca de más es para lo que cae justo en medio. Toda media pasa por aquí antes de escribirse. */
export const notaEnEscala = (nota: number): number => Math.round(Math.min(10, Math.max(0, nota)) * 10 + 1e-8) / 10;
