import { AlmacenDeBorradores, limpiarError } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

/**
 * Cómo está lo escrito. «pendiente» es que aún no se ha mandado lo último; «cerrado», que el examen ya está entregado,
 * dejado o corrigiéndose, y no admite más.
 */
export type Guardado =
  | { readonly que: "guardado" | "pendiente" | "guardando" | "cerrado" }
  | { readonly que: "fallo"; readonly porque: string };

type Respuestas = readonly string[];

const claveDe = (examen: number) => `desarrollo:${examen}`;

/** Lo escrito que el núcleo todavía no ha dicho que tenga. No se lo lleva ni un fallo, ni un bloqueo, ni un corte. */
export const respuestasSinGuardar = (examen: number): Respuestas | undefined =>
  AlmacenDeBorradores.getState().borradores[claveDe(examen)] as Respuestas | undefined;

export const apuntarRespuestas = (examen: number, respuestas: Respuestas): void =>
  AlmacenDeBorradores.getState().poner(claveDe(examen), respuestas);

/** Para un examen que ya no se puede seguir escribiendo. */
export const olvidarRespuestas = (examen: number): void => AlmacenDeBorradores.getState().olvidar(claveDe(examen));

const enCamino = new Map<number, Promise<Guardado>>();

/** Manda lo que quede sin guardar, detrás de lo que ya esté en camino: si se adelantara, quedaría lo viejo. */
export function guardarRespuestas(examen: number): Promise<Guardado> {
  const antes = enCamino.get(examen) ?? Promise.resolve();
  const ahora = antes.then(() => mandar(examen));
  enCamino.set(examen, ahora);
  return ahora;
}

async function mandar(id: number): Promise<Guardado> {
  const respuestas = respuestasSinGuardar(id);
  if (!respuestas) return { que: "guardado" };
  try {
    if (!(await orvela.desarrollo.guardar({ id, respuestas }))) return { que: "cerrado" };
  } catch (fallo) {
    return { que: "fallo", porque: limpiarError(fallo) };
  }
  // Mientras se guardaba se ha podido seguir escribiendo.
  if (respuestasSinGuardar(id) !== respuestas) return { que: "pendiente" };
  olvidarRespuestas(id);
  return { que: "guardado" };
}
