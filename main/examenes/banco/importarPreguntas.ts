import type { Pregunta } from "../../../bridge/contrato/preguntas.ts";
import { consultarUna, ejecutar, enTransaccionDeLaBase } from "../../datos/index.ts";

export interface PreguntaImportada {
  readonly asignatura_id: number;
  readonly tema_id: number | null;
  readonly tipo: Pregunta["tipo"];
  readonly enunciado: string;
  readonly opciones: readonly string[];
  readonly correcta: number;
  readonly explicacion: string;
  readonly dificultad: number;
}

/** Al acabar cada sentencia la búsqueda escribe en el disco: una por pregunta tarda cinco veces más. */
const DE_UNA_VEZ = 5000;

/** Mete en el banco preguntas de cualquier clase, hechas y revisadas fuera. Sus números van seguidos desde el que devuelve. */
export function importarPreguntas(curso: number, preguntas: readonly PreguntaImportada[]): number {
  return enTransaccionDeLaBase(() => {
    const { primera } = consultarUna<{ primera: number }>("SELECT COALESCE(MAX(id), 0) + 1 AS primera FROM preguntas")!;
    for (let i = 0; i < preguntas.length; i += DE_UNA_VEZ) {
      ejecutar(
        `INSERT INTO preguntas (id, estudio_id, asignatura_id, tema_id, tipo, enunciado, opciones, correcta, explicacion,
           dificultad, origen, revisada, activa)
         SELECT @desde + key, @curso, value ->> 'asignatura_id', value ->> 'tema_id', value ->> 'tipo',
           value ->> 'enunciado', value -> 'opciones', value ->> 'correcta', value ->> 'explicacion',
           value ->> 'dificultad', 'importada', 1, 1
         FROM json_each(@tanda)`,
        { curso, desde: primera + i, tanda: JSON.stringify(preguntas.slice(i, i + DE_UNA_VEZ)) },
      );
    }
    return primera;
  });
}
