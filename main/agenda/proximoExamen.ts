import type { ProximoExamen } from "../../bridge/contrato/eventos.ts";
import { ahoraLocalIso, contarDiasEntre, diaAnterior, diaDeUnaFecha, hoy } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, consultarUna } from "../datos/index.ts";

interface ExamenDelCalendario {
  readonly id: number;
  readonly titulo: string;
  readonly inicio: string;
  readonly fin: string | null;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}

/** El examen que antes llega; uno de varios días que ya ha empezado es hoy. */
export function proximoExamen(curso: number, ahora = new Date()): ProximoExamen | null {
  const dia = hoy(ahora);
  const examenes = consultarTodas<ExamenDelCalendario>(
    `SELECT e.id, e.titulo, e.inicio, e.fin, a.nombre AS asignatura_nombre, a.color AS asignatura_color
     FROM eventos e LEFT JOIN asignaturas a ON a.id = e.asignatura_id
     WHERE e.estudio_id = ? AND e.tipo = 'examen' AND e.borrado_en IS NULL AND COALESCE(e.fin, e.inicio) >= ?
     ORDER BY e.inicio, e.id LIMIT 40`,
    curso,
    diaAnterior(dia),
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

interface EventoProximo {
  readonly id: number;
  readonly asignatura_id: number | null;
  readonly titulo: string;
  readonly inicio: string;
  readonly tipo: "examen" | "entrega";
  readonly todo_el_dia: 0 | 1;
}

/** Lo que todavía no ha acabado: un día entero vale hasta que acaba el día, y lo que tiene hora, hasta su hora. */
const VIGENTE = `borrado_en IS NULL
  AND COALESCE(fin, inicio) >= CASE todo_el_dia WHEN 1 THEN @hoy ELSE @ahora END`;

export const examenesYEntregasProximos = (curso: number, ahora: Date, dias: number): EventoProximo[] => {
  const limite = new Date(ahora);
  limite.setDate(limite.getDate() + dias + 1);
  return consultarTodas<EventoProximo>(
    `SELECT id, asignatura_id, titulo, inicio, tipo, todo_el_dia FROM eventos
     WHERE estudio_id = @curso AND tipo IN ('examen', 'entrega') AND inicio < @limite AND ${VIGENTE}
     ORDER BY inicio, id`,
    { curso, limite: hoy(limite), hoy: hoy(ahora), ahora: ahoraLocalIso(ahora) },
  );
};

export const proximoExamenDeAsignatura = (asignatura: number, ahora: Date): EventoProximo | null =>
  consultarUna<EventoProximo>(
    `SELECT id, asignatura_id, titulo, inicio, tipo, todo_el_dia FROM eventos
     WHERE asignatura_id = @asignatura AND tipo = 'examen' AND ${VIGENTE} ORDER BY inicio, id LIMIT 1`,
    { asignatura, hoy: hoy(ahora), ahora: ahoraLocalIso(ahora) },
  );

const textoDeDias = (dias: number) => (dias === 0 ? "hoy" : dias === 1 ? "mañana" : `en ${dias} días`);
