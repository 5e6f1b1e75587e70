import { setTimeout as esperar } from "node:timers/promises";

/** Lo que contesta Windows mientras otro programa, casi siempre el antivirus, mira lo que se acaba de escribir. */
const LO_TIENE_OTRO: readonly unknown[] = ["EPERM", "EACCES", "EBUSY"];

/** Milisegundos entre un intento y el siguiente; en total, unos ocho segundos. */
const ESPERAS = [20, 50, 100, 200, 400, 800, 1500, 2500, 2500];

export async function insistir<T>(hacer: () => Promise<T>): Promise<T> {
  for (const espera of ESPERAS) {
    try {
      return await hacer();
    } catch (fallo) {
      exigirQueLoTengaOtro(fallo);
    }
    await esperar(espera);
  }
  return hacer();
}

export function insistirDeUnaVez<T>(hacer: () => T): T {
  for (const espera of ESPERAS) {
    try {
      return hacer();
    } catch (fallo) {
      exigirQueLoTengaOtro(fallo);
    }
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, espera);
  }
  return hacer();
}

function exigirQueLoTengaOtro(fallo: unknown): void {
  if (!LO_TIENE_OTRO.includes((fallo as NodeJS.ErrnoException | null)?.code)) throw fallo;
}
