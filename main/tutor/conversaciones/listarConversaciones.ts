import type { Conversacion, FiltroDeConversaciones } from "../../../bridge/contrato/orvela.ts";
import { cursoActivo, esCursoDeEjemplo } from "../../cursos/index.ts";
import { consultarTodas, ejecutar, enTransaccionDeLaBase, escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { diarioAbierto } from "../../diario/index.ts";
import { conversacionDelMovil } from "./conversaciones.ts";

const CURSO_PUESTO = "conversaciones.curso_puesto";

/**
 * La última que se tuvo, primero. Las que no son de ningún curso salen en todos menos en el de ejemplo. Las últimas se
 * buscan por el número de sus mensajes: para comparar las fechas se leería todo lo hablado en años.
 */
export function listarConversaciones(
  filtro: FiltroDeConversaciones = null,
  curso = cursoActivo(),
  limite = 50,
): Conversacion[] {
  const movil = conversacionDelMovil();
  ponerCursoAConversaciones(movil);
  return consultarTodas<Conversacion>(
    `WITH cuentas AS MATERIALIZED (
       SELECT c.id, COUNT(m.id) AS cuantos, MAX(m.id) AS ultimo
       FROM conversaciones c LEFT JOIN mensajes m ON m.conversacion_id = c.id
       WHERE (c.estudio_id = @curso OR ${esCursoDeEjemplo(curso) ? "0" : "c.estudio_id IS NULL"})
         AND c.del_diario <= @conDiario
         AND CASE WHEN @filtro IS NULL THEN 1 WHEN @filtro = 'ninguna' THEN c.asignatura_id IS NULL
           ELSE c.asignatura_id IS @filtro END
       GROUP BY c.id
     ), ultimas AS (
       SELECT * FROM cuentas WHERE cuantos = 0
       UNION ALL SELECT * FROM (SELECT * FROM cuentas WHERE cuantos > 0 ORDER BY ultimo DESC LIMIT @limite)
     )
     SELECT c.*, a.nombre AS asignatura_nombre, c.id = @movil AS del_movil, cuantos, m.creado_en AS ultimo
     FROM ultimas CROSS JOIN conversaciones c ON c.id = ultimas.id LEFT JOIN asignaturas a ON a.id = c.asignatura_id
       LEFT JOIN mensajes m ON m.id = ultimas.ultimo
     ORDER BY COALESCE(m.creado_en, c.creado_en) DESC, c.id DESC LIMIT @limite`,
    { filtro, curso, limite, movil, conDiario: Number(diarioAbierto()) },
  );
}

/** Las de antes de que hubiera cursos toman el suyo, una sola vez. La del móvil no lo tiene nunca. */
function ponerCursoAConversaciones(movil: number): void {
  ejecutar("UPDATE conversaciones SET estudio_id = NULL WHERE id = ? AND estudio_id IS NOT NULL", movil);
  if (leerAjuste(CURSO_PUESTO) === "1") return;
  const reales = consultarTodas<{ id: number }>("SELECT id FROM estudios WHERE es_ejemplo = 0 LIMIT 2");
  if (reales.length === 0) return;
  const sinCurso = "estudio_id IS NULL AND del_diario = 0 AND id <> ?";
  enTransaccionDeLaBase(() => {
    ejecutar(
      `UPDATE conversaciones SET estudio_id = (SELECT estudio_id FROM asignaturas a WHERE a.id = asignatura_id)
       WHERE asignatura_id IS NOT NULL AND ${sinCurso}`,
      movil,
    );
    if (reales.length === 1) {
      ejecutar(`UPDATE conversaciones SET estudio_id = ? WHERE ${sinCurso}`, reales[0]!.id, movil);
    }
    escribirAjuste(CURSO_PUESTO, "1");
  });
}
