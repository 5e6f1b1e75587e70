import { ErrorDeUso } from "../../comun/errores.ts";
import { escribirAjuste, leerAjuste } from "../datos/index.ts";
import { calcularHuellaDePin, comprobarHuella, crearLimitadorDeIntentos } from "../nucleo/index.ts";

const CLAVE_DEL_CANDADO = "diario.candado";

/** Sólo en memoria: con PIN, cada arranque empieza cerrado. */
let diarioDesbloqueado = false;
/** Abrirlo y cambiar su PIN gastan los mismos intentos. */
const limitadorDelDiario = crearLimitadorDeIntentos();

export const hayCandado = (): boolean => Boolean(leerAjuste(CLAVE_DEL_CANDADO)?.trim());
export const diarioAbierto = (): boolean => diarioDesbloqueado || !hayCandado();

export function exigirDiarioAbierto(): void {
  if (!diarioAbierto()) throw new ErrorDeUso("El Diario está cerrado. Pon el PIN para abrirlo.");
}

export function cerrarDiario(): void {
  diarioDesbloqueado = false;
}

/** Dice si se ha abierto. */
export function abrirDiario(pin: string): boolean {
  const vale = probarPinDelDiario(pin);
  if (vale) diarioDesbloqueado = true;
  return vale;
}

/** Sin uno nuevo, lo quita. Quien sabe el que hay lo tiene abierto. */
export function cambiarCandado(actual: string, nuevo: string | null): void {
  if (!probarPinDelDiario(actual)) throw new ErrorDeUso("Ese no es tu PIN.");
  escribirAjuste(CLAVE_DEL_CANDADO, nuevo === null ? "" : calcularHuellaDePin(nuevo));
  diarioDesbloqueado = true;
}

const probarPinDelDiario = (pin: string): boolean =>
  !hayCandado() || limitadorDelDiario.probar(() => comprobarHuella(pin, leerAjuste(CLAVE_DEL_CANDADO)));
