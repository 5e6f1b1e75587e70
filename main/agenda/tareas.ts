import { ErrorDeUso } from "../../comun/errores.ts";
import { ejecutar, normalizarValor } from "../datos/index.ts";

const LARGO_DEL_TITULO = 200;
const NORMAL = 2;

export interface TareaNueva {
  readonly titulo: string;
  readonly vence_en?: string | null;
  readonly detalle?: string | null;
  /** 1 alta, 2 normal, 3 baja. */
  readonly prioridad?: number;
  readonly minutos_estimados?: number | null;
  readonly asignatura_id?: number | null;
  readonly estudio_id?: number | null;
  readonly origen?: "a_mano" | "ia" | "calendario" | "aviso";
}

export function crearTarea(tarea: TareaNueva): number {
  const titulo = tarea.titulo.trim();
  if (titulo === "") throw new ErrorDeUso("A la tarea le falta el título.");
  if (tarea.vence_en && !/^\d{4}-\d{2}-\d{2}/.test(tarea.vence_en)) {
    throw new ErrorDeUso("Esa fecha de vencimiento no la entiendo.");
  }
  return ejecutar(
    `INSERT INTO tareas (titulo, vence_en, detalle, prioridad, minutos_estimados, asignatura_id, estudio_id, origen)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
    titulo.slice(0, LARGO_DEL_TITULO),
    tarea.vence_en ?? null,
    normalizarValor(tarea.detalle),
    Math.min(3, Math.max(1, Math.round(tarea.prioridad ?? NORMAL))),
    tarea.minutos_estimados ?? null,
    tarea.asignatura_id ?? null,
    tarea.estudio_id ?? null,
    tarea.origen ?? "a_mano",
  ).id;
}
