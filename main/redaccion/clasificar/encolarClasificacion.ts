import { leerObjeto } from "../../../comun/objetos.ts";
import { contarClasesDelHorario } from "../../agenda/index.ts";
import { encolarSiNoEsta, fuentesSinMirar, obtenerFuente } from "../../biblioteca/index.ts";
import { cursoReal } from "../../cursos/index.ts";
import { funcionApagada, hayInteligencia } from "../../ia/index.ts";

/** Detrás de leer un material: si no tiene asignatura y hay quien pueda saber la suya, se busca. Dice si se va a buscar. */
export function encolarClasificacion(id: number): boolean {
  const fuente = obtenerFuente(id);
  if (!fuente?.tiene_texto || fuente.estado !== "lista" || fuente.asignatura_id !== null) return false;
  // Una transcripción que no se entiende no dice de qué es la clase.
  if (leerObjeto(fuente.metadatos)["transcripcion_dudosa"]) return false;
  const { estudio_id } = fuente;
  const hayQuienLoSepa = hayInteligencia() || (estudio_id !== null && contarClasesDelHorario(estudio_id) > 0);
  if (hayQuienLoSepa) encolarSiNoEsta("clasificar_fuente", "fuente_id", { fuente_id: id, titulo: fuente.titulo });
  return hayQuienLoSepa;
}

/** Lo que se leyó antes de tener a quien preguntar de qué asignatura era. Devuelve cuántos se van a mirar. */
export function encolarLoQueEsperaba(): number {
  const curso = cursoReal();
  if (curso === null || !hayInteligencia() || funcionApagada("clasificar_fuente")) return 0;
  return fuentesSinMirar(curso).filter(({ id }) => encolarClasificacion(id)).length;
}
