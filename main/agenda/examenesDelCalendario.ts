import type { ProximoExamen } from "../../bridge/contrato/eventos.ts";
import { contarDiasEntre, diaDeUnaFecha, hoy, sumarDias, textoDeDias } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, consultarUna, ejecutar } from "../datos/index.ts";
import { datosDeVigente, VIGENTE } from "./eventos.ts";

const SIGUE_EN_PIE = `e.borrado_en IS NULL AND ${VIGENTE}`;

interface ExamenConFechas {
  readonly id: number;
  readonly titulo: string;
  readonly inicio: string;
  readonly fin: string | null;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}

/** El examen que antes llega; uno de varios días que ya ha empezado es hoy, y el de esta mañana ya no cuenta. */
export function proximoExamen(curso: number, ahora = new Date()): ProximoExamen | null {
  const dia = hoy(ahora);
  const examenes = consultarTodas<ExamenConFechas>(
    `SELECT e.id, e.titulo, e.inicio, e.fin, a.nombre AS asignatura_nombre, a.color AS asignatura_color
     FROM eventos e LEFT JOIN asignaturas a ON a.id = e.asignatura_id
     WHERE e.estudio_id = @curso AND e.tipo = 'examen' AND ${SIGUE_EN_PIE} ORDER BY e.inicio, e.id LIMIT 40`,
    { curso, ...datosDeVigente(ahora) },
  );
  const [primero] = examenes
    .map((examen) => {
      const empieza = diaDeUnaFecha(examen.inicio);
      return { examen, acaba: diaDeUnaFecha(examen.fin ?? examen.inicio), dia: empieza < dia ? dia : empieza };
    })
    .filter(({ acaba }) => acaba >= dia)
    .toSorted((a, b) => a.dia.localeCompare(b.dia) || a.examen.id - b.examen.id);
  if (!primero) return null;
  const dias = contarDiasEntre(dia, primero.dia);
  const { id: eventoId, titulo, asignatura_nombre, asignatura_color } = primero.examen;
  return { eventoId, titulo, dia: primero.dia, dias, cuando: textoDeDias(dias), asignatura_nombre, asignatura_color };
}

export interface ExamenOEntrega {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly titulo: string;
  readonly inicio: string;
  readonly tipo: "examen" | "entrega";
  readonly todo_el_dia: 0 | 1;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}
const PROXIMO = `SELECT e.id, e.asignatura_id, e.titulo, e.inicio, e.tipo, e.todo_el_dia,
    a.nombre AS asignatura_nombre, a.color AS asignatura_color
  FROM eventos e LEFT JOIN asignaturas a ON a.id = e.asignatura_id`;
export const examenesYEntregasProximos = (curso: number, ahora: Date, dias: number): ExamenOEntrega[] =>
  consultarTodas<ExamenOEntrega>(
    `${PROXIMO} WHERE e.estudio_id = @curso AND e.tipo IN ('examen', 'entrega') AND e.inicio < @limite
       AND ${SIGUE_EN_PIE} ORDER BY e.inicio, e.id`,
    { curso, limite: sumarDias(hoy(ahora), dias + 1), ...datosDeVigente(ahora) },
  );

export const proximoExamenDeAsignatura = (asignatura: number, ahora: Date): ExamenOEntrega | null =>
  consultarUna<ExamenOEntrega>(
    `${PROXIMO} WHERE e.asignatura_id = @asignatura AND e.tipo = 'examen' AND ${SIGUE_EN_PIE}
     ORDER BY e.inicio, e.id LIMIT 1`,
    { asignatura, ...datosDeVigente(ahora) },
  );

/** Lo que hay que saber de un examen para decidir si se mira solo qué va a caer en él. */
interface ExamenDelCalendario {
  readonly id: number;
  readonly titulo: string;
  readonly inicio: string;
  readonly tipo: string;
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly borrado: 0 | 1;
  readonly vigente: 0 | 1;
  readonly prevision_sola_en: string | null;
}
const RESUMEN = `SELECT e.id, e.titulo, e.inicio, e.tipo, e.asignatura_id, e.estudio_id, e.prevision_sola_en,
    e.borrado_en IS NOT NULL AS borrado, ${VIGENTE} AS vigente
  FROM eventos e`;

/** También el de uno borrado: lo que se hacía para él tiene que enterarse. */
export const examenDelEvento = (id: number, ahora = new Date()): ExamenDelCalendario | null =>
  consultarUna<ExamenDelCalendario>(`${RESUMEN} WHERE e.id = @id`, { id, ...datosDeVigente(ahora) });

export const examenesHasta = (curso: number, ahora: Date, dias: number): ExamenDelCalendario[] =>
  consultarTodas<ExamenDelCalendario>(
    `${RESUMEN} WHERE e.estudio_id = @curso AND e.tipo = 'examen' AND e.inicio < @limite AND ${SIGUE_EN_PIE}
     ORDER BY e.inicio, e.id LIMIT 50`,
    { curso, limite: sumarDias(hoy(ahora), dias + 1), ...datosDeVigente(ahora) },
  );

export const marcarPrevisionSola = (id: number): void =>
  void ejecutar("UPDATE eventos SET prevision_sola_en = datetime('now') WHERE id = ?", id);

export const desmarcarPrevisionSola = (id: number): void =>
  void ejecutar("UPDATE eventos SET prevision_sola_en = NULL WHERE id = ?", id);
