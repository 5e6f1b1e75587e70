import { guardarLoPendiente } from "../avisos.ts";
import { cerrarBloqueo, darPorGuardado, estaBloqueada, tienePin } from "./estado.ts";
import { olvidarSonido } from "./sonido.ts";

const alBloquearse = new Set<() => void>();

/** Apunta lo que hay que recoger en cada bloqueo, en orden, y devuelve cómo quitarlo. */
export function alBloquear(recoger: () => void): () => void {
  alBloquearse.add(recoger);
  return () => void alBloquearse.delete(recoger);
}

/**
 * Bloquea ya y dice si lo ha hecho: sin PIN, o ya bloqueada, no hay nada que hacer. Lo que se recoge (el diario se cierra,
 * la ventana se recarga) espera a que las páginas guarden, o se perdería lo último que se escribió.
 */
export function bloquearApp(): boolean {
  if (estaBloqueada() || !tienePin()) return false;
  cerrarBloqueo();
  olvidarSonido();
  void guardarLoPendiente().then(recogerTodo);
  return true;
}

function recogerTodo(): void {
  darPorGuardado();
  for (const recoger of alBloquearse) {
    try {
      recoger();
    } catch (fallo) {
      console.error("[bloqueo] al bloquear:", fallo);
    }
  }
}
