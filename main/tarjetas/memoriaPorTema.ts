import { hoy } from "../../comun/tiempo/fechas.ts";
import { DIAS_SIN_OLVIDO } from "../../comun/examen/limites.ts";
import { ESTABILIDAD_MADURA } from "../../comun/memoria.ts";
import { consultarTodas } from "../datos/index.ts";

export interface MemoriaDelTema {
  readonly tema_id: number;
  readonly tarjetas: number;
  readonly maduras: number;
  /** Veces que se ha contestado «Otra vez» en el último mes. */
  readonly olvidos: number;
}

/** Cómo van las tarjetas de cada tema de un curso. */
export function memoriaPorTema(curso: number, ahora: Date): Map<number, MemoriaDelTema> {
  const desde = new Date(ahora);
  desde.setDate(desde.getDate() - (DIAS_SIN_OLVIDO - 1));
  const filas = consultarTodas<MemoriaDelTema>(
    `SELECT t.tema_id, COUNT(*) AS tarjetas,
       SUM(t.estado = 'repaso' AND COALESCE(t.estabilidad, 0) >= ${ESTABILIDAD_MADURA}) AS maduras,
       SUM((SELECT COUNT(*) FROM repasos r
            WHERE r.tarjeta_id = t.id AND r.valoracion = 1 AND r.dia_local BETWEEN ? AND ?)) AS olvidos
     FROM tarjetas t
     WHERE t.estudio_id = ? AND t.tema_id IS NOT NULL AND t.familia = 'academica' AND t.suspendida = 0
       AND t.archivada_en IS NULL
     GROUP BY t.tema_id`,
    hoy(desde),
    hoy(ahora),
    curso,
  );
  return new Map(filas.map((fila) => [fila.tema_id, fila]));
}
