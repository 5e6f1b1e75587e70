/*
 * Locks the app after a chosen stretch without use or sound. The minutes are stored as a setting,
 * limited to the values in MINUTOS_DE_BLOQUEO, and read again on each check, so a change takes
 * effect at the next one.
 */
import { ErrorDeUso } from "../../../comun/errores.ts";
import { MINUTOS_DE_BLOQUEO } from "../../../comun/candado.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { bloquearApp } from "./bloqueo.ts";
import { estaBloqueada, tienePin } from "./estado.ts";
import { estaSonando, segundosSinSonido } from "./sonido.ts";

const CLAVE_DE_LOS_MINUTOS = "app.pin_minutos";
const MINUTOS_POR_DEFECTO = 15;

const sePuedeElegir = (minutos: number) => MINUTOS_DE_BLOQUEO.some((admitidos) => admitidos === minutos);

export function leerMinutosDeBloqueo(): number {
  const minutos = Number(leerAjuste(CLAVE_DE_LOS_MINUTOS) ?? MINUTOS_POR_DEFECTO);
  // A stored text that is no number becomes NaN, matches no option and falls back to 15.
  return sePuedeElegir(minutos) ? minutos : MINUTOS_POR_DEFECTO;
}

export function ponerMinutosDeBloqueo(minutos: number): void {
  if (!sePuedeElegir(minutos)) throw new ErrorDeUso("Ese tiempo no es uno de los que se pueden elegir.");
  escribirAjuste(CLAVE_DE_LOS_MINUTOS, String(minutos));
}

/** Bloquea si nadie ha tocado el ordenador, ni ha escuchado nada, en los minutos elegidos. */
export function vigilarInactividad(segundosSinUso: number, ahora = Date.now()): boolean {
  if (estaBloqueada() || !tienePin()) return false;
  const minutos = leerMinutosDeBloqueo();
  if (minutos === 0 || estaSonando(ahora)) return false;
  // The more recent of use and sound counts: with 5 minutes chosen, 400 idle seconds and sound 299
  // seconds ago do not lock.
  return Math.min(segundosSinUso, segundosSinSonido(ahora)) >= minutos * 60 && bloquearApp();
}
