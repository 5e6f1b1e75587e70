import { AlmacenDelCurso, irAAsignatura, pedirConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Lleva a lo que va a caer en una asignatura, que puede ser de un curso que ya no es el que se ve. */
export async function verPrevision(asignatura: number): Promise<void> {
  const ficha = await pedirConAviso(() => orvela.asignaturas.obtener(asignatura));
  if (!ficha) return;
  const { activo, activar } = AlmacenDelCurso.getState();
  if (ficha.estudio_id !== activo?.id) await activar(ficha.estudio_id);
  irAAsignatura(asignatura, "caer");
}
