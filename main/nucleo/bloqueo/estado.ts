import { leerAjuste } from "../../datos/index.ts";

export const CLAVE_DEL_PIN = "app.pin";
/** Lo más que espera una página a guardar lo que tenía a medias. */
const PLAZO_PARA_GUARDAR = 1000;

let bloqueada = false;
let guardandoHasta = 0;

export const tienePin = (): boolean => Boolean(leerAjuste(CLAVE_DEL_PIN)?.trim());
export const estaBloqueada = (): boolean => bloqueada;

/** Recién bloqueada, las páginas todavía guardan lo que el estudiante estaba escribiendo. */
export const seEstaGuardando = (): boolean => Date.now() < guardandoHasta;

/** Con un PIN puesto, la aplicación arranca cerrada. */
export function iniciarBloqueo(): void {
  bloqueada = tienePin();
  guardandoHasta = 0;
}

export function cerrarBloqueo(): void {
  bloqueada = true;
  guardandoHasta = Date.now() + PLAZO_PARA_GUARDAR;
}

export function darPorGuardado(): void {
  guardandoHasta = 0;
}

export function abrirBloqueo(): void {
  bloqueada = false;
}
