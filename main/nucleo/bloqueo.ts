/**
 * Keeps one in-memory flag, false on load, behind a getter and setter.
 */
let bloqueada = false;

export const estaBloqueada = (): boolean => bloqueada;

export function ponerBloqueada(valor: boolean): void {
  bloqueada = valor;
}
