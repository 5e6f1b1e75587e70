import type { UltimaPuntuacion } from "../../../bridge/contrato/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { consultarTodas, consultarUna, ejecutar, insertarFila } from "../../datos/index.ts";

interface RespuestaDeMateria {
  readonly materia: ClaveDeMateria;
  readonly pregunta: string;
  readonly respuesta: string;
  readonly maximo: number;
}

export const guardarRespuesta = (respuesta: RespuestaDeMateria): number =>
  insertarFila("materia_respuestas", { ...respuesta });

export function exigirRespuesta(id: number): RespuestaDeMateria {
  const fila = consultarUna<RespuestaDeMateria>(
    "SELECT materia, pregunta, respuesta, maximo FROM materia_respuestas WHERE id = ?",
    id,
  );
  if (!fila) throw new ErrorDeUso("Esa respuesta ya no está.");
  return fila;
}

export function puntuarRespuesta(id: number, puntos: number): void {
  const ahora = new Date().toISOString();
  ejecutar("UPDATE materia_respuestas SET puntos = ?, puntuado_en = ? WHERE id = ?", puntos, ahora, id);
}

/** La última de cada pregunta, se puntuara o no. */
export const ultimasPuntuaciones = (materia: ClaveDeMateria): ReadonlyMap<string, UltimaPuntuacion> =>
  new Map(
    consultarTodas<{ pregunta: string; puntos: number | null; maximo: number; cuando: string }>(
      `SELECT pregunta, puntos, maximo, creado_en AS cuando FROM materia_respuestas
       WHERE id IN (SELECT max(id) FROM materia_respuestas WHERE materia = ? GROUP BY pregunta)`,
      materia,
    ).map(({ pregunta, ...ultima }) => [pregunta, ultima]),
  );
