import { leerObjeto } from "../../../comun/objetos.ts";
import { contarClasesDelHorario } from "../../agenda/index.ts";
import { encolarTrabajo, obtenerFuente } from "../../biblioteca/index.ts";
import { hayInteligencia } from "../../ia/index.ts";

/** Detrás de leer un material: si no tiene asignatura y hay quien pueda saber la suya, se busca. */
export function encolarClasificacion(id: number): void {
  const fuente = obtenerFuente(id);
  if (!fuente?.tiene_texto || fuente.estado !== "lista" || fuente.asignatura_id !== null) return;
  // Una transcripción que no se entiende no dice de qué es la clase.
  if (leerObjeto(fuente.metadatos)["transcripcion_dudosa"]) return;
  const { estudio_id } = fuente;
  const hayQuienLoSepa = hayInteligencia() || (estudio_id !== null && contarClasesDelHorario(estudio_id) > 0);
  if (hayQuienLoSepa) encolarTrabajo("clasificar_fuente", { fuente_id: id, titulo: fuente.titulo });
}
