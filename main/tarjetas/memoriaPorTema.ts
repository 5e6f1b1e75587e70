import { hoy } from "../../comun/tiempo/fechas.ts";
import { DIAS_SIN_OLVIDO } from "../../comun/examen/limites.ts";
import { consultarTodas } from "../datos/index.ts";
import { TARJETA_EN_REPASO, TARJETA_MADURA } from "./crearTarjetas.ts";

export interface MemoriaDelTema {
  readonly tema_id: number;
  readonly tarjetas: number;
  readonly maduras: number;
  readonly olvidos: number;
}

/** Los de este mes se buscan por su día: por tarjeta habría que leer los de todos los años. */
const OLVIDOS_DEL_MES = `SELECT tarjeta_id, COUNT(*) AS olvidos FROM repasos
  WHERE dia_local BETWEEN ? AND ? AND valoracion = 1 GROUP BY tarjeta_id`;

/** Cómo van las tarjetas de cada tema de un curso. */
export function memoriaPorTema(curso: number, ahora: Date): Map<number, MemoriaDelTema> {
  const desde = new Date(ahora);
  desde.setDate(desde.getDate() - (DIAS_SIN_OLVIDO - 1));
  const filas = consultarTodas<MemoriaDelTema>(
    `WITH del_mes AS MATERIALIZED (${OLVIDOS_DEL_MES})
     SELECT tema_id, COUNT(*) AS tarjetas, SUM(${TARJETA_MADURA}) AS maduras, COALESCE(SUM(olvidos), 0) AS olvidos
     FROM tarjetas LEFT JOIN del_mes ON del_mes.tarjeta_id = tarjetas.id
     WHERE estudio_id = ? AND tema_id IS NOT NULL AND ${TARJETA_EN_REPASO} GROUP BY tema_id`,
    hoy(desde),
    hoy(ahora),
    curso,
  );
  return new Map(filas.map((fila) => [fila.tema_id, fila]));
}
