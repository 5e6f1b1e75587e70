import { azarConSemilla } from "../../../../../comun/azar.ts";
import type { EjercicioDeEstadistica } from "../ejercicio.ts";
import { ejercicioDeDobleEntrada } from "./dobleEntrada.ts";
import { ejercicioDeParejas } from "./parejas.ts";

/** Unos datos sin dispersión, o que no caben en una fracción exacta, no dan ejercicio: se pasa a la semilla siguiente. */
export function ejercicioDeRelacion(k: number): EjercicioDeEstadistica | null {
  const azar = azarConSemilla(6151 * k + 29);
  try {
    return k % 2 === 1 ? ejercicioDeParejas(k, azar) : ejercicioDeDobleEntrada(k, azar);
  } catch (fallo) {
    if (fallo instanceof RangeError) return null;
    throw fallo;
  }
}
