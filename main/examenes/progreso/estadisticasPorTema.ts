import type { EstadisticaDeTema } from "../../../bridge/contrato/examenes.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { consultarTodas } from "../../datos/index.ts";
import { memoriaPorTema } from "../../tarjetas/index.ts";
import { calcularTendencia, faltasParaDominar } from "./dominio.ts";

interface RespuestaCorregida {
  readonly tema_id: number | null;
  readonly titulo: string | null;
  readonly asignatura_id: number | null;
  readonly correcta: 0 | 1;
}

const SIN_TARJETAS = { tarjetas: 0, maduras: 0, olvidos: 0 };

/** Cómo va cada tema según lo que se ha contestado en exámenes ya corregidos; primero el de más respuestas. */
export function estadisticasPorTema(
  curso: number,
  asignatura: number | null = null,
  ahora = new Date(),
): EstadisticaDeTema[] {
  const memoria = memoriaPorTema(curso, ahora);
  return [...Map.groupBy(respuestasCorregidas(curso, asignatura), ({ tema_id }) => tema_id)]
    .map(([tema_id, respuestas]) => {
      const acertadas = respuestas.map(({ correcta }) => correcta === 1);
      const aciertos = acertadas.filter(Boolean).length;
      const total = respuestas.length;
      const tendencia = calcularTendencia(acertadas);
      const tarjetas = (tema_id === null ? undefined : memoria.get(tema_id)) ?? SIN_TARJETAS;
      return {
        tema_id,
        titulo: respuestas[0]?.titulo ?? "Sin tema",
        aciertos,
        total,
        dominio: total < RESPUESTAS_PARA_DOMINIO ? null : aciertos / total,
        asignatura_id: respuestas[0]?.asignatura_id ?? null,
        ...tendencia,
        dominio_del_tema:
          tema_id === null
            ? { dominado: false, falta: ["respuestas"] as const, tarjetas: 0, maduras: 0, olvidos_recientes: 0 }
            : faltasParaDominar({ aciertos, total, tendencia: tendencia.tendencia, ...tarjetas }),
      };
    })
    .toSorted((a, b) => b.total - a.total);
}

/** De la más reciente a la más vieja. Las que no cuentan para la nota no tienen veredicto y no salen. */
const respuestasCorregidas = (curso: number, asignatura: number | null) =>
  consultarTodas<RespuestaCorregida>(
    `SELECT r.tema_id_snapshot AS tema_id, COALESCE(r.tema_titulo_snapshot, t.titulo) AS titulo, t.asignatura_id, r.correcta
     FROM respuestas r JOIN examenes e ON e.id = r.examen_id LEFT JOIN temas t ON t.id = r.tema_id_snapshot
     WHERE e.estudio_id = @curso AND e.estado = 'corregido' AND r.correcta IS NOT NULL
       AND (@asignatura IS NULL OR e.asignatura_id = @asignatura)
     ORDER BY e.terminado_en DESC, e.id DESC, r.orden DESC, r.id DESC`,
    { curso, asignatura },
  );
