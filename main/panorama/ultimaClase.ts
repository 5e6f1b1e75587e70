import type { UltimaClase } from "../../bridge/contrato/plan.ts";
import { finDelDia, hoy } from "../../comun/tiempo/fechas.ts";
import { apuntesDeFuente, disponibilidadDeGrabacion } from "../biblioteca/index.ts";
import { consultarUna } from "../datos/index.ts";
import { PREGUNTA_EN_EL_BANCO } from "../examenes/index.ts";

type Clase = Omit<
  UltimaClase,
  "fechaEsDeLaClase" | "apunteId" | "apuntes" | "preguntas" | "tarjetas" | "tarjetasHoy" | "escuchar"
> & { readonly fechaEsDeLaClase: 0 | 1 };

/** Las que se grabaron, y todo lo que trae los minutos en que se dijo cada cosa. */
const ES_UNA_CLASE = "(f.tipo IN ('plaud', 'audio') OR f.tiempos IS NOT NULL)";
const SU_DIA =
  "CASE WHEN f.fecha_material GLOB '[0-9][0-9][0-9][0-9]-[0-9][0-9]-[0-9][0-9]*' THEN substr(f.fecha_material, 1, 10) END";

/** La clase más reciente del curso, con lo que ya ha salido de ella. */
export function ultimaClase(curso: number, ahora = new Date()): UltimaClase | null {
  const clase = consultarUna<Clase>(
    `SELECT f.id AS fuenteId, COALESCE(NULLIF(f.titulo, ''), NULLIF(f.nombre_original, ''), 'Clase sin título') AS titulo,
       f.tipo, f.estado, COALESCE(${SU_DIA}, date(f.creado_en, 'localtime')) AS fecha, ${SU_DIA} IS NOT NULL AS fechaEsDeLaClase,
       f.asignatura_id AS asignaturaId, a.nombre AS asignaturaNombre, a.color AS asignaturaColor, f.tema_id AS temaId
     FROM fuentes f LEFT JOIN asignaturas a ON a.id = f.asignatura_id
     WHERE f.estudio_id = ? AND ${ES_UNA_CLASE} ORDER BY fecha DESC, f.creado_en DESC, f.id DESC LIMIT 1`,
    curso,
  );
  if (!clase) return null;
  const apuntes = apuntesDeFuente(clase.fuenteId);
  return {
    ...clase,
    fechaEsDeLaClase: clase.fechaEsDeLaClase === 1,
    apunteId: apuntes[0]?.id ?? null,
    apuntes: apuntes.length,
    ...loQueHaSalido(
      curso,
      clase.fuenteId,
      apuntes.map(({ id }) => id),
      ahora,
    ),
    escuchar: apuntes.length > 0 && disponibilidadDeGrabacion(clase.fuenteId).disponible,
  };
}

function loQueHaSalido(
  curso: number,
  fuente: number,
  apuntes: readonly number[],
  ahora: Date,
): Pick<UltimaClase, "preguntas" | "tarjetas" | "tarjetasHoy"> {
  const suyas = "(fuente_id = @fuente OR apunte_id IN (SELECT value FROM json_each(@apuntes)))";
  const susTarjetas = `estudio_id = @curso AND suspendida = 0 AND archivada_en IS NULL
    AND (apunte_id IN (SELECT value FROM json_each(@apuntes)) OR pregunta_id IN (SELECT id FROM preguntas WHERE ${suyas}))`;
  return consultarUna<Pick<UltimaClase, "preguntas" | "tarjetas" | "tarjetasHoy">>(
    `SELECT
       (SELECT COUNT(*) FROM preguntas WHERE estudio_id = @curso AND ${PREGUNTA_EN_EL_BANCO} AND ${suyas}) AS preguntas,
       (SELECT COUNT(*) FROM tarjetas WHERE ${susTarjetas}) AS tarjetas,
       (SELECT COUNT(*) FROM tarjetas WHERE ${susTarjetas} AND vence_en <= @limite) AS tarjetasHoy`,
    { curso, fuente, apuntes: JSON.stringify(apuntes), limite: finDelDia(hoy(ahora)).toISOString() },
  )!;
}
