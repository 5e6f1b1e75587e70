import type { PosicionDeTema } from "../../bridge/contrato/temas.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { ejecutar, enTransaccionDeLaBase } from "../datos/index.ts";
import { DOS_NIVELES, PADRE_DE_OTRA, renumerarTemas, temasDeAsignatura } from "./temas.ts";

/** Los temas que no se nombran se quedan donde estaban. */
export function reordenarTemas(asignatura: number, orden: readonly PosicionDeTema[]): void {
  comprobarOrden(new Map(temasDeAsignatura(asignatura).map(({ id, padre_id }) => [id, padre_id])), orden);
  enTransaccionDeLaBase(() => {
    for (const { id, padre_id, orden: puesto } of orden) {
      ejecutar("UPDATE temas SET padre_id = ?, orden = ? WHERE id = ?", padre_id, puesto, id);
    }
    renumerarTemas(asignatura);
  });
}

/**
 * Juzga cómo quedaría todo, no cada movimiento por separado: un tema puede bajar a subtema en el mismo cambio en que
 * los suyos salen.
 */
function comprobarOrden(padres: Map<number, number | null>, orden: readonly PosicionDeTema[]): void {
  if (new Set(orden.map(({ id }) => id)).size < orden.length) throw new ErrorDeUso("Hay temas repetidos en el orden");
  const propios = new Set(padres.keys());
  for (const { id, padre_id } of orden) padres.set(id, padre_id);
  const conSubtemas = new Set(padres.values());

  for (const { id, padre_id } of orden) {
    if (!propios.has(id)) throw new ErrorDeUso("Ese tema no es de esta asignatura");
    if (padre_id === null) continue;
    if (padre_id === id) throw new ErrorDeUso("Un tema no puede colgar de sí mismo");
    if (!propios.has(padre_id)) throw new ErrorDeUso(PADRE_DE_OTRA);
    if (padres.get(padre_id) !== null) throw new ErrorDeUso(DOS_NIVELES);
    if (conSubtemas.has(id)) {
      throw new ErrorDeUso("Ese tema tiene subtemas dentro. Sácalos primero, o mueve el tema entero.");
    }
  }
}
