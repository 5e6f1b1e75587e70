import { leerAjuste } from "../../datos/index.ts";
import { olvidarSonido } from "./sonido.ts";

export const CLAVE_DEL_PIN = "app.pin";

let bloqueada = false;
const alBloquearse = new Set<() => void>();

export const estaBloqueada = (): boolean => bloqueada;
export const tienePin = (): boolean => Boolean(leerAjuste(CLAVE_DEL_PIN)?.trim());

/** Con un PIN puesto, la aplicación arranca cerrada. */
export function iniciarBloqueo(): void {
  bloqueada = tienePin();
}

/** Apunta lo que hay que recoger en cada bloqueo, en orden, y devuelve cómo quitarlo. */
export function alBloquear(recoger: () => void): () => void {
  alBloquearse.add(recoger);
  return () => void alBloquearse.delete(recoger);
}

/** Bloquea ya y dice si lo ha hecho: sin PIN, o ya bloqueada, no hay nada que hacer. */
export function bloquearApp(): boolean {
  if (bloqueada || !tienePin()) return false;
  bloqueada = true;
  olvidarSonido();
  for (const recoger of alBloquearse) {
    try {
      recoger();
    } catch (fallo) {
      console.error("[bloqueo] al bloquear:", fallo);
    }
  }
  return true;
}

export function abrirBloqueo(): void {
  bloqueada = false;
}
