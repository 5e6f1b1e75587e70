import type { DominioDelTema, EstadisticaDeTema, FaltaParaDominar } from "../../../bridge/contrato/progreso.ts";
import {
  ACIERTO_PARA_DOMINADO,
  DIFERENCIA_DE_TENDENCIA,
  RESPUESTAS_DE_TENDENCIA,
  RESPUESTAS_PARA_DOMINADO,
} from "../../../comun/examen/limites.ts";

type Tendencia = Pick<EstadisticaDeTema, "tendencia" | "recientes" | "anteriores">;

/** Compara las últimas respuestas con otras tantas de antes; `acertadas` va de la más reciente a la más vieja. */
export function calcularTendencia(acertadas: readonly boolean[]): Tendencia {
  const contar = (tanda: readonly boolean[]) => ({ aciertos: tanda.filter(Boolean).length, total: tanda.length });
  const recientes = contar(acertadas.slice(0, RESPUESTAS_DE_TENDENCIA));
  const anteriores = contar(acertadas.slice(RESPUESTAS_DE_TENDENCIA, 2 * RESPUESTAS_DE_TENDENCIA));
  const diferencia = recientes.aciertos - anteriores.aciertos;
  const tendencia =
    anteriores.total < RESPUESTAS_DE_TENDENCIA
      ? null
      : diferencia >= DIFERENCIA_DE_TENDENCIA
        ? "mejora"
        : diferencia <= -DIFERENCIA_DE_TENDENCIA
          ? "empeora"
          : "igual";
  return { tendencia, recientes, anteriores };
}

interface DatosDelTema {
  readonly aciertos: number;
  readonly total: number;
  readonly tendencia: EstadisticaDeTema["tendencia"];
  readonly tarjetas: number;
  readonly maduras: number;
  readonly olvidos: number;
}

/** Lo que aún no se sabe (la tendencia de un tema con pocas respuestas, un tema sin tarjetas) no estorba. */
export function faltasParaDominar(tema: DatosDelTema): DominioDelTema {
  const { aciertos, total, tendencia, tarjetas, maduras, olvidos } = tema;
  const faltas: readonly (readonly [boolean, FaltaParaDominar])[] = [
    [total < RESPUESTAS_PARA_DOMINADO, "respuestas"],
    // En tantos por ciento enteros: 0,8 × 10 en binario pasa de 8.
    [total === 0 || aciertos * 100 < Math.round(ACIERTO_PARA_DOMINADO * 100) * total, "aciertos"],
    [tendencia === "empeora", "empeora"],
    [maduras < tarjetas, "tarjetas_sin_madurar"],
    [olvidos > 0, "olvidos_recientes"],
  ];
  const falta = faltas.flatMap(([pasa, cual]) => (pasa ? [cual] : []));
  return { dominado: falta.length === 0, falta, tarjetas, maduras, olvidos_recientes: olvidos };
}
