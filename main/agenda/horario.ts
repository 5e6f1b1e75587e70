import { ejecutar } from "../datos/index.ts";

export interface FranjaDelHorario {
  readonly estudio_id: number;
  readonly asignatura_id: number;
  /** De 1, lunes, a 7, domingo. */
  readonly dia: number;
  readonly desde: string;
  readonly hasta: string;
  readonly aula: string | null;
}

export const crearClaseDelHorario = (franja: FranjaDelHorario): number =>
  ejecutar(
    "INSERT INTO horario (estudio_id, asignatura_id, dia, desde, hasta, aula) VALUES (?, ?, ?, ?, ?, ?)",
    franja.estudio_id,
    franja.asignatura_id,
    franja.dia,
    franja.desde,
    franja.hasta,
    franja.aula,
  ).id;
