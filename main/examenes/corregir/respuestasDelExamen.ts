import type { Confianza } from "../../../bridge/contrato/examenes.ts";
import { consultarTodas } from "../../datos/index.ts";
import type { RespuestaPorJuzgar } from "../../ingles/index.ts";
import { TARJETA_VIVA } from "../../tarjetas/index.ts";
import { DE_QUE_ASIGNATURA_ERA } from "../tituloDelTema.ts";

/** Una respuesta con todo lo que hace falta para corregirla y para explicarla después. */
export interface RespuestaGuardada extends RespuestaPorJuzgar {
  readonly respuesta_id: number;
  readonly pregunta_id: number | null;
  readonly orden: number;
  readonly enunciado: string;
  readonly opciones: string | null;
  /** Lo que se decidió al corregir; nada si está en blanco o no cuenta. */
  readonly correcta: 0 | 1 | null;
  readonly explicacion: string | null;
  readonly cita_origen: string | null;
  readonly enunciado_es: string | null;
  readonly tema_id: number | null;
  readonly tema_titulo: string | null;
  readonly segundos: number;
  readonly para_revisar: 0 | 1;
  readonly confianza: Confianza | null;
  readonly en_repaso: 0 | 1;
  readonly apunte_id: number | null;
  readonly fuente_id: number | null;
}

/** El material del que sale cada pregunta sólo se ofrece si se puede abrir: que no sea de otro curso. */
export const respuestasDelExamen = (examen: number): RespuestaGuardada[] =>
  consultarTodas<RespuestaGuardada>(
    `SELECT r.id AS respuesta_id, r.pregunta_id, COALESCE(r.orden, 0) AS orden,
       COALESCE(r.enunciado_snapshot, '') AS enunciado, r.opciones_snapshot AS opciones, r.respuesta, r.correcta_snapshot,
       r.correcta, r.explicacion_snapshot AS explicacion, r.cita_snapshot AS cita_origen, r.idioma, r.respuesta_es,
       r.idioma_paso, r.idioma_veredicto, r.enunciado_es_snapshot AS enunciado_es, r.tema_id_snapshot AS tema_id,
       COALESCE(r.tema_titulo_snapshot, t.titulo) || ${DE_QUE_ASIGNATURA_ERA} AS tema_titulo,
       COALESCE(r.segundos, 0) AS segundos, r.para_revisar, r.confianza, p.apunte_id, f.id AS fuente_id,
       EXISTS (SELECT 1 FROM tarjetas WHERE pregunta_id = r.pregunta_id AND ${TARJETA_VIVA}) AS en_repaso
     FROM respuestas r JOIN examenes e ON e.id = r.examen_id
     LEFT JOIN preguntas p ON p.id = r.pregunta_id
     LEFT JOIN apuntes a ON a.id = p.apunte_id
     LEFT JOIN temas t ON t.id = r.tema_id_snapshot
     LEFT JOIN fuentes f ON f.id = COALESCE(p.fuente_id, a.fuente_id)
       AND (f.estudio_id IS NULL OR f.estudio_id = e.estudio_id)
     WHERE r.examen_id = ? ORDER BY r.orden, r.id`,
    examen,
  );
