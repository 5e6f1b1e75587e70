import { AlmacenDelCurso, pedirConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

/** Una asignatura puede ser de un curso que ya no es el que se ve: pasa a él. Dice si la asignatura sigue estando. */
export async function abrirElCursoDe(asignatura: number): Promise<boolean> {
  const ficha = await pedirConAviso(() => orvela.asignaturas.obtener(asignatura));
  if (!ficha) return false;
  const { activo, activar } = AlmacenDelCurso.getState();
  if (ficha.estudio_id !== activo?.id) await activar(ficha.estudio_id);
  return true;
}
