import { DE_ESTE_APUNTE } from "../../biblioteca/index.ts";
import { consultarTodas, consultarUna, ejecutar, generarMarcaDeTiempo, insertarFila } from "../../datos/index.ts";

/** Condición SQL de las preguntas que puede usar un examen: ni archivadas, ni en cuarentena, ni apartadas. */
export const PREGUNTA_EN_EL_BANCO =
  "archivada_en IS NULL AND activa = 1 AND sin_revisar = 0 AND COALESCE(veredicto, '') <> 'descartar'";

/** Si se le deja, cuenta con otro índice, y para saber cuáles siguen en pie lee las preguntas enteras. */
export const contarPreguntas = (curso: number, asignatura: number | null): number =>
  consultarUna<{ n: number }>(
    `SELECT COUNT(*) AS n FROM preguntas INDEXED BY idx_preguntas_banco
     WHERE estudio_id = @curso AND activa = 1 AND archivada_en IS NULL
       AND (@asignatura IS NULL OR asignatura_id = @asignatura)`,
    { curso, asignatura },
  )!.n;

export interface PreguntaDeTest {
  readonly asignatura_id: number | null;
  readonly estudio_id: number | null;
  readonly tema_id: number | null;
  readonly apunte_id: number | null;
  readonly fuente_id: number | null;
  readonly enunciado: string;
  readonly opciones: readonly string[];
  /** Qué opción es la buena, desde 0. */
  readonly correcta: number;
  readonly explicacion: string;
  readonly cita_origen: string | null;
  readonly nivel_bloom: string | null;
}

/** Una pregunta que ya viene hecha y revisada de fuera. */
export const insertarPreguntaImportada = (pregunta: PreguntaDeTest): number =>
  insertarFila("preguntas", {
    ...pregunta,
    tipo: "test",
    opciones: JSON.stringify(pregunta.opciones),
    correcta: String(pregunta.correcta),
    dificultad: 3,
    origen: "importada",
    revisada: true,
    revisada_en: generarMarcaDeTiempo(),
    veredicto: "aceptar",
    activa: true,
  });

/** Lo que ya se ha preguntado de un apunte; primero lo del estudiante, que no se puede repetir ni mejorado. */
export const preguntasYaHechas = (apunte: number, cuantas = 40): { enunciado: string; cita: string; tuya: boolean }[] =>
  consultarTodas<{ enunciado: string; cita: string; tuya: 0 | 1 }>(
    `SELECT enunciado, COALESCE(cita_origen, '') AS cita, origen = 'a_mano' AS tuya FROM preguntas
     WHERE ${DE_ESTE_APUNTE} AND archivada_en IS NULL ORDER BY tuya DESC, id DESC LIMIT :cuantas`,
    { apunte, cuantas },
  ).map((fila) => ({ ...fila, tuya: fila.tuya === 1 }));

/** Cada vez que se contesta, en un examen o jugando: lo que va peor sale antes. */
export const contarUsoDePregunta = (pregunta: number, acertada: boolean): void =>
  void ejecutar(
    "UPDATE preguntas SET veces_usada = veces_usada + 1, veces_acertada = veces_acertada + ? WHERE id = ?",
    acertada,
    pregunta,
  );
