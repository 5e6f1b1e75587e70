import {
  type CambiosDeCurso,
  type Curso,
  exigirFechasEnOrden,
  type LoQueSeLlevaElCurso,
  type ResumenDelCurso,
} from "../../bridge/contrato/estudios.ts";
import { actualizarCampos, consultarTodas, consultarUna } from "../datos/index.ts";
import { mediaRedonda } from "./calificaciones.ts";
import { cursoActivo } from "./cursoActivo.ts";
import { balanceDelCurso } from "./informeDeCierre.ts";

const CAMPOS = [
  "centro_id",
  "nombre",
  "nivel",
  "curso_academico",
  "fecha_inicio",
  "fecha_fin",
  "meta_en",
  "meta_nombre",
  "color",
];

const CURSO = `
  SELECT e.*, c.nombre AS centro_nombre,
    (SELECT COUNT(*) FROM asignaturas a WHERE a.estudio_id = e.id AND a.archivada = 0) AS n_asignaturas,
    (SELECT COUNT(*) FROM temas t WHERE t.estudio_id = e.id) AS n_temas
  FROM estudios e LEFT JOIN centros c ON c.id = e.centro_id`;

export const listarCursos = (): Curso[] =>
  consultarTodas<Curso>(
    `${CURSO} WHERE e.es_ejemplo = 0
     ORDER BY e.cerrado_en IS NOT NULL, COALESCE(e.fecha_inicio, e.creado_en) DESC, e.id DESC`,
  );

export const cursoConResumen = (id: number): Curso | null => consultarUna<Curso>(`${CURSO} WHERE e.id = ?`, id);

export function cursoActivoConResumen(): Curso | null {
  const activo = cursoActivo();
  return activo === null ? null : cursoConResumen(activo);
}

export function actualizarCurso(id: number, cambios: CambiosDeCurso): number {
  // Cambiar sólo una también podría darles la vuelta. Las que ya vinieran al revés no impiden cambiar lo demás.
  if ("fecha_inicio" in cambios || "fecha_fin" in cambios) {
    const fechas = { ...cursoConResumen(id), ...cambios };
    exigirFechasEnOrden(fechas.fecha_inicio, fechas.fecha_fin);
  }
  return actualizarCampos("estudios", id, cambios, CAMPOS);
}

export function resumenDelCurso(id: number): ResumenDelCurso {
  const cuentas = consultarUna<Omit<ResumenDelCurso, "nota_media" | "detalle">>(
    `SELECT
       (SELECT COUNT(*) FROM asignaturas WHERE estudio_id = @id) AS asignaturas,
       (SELECT COUNT(*) FROM temas WHERE estudio_id = @id) AS temas,
       (SELECT COUNT(*) FROM temas WHERE estudio_id = @id AND estado = 'dominado') AS temas_dominados,
       (SELECT COUNT(*) FROM apuntes WHERE estudio_id = @id) AS apuntes,
       (SELECT COUNT(*) FROM preguntas WHERE estudio_id = @id) AS preguntas,
       (SELECT COUNT(*) FROM examenes WHERE estudio_id = @id AND estado = 'corregido') AS examenes,
       COALESCE((SELECT MAX(0, ROUND(julianday(COALESCE(cerrado_en, 'now')) - julianday(COALESCE(fecha_inicio, creado_en))))
         FROM estudios WHERE id = @id), 0) AS dias,
       COALESCE((SELECT cerrado_en FROM estudios WHERE id = @id), '') AS cerrado_en`,
    { id },
  )!;
  const detalle = balanceDelCurso(id);
  const notas = detalle.asignaturas.flatMap(({ nota }) => (nota === null ? [] : [{ nota }]));
  return { ...cuentas, nota_media: mediaRedonda(notas), detalle };
}

/** Lo que hay que contar antes de borrar un curso. */
export const loQueSeBorraConElCurso = (id: number): LoQueSeLlevaElCurso =>
  consultarUna<LoQueSeLlevaElCurso>(
    `SELECT
       (SELECT COUNT(*) FROM fuentes WHERE estudio_id = @id) AS ficheros,
       (SELECT COUNT(*) FROM metas WHERE estudio_id = @id) AS metas,
       (SELECT COUNT(*) FROM partidas WHERE estudio_id = @id) AS partidas,
       (SELECT COUNT(*) FROM horario WHERE estudio_id = @id) AS clases,
       (SELECT COUNT(*) FROM examenes_desarrollo WHERE estudio_id = @id) AS desarrollo,
       (SELECT COUNT(*) FROM apuntes WHERE estudio_id = @id)
         + (SELECT COUNT(*) FROM preguntas WHERE estudio_id = @id)
         + (SELECT COUNT(*) FROM examenes WHERE estudio_id = @id) AS seQuedanSinCurso`,
    { id },
  )!;
