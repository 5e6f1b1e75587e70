import type { ComprobacionDePractica, ModoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { consultarUna } from "../../datos/index.ts";
import { estadoEnIngles, type RespuestaPorJuzgar, tieneInglesPendiente } from "../../ingles/index.ts";

interface RespuestaDePractica extends RespuestaPorJuzgar {
  readonly modo: ModoDeExamen;
  readonly pregunta_id: number | null;
  readonly explicacion_snapshot: string | null;
  readonly cita_snapshot: string | null;
}

/** Si está bien, cuál era y por qué. En inglés no se enseña nada hasta que se compruebe en español. */
export function comprobarEnPractica(id: number): ComprobacionDePractica {
  const respuesta = consultarUna<RespuestaDePractica>(
    `SELECT e.modo, r.pregunta_id, r.idioma, r.respuesta, r.correcta_snapshot, r.respuesta_es, r.idioma_paso,
       r.idioma_veredicto, r.explicacion_snapshot, r.cita_snapshot
     FROM respuestas r JOIN examenes e ON e.id = r.examen_id WHERE r.id = ?`,
    id,
  );
  if (!respuesta) throw new ErrorDeUso("Esa pregunta ya no está.");
  if (respuesta.modo !== "practica") throw new ErrorDeUso("En modo examen no se ve el resultado hasta el final.");
  const idioma = estadoEnIngles(respuesta);
  if (idioma?.pendiente) return { acertada: false, correcta: null, explicacion: "", cita_origen: null, idioma };
  if (respuesta.pregunta_id !== null && tieneInglesPendiente(respuesta.pregunta_id, id)) {
    throw new ErrorDeUso(
      "Esta pregunta la tienes en inglés sin comprobar en otra práctica. Compruébala o sigue allí primero.",
    );
  }
  const { respuesta: elegida, correcta_snapshot: correcta } = respuesta;
  return {
    acertada: correcta !== null && elegida === correcta,
    correcta: correcta === null ? null : Number(correcta),
    explicacion: respuesta.explicacion_snapshot ?? "",
    cita_origen: respuesta.cita_snapshot,
    ...(idioma && { idioma }),
  };
}
