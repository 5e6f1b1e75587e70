import { hoy } from "../../comun/tiempo/fechas.ts";
import { DIAS_SIN_OLVIDO } from "../../comun/examen/limites.ts";
import { consultarTodas } from "../datos/index.ts";
import { TARJETA_EN_REPASO, TARJETA_MADURA } from "./crearTarjetas.ts";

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
    `SELECT tema_id, COUNT(*) AS tarjetas, SUM(${TARJETA_MADURA}) AS maduras,
       SUM((SELECT COUNT(*) FROM repasos r
            WHERE r.tarjeta_id = tarjetas.id AND r.valoracion = 1 AND r.dia_local BETWEEN ? AND ?)) AS olvidos
     FROM tarjetas WHERE estudio_id = ? AND tema_id IS NOT NULL AND ${TARJETA_EN_REPASO} GROUP BY tema_id`,
    hoy(desde),
    hoy(ahora),
    curso,
  );
  return new Map(filas.map((fila) => [fila.tema_id, fila]));
}
