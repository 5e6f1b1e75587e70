import type { EstadisticaDeTema } from "../../../bridge/contrato/progreso.ts";
import { RESPUESTAS_DE_TENDENCIA, RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { consultarTodas } from "../../datos/index.ts";
import { memoriaPorTema } from "../../tarjetas/index.ts";
import { RESPUESTA_CON_VEREDICTO } from "../examenes.ts";
import { calcularTendencia, faltasParaDominar } from "./dominio.ts";

interface RespuestasDeTema {
  readonly tema_id: number | null;
  readonly titulo: string | null;
  readonly asignatura_id: number | null;
  /** De la más reciente a la más vieja: «1» si acertó, «0» si no. */
  readonly veredictos: string;
}

const SIN_TARJETAS = { tarjetas: 0, maduras: 0, olvidos: 0 };

/** Cómo va cada tema según lo que se ha contestado en exámenes ya corregidos; primero el de más respuestas. */
export function estadisticasPorTema(
  curso: number,
  asignatura: number | null = null,
  ahora = new Date(),
): EstadisticaDeTema[] {
  const memoria = memoriaPorTema(curso, ahora);
  return respuestasPorTema(curso, asignatura)
    .map(({ tema_id, titulo, asignatura_id, veredictos }) => {
      const total = veredictos.length;
      const aciertos = veredictos.replaceAll("0", "").length;
      const ultimas = Array.from(veredictos.slice(0, 2 * RESPUESTAS_DE_TENDENCIA), (veredicto) => veredicto === "1");
      const tendencia = calcularTendencia(ultimas);
      const tarjetas = (tema_id === null ? undefined : memoria.get(tema_id)) ?? SIN_TARJETAS;
      return {
        tema_id,
        titulo: titulo ?? "Sin tema",
        aciertos,
        total,
        dominio: total < RESPUESTAS_PARA_DOMINIO ? null : aciertos / total,
        asignatura_id,
        ...tendencia,
        dominio_del_tema:
          tema_id === null
            ? { dominado: false, falta: ["respuestas"] as const, tarjetas: 0, maduras: 0, olvidos_recientes: 0 }
            : faltasParaDominar({ aciertos, total, tendencia: tendencia.tendencia, ...tarjetas }),
      };
    })
    .toSorted((a, b) => b.total - a.total);
}

/**
 * Las que no cuentan para la nota no tienen veredicto y no salen. La base los junta en un texto por tema: traerse una
 * fila por respuesta cuesta varias veces más. El título es el de la última porque MAX elige de qué fila salen los demás.
 */
const respuestasPorTema = (curso: number, asignatura: number | null) =>
  consultarTodas<RespuestasDeTema>(
    `SELECT c.tema_id, COALESCE(c.titulo, t.titulo) AS titulo, t.asignatura_id, c.veredictos
     FROM (SELECT r.tema_id_snapshot AS tema_id, r.tema_titulo_snapshot AS titulo, MAX(e.terminado_en),
             group_concat(r.correcta, '' ORDER BY e.terminado_en DESC, r.id DESC) AS veredictos
           FROM respuestas r JOIN examenes e ON e.id = r.examen_id
           WHERE e.estudio_id = @curso AND ${RESPUESTA_CON_VEREDICTO}
             AND (@asignatura IS NULL OR e.asignatura_id = @asignatura)
           GROUP BY r.tema_id_snapshot) c
     LEFT JOIN temas t ON t.id = c.tema_id`,
    { curso, asignatura },
  );
