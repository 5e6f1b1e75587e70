/*
 * Sets, checks and removes the PIN and its recovery code. The database holds their hashes plus the
 * count of failed attempts, and both kinds of check go through one limiter. Success changes the
 * lock state kept in estado.ts.
 */
import type { CambioDePin } from "../../../bridge/contrato/app.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { borrarAjuste, escribirAjuste, escribirAjustes, leerAjuste } from "../../datos/index.ts";
import { abrirBloqueo, CLAVE_DEL_PIN, tienePin } from "./estado.ts";
import {
  calcularHuella,
  calcularHuellaDePin,
  comprobarHuella,
  generarCodigoDeRecuperacion,
  normalizarCodigo,
} from "./huellas.ts";
import { type AlmacenDeIntentos, crearLimitadorDeIntentos } from "./limitador.ts";

const CLAVE_DEL_CODIGO = "app.pin_codigo";
const CLAVE_DE_LA_ESPERA = "app.pin_espera";

/** Los fallos quedan guardados: cerrar y volver a abrir la aplicación no ahorra la espera. */
const esperaGuardada: AlmacenDeIntentos = {
  // Missing or malformed fields count as 0 and negatives are raised to 0, so a damaged entry means
  // no wait.
  leer() {
    const { fallos, noAntesDe } = leerObjeto(leerAjuste(CLAVE_DE_LA_ESPERA));
    return {
      fallos: Number.isSafeInteger(fallos) ? Math.max(0, Number(fallos)) : 0,
      noAntesDe: Number.isFinite(noAntesDe) ? Math.max(0, Number(noAntesDe)) : 0,
    };
  },
  escribir({ fallos, noAntesDe }) {
    // No failures is stored as no entry at all.
    if (fallos === 0 && noAntesDe === 0) borrarAjuste(CLAVE_DE_LA_ESPERA);
    else escribirAjuste(CLAVE_DE_LA_ESPERA, JSON.stringify({ fallos, noAntesDe }));
  },
};

/** Uno para las tres puertas: fallar en una también cuenta para las otras. */
const limitador = crearLimitadorDeIntentos(esperaGuardada);

export function desbloquearApp(pin: string, ahora?: number): boolean {
  // Without a PIN the limiter is not touched.
  const abre = !tienePin() || esElPin(pin, ahora);
  if (abre) abrirBloqueo();
  return abre;
}

/** Pone, cambia o quita el PIN. El código de recuperación sólo se ve aquí. */
export function cambiarPin({ actual, nuevo }: CambioDePin, ahora?: number): { codigo: string | null } {
  // A wrong current PIN counts as a failure, and during a wait the limiter throws its own error
  // instead.
  if (tienePin() && !esElPin(actual ?? "", ahora)) throw new ErrorDeUso("Ese no es tu PIN.");
  if (!nuevo?.trim()) {
    quitarPin();
    return { codigo: null };
  }
  // Hashing also validates, so a malformed PIN throws before the old one is overwritten.
  const huella = calcularHuellaDePin(nuevo);
  const codigo = generarCodigoDeRecuperacion();
  // PIN and code are written in one call. The code is hashed without its hyphens, the form in
  // which quitarPinConCodigo compares it.
  escribirAjustes([
    [CLAVE_DEL_PIN, huella],
    [CLAVE_DEL_CODIGO, calcularHuella(normalizarCodigo(codigo))],
  ]);
  abrirBloqueo();
  return { codigo };
}

export function quitarPinConCodigo(escrito: string, ahora?: number): boolean {
  if (!tienePin()) return true;
  const codigo = normalizarCodigo(escrito);
  const vale = limitador.probar(
    () => codigo.length === 16 && comprobarHuella(codigo, leerAjuste(CLAVE_DEL_CODIGO)),
    ahora,
  );
  if (vale) quitarPin();
  return vale;
}

const esElPin = (pin: string, ahora?: number) =>
  limitador.probar(() => comprobarHuella(pin, leerAjuste(CLAVE_DEL_PIN)), ahora);

/**
 * The code goes with the PIN it could remove, and the app opens because no PIN is left to open it
 * with.
 */
function quitarPin(): void {
  borrarAjuste(CLAVE_DEL_PIN);
  borrarAjuste(CLAVE_DEL_CODIGO);
  abrirBloqueo();
}
