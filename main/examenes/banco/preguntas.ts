import { consultarTodas, consultarUna, ejecutar } from "../../datos/index.ts";

/** Condición SQL de las preguntas que puede usar un examen: ni archivadas, ni en cuarentena, ni apartadas. */
export const PREGUNTA_EN_EL_BANCO =
  "archivada_en IS NULL AND activa = 1 AND sin_revisar = 0 AND COALESCE(veredicto, '') <> 'descartar'";

export const contarPreguntas = (curso: number, asignatura: number | null): number =>
  consultarUna<{ n: number }>(
    `SELECT COUNT(*) AS n FROM preguntas
     WHERE estudio_id = @curso AND activa = 1 AND archivada_en IS NULL
       AND (@asignatura IS NULL OR asignatura_id = @asignatura)`,
    { curso, asignatura },
  )!.n;

export interface PreguntaDeTest {
  readonly asignatura_id: number;
  readonly estudio_id: number;
  readonly tema_id: number | null;
  readonly apunte_id: number | null;
  readonly fuente_id: number | null;
  readonly enunciado: string;
  readonly opciones: readonly string[];
  /** Qué opción es la buena, desde 0. */
  readonly correcta: number;
  readonly explicacion: string;
  readonly cita_origen: string | null;
  readonly nivel_bloom: string;
}

/** Una pregunta que ya viene hecha y revisada de fuera. */
export const insertarPreguntaImportada = (pregunta: PreguntaDeTest): number =>
  ejecutar(
    `INSERT INTO preguntas (asignatura_id, estudio_id, tema_id, apunte_id, fuente_id, tipo, enunciado, opciones, correcta,
       explicacion, cita_origen, nivel_bloom, dificultad, origen, revisada, revisada_en, veredicto, activa)
     VALUES (?, ?, ?, ?, ?, 'test', ?, ?, ?, ?, ?, ?, 3, 'importada', 1, datetime('now'), 'aceptar', 1)`,
    pregunta.asignatura_id,
    pregunta.estudio_id,
    pregunta.tema_id,
    pregunta.apunte_id,
    pregunta.fuente_id,
    pregunta.enunciado,
    JSON.stringify(pregunta.opciones),
    String(pregunta.correcta),
    pregunta.explicacion,
    pregunta.cita_origen,
    pregunta.nivel_bloom,
  ).id;

/** Lo que ya se ha preguntado de un apunte; primero lo del estudiante, que no se puede repetir ni mejorado. */
export const preguntasYaHechas = (apunte: number, cuantas = 40): { enunciado: string; tuya: boolean }[] =>
  consultarTodas<{ enunciado: string; tuya: 0 | 1 }>(
    `SELECT enunciado, origen = 'a_mano' AS tuya FROM preguntas WHERE apunte_id = ? AND archivada_en IS NULL
     ORDER BY tuya DESC, id DESC LIMIT ?`,
    apunte,
    cuantas,
  ).map(({ enunciado, tuya }) => ({ enunciado, tuya: tuya === 1 }));
