import type { EstadoDeExamen, ModoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { consultarUna } from "../../datos/index.ts";

interface RespuestaEnSuExamen {
  readonly estudio_id: number | null;
  readonly asignatura_id: number | null;
  readonly modo: ModoDeExamen;
  readonly estado: EstadoDeExamen;
  readonly sin_volver: 0 | 1;
  readonly posicion: number;
  readonly orden: number | null;
  readonly respuesta: string | null;
}

export function exigirRespuesta(id: number): RespuestaEnSuExamen {
  const respuesta = consultarUna<RespuestaEnSuExamen>(
    `SELECT e.estudio_id, e.asignatura_id, e.modo, e.estado, e.sin_volver, e.posicion, r.orden, r.respuesta
     FROM respuestas r JOIN examenes e ON e.id = r.examen_id WHERE r.id = ?`,
    id,
  );
  if (!respuesta) throw new ErrorDeUso("Esa pregunta ya no está en ningún examen.");
  return respuesta;
}

export const estaCerrado = ({ estado }: RespuestaEnSuExamen): boolean =>
  estado === "corregido" || estado === "abandonado";

/** En una práctica, contestar enseña la correcta. */
export const yaSeHaVisto = ({ modo, respuesta }: RespuestaEnSuExamen): boolean =>
  modo === "practica" && Boolean(respuesta);

/** En un examen sin volver atrás sólo se toca la pregunta abierta. */
export function exigirAbierta({ sin_volver, posicion, orden }: RespuestaEnSuExamen, siYaPaso: string): void {
  const donde = orden ?? -1;
  if (!sin_volver || donde === posicion) return;
  const motivo = donde < posicion ? siYaPaso : "esa pregunta todavía no te ha salido.";
  throw new ErrorDeUso(`Este examen es sin volver atrás: ${motivo}`);
}
