import { orvela } from "../puente.ts";

/** «⌘K» o «Ctrl+K», según el teclado de esta máquina. */
export function rotularAtajo(tecla: string): string {
  const { teclaComando } = orvela.entorno;
  return `${teclaComando}${teclaComando === "⌘" ? "" : "+"}${tecla}`;
}
