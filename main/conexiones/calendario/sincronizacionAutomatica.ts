import { escribirAjuste, estaAbiertaLaBase, leerAjuste } from "../../datos/index.ts";
import { conectadaConGoogle } from "../google/permiso.ts";
import { pararLlamadas, permitirLlamadas } from "./llamarCalendario.ts";
import { sincronizandoCalendario, sincronizarCalendario } from "./sincronizar.ts";
import { esperarLosTurnos } from "./turnos.ts";

const AUTOMATICO = "google.calendario_auto";
const AL_ARRANCAR = 60_000;
const CADA_CUANTO = 10 * 60_000;
const COMO_MUCHO = 3_600_000;

let reloj: NodeJS.Timeout | undefined;
let espera = CADA_CUANTO;

export const calendarioAutomatico = (): boolean => leerAjuste(AUTOMATICO) !== "0";

export function ponerCalendarioAutomatico(si: boolean): void {
  escribirAjuste(AUTOMATICO, si ? "1" : "0");
  ponerElReloj();
}

export function arrancarSincronizacion(): void {
  permitirLlamadas();
  ponerElReloj();
}

/** Al volver, nada sigue escribiendo lo que Google conteste: puede que los datos ya sean otros. */
export async function pararSincronizacion(): Promise<void> {
  quitarElReloj();
  pararLlamadas();
  await esperarLosTurnos();
}

function quitarElReloj(): void {
  clearTimeout(reloj);
  reloj = undefined;
}

function ponerElReloj(): void {
  quitarElReloj();
  espera = CADA_CUANTO;
  if (calendarioAutomatico()) reloj = setTimeout(() => void darVuelta(), AL_ARRANCAR);
}

async function darVuelta(): Promise<void> {
  const este = reloj;
  await sincronizarSola();
  if (reloj === este) reloj = setTimeout(() => void darVuelta(), espera); // si no, se ha parado o ha vuelto a empezar
}

async function sincronizarSola(): Promise<void> {
  if (!estaAbiertaLaBase() || !conectadaConGoogle() || sincronizandoCalendario()) return;
  try {
    await sincronizarCalendario({ deFondo: true });
    espera = CADA_CUANTO;
  } catch (fallo) {
    espera = Math.min(espera * 2, COMO_MUCHO);
    console.error("[google] sincronización automática:", fallo);
  }
}

/** Una vuelta ahora, sin esperar a la que toca. */
export async function sincronizarSiToca(): Promise<void> {
  if (calendarioAutomatico()) await sincronizarSola();
}
