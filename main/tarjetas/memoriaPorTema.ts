import { hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { DIAS_SIN_OLVIDO } from "../../comun/examen/limites.ts";
import { consultarTodas } from "../datos/index.ts";
import { TARJETA_EN_REPASO, TARJETA_MADURA } from "./crearTarjetas.ts";

interface MemoriaDelTema {
  readonly tema_id: number;
  readonly tarjetas: number;
  readonly maduras: number;
  readonly olvidos: number;
}

const DEL_CURSO = `estudio_id = @curso AND tema_id IS NOT NULL AND ${TARJETA_EN_REPASO}`;

/** Los de este mes se buscan por su día: por tarjeta habría que leer los de todos los años. */
const OLVIDOS_DEL_MES = `SELECT tema_id, COUNT(*) AS olvidos FROM repasos CROSS JOIN tarjetas ON tarjetas.id = tarjeta_id
  WHERE dia_local BETWEEN @desde AND @hasta AND valoracion = 1 AND ${DEL_CURSO} GROUP BY tema_id`;

/** Cómo van las tarjetas de cada tema de un curso. Con un índice, leerlas salteadas cuesta el doble que leerlas todas. */
export function memoriaPorTema(curso: number, ahora: Date): Map<number, MemoriaDelTema> {
  const hasta = hoy(ahora);
  const filas = consultarTodas<MemoriaDelTema>(
    `SELECT tema_id, tarjetas, maduras, COALESCE(olvidos, 0) AS olvidos
     FROM (SELECT tema_id, COUNT(*) AS tarjetas, SUM(${TARJETA_MADURA}) AS maduras
           FROM tarjetas NOT INDEXED WHERE ${DEL_CURSO} GROUP BY tema_id)
       LEFT JOIN (${OLVIDOS_DEL_MES}) USING (tema_id)`,
    { curso, desde: sumarDias(hasta, 1 - DIAS_SIN_OLVIDO), hasta },
  );
  return new Map(filas.map((fila) => [fila.tema_id, fila]));
}
