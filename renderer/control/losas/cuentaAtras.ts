import type { CuentaAtras } from "../../../bridge/contrato/estudios.ts";
import { escribirDecimal } from "../../../comun/texto/numeros.ts";

/** Lo que acompaña a la cifra de los días que faltan, o de los que han pasado. */
export function decirDias(dias: number): string {
  if (dias === 0) return "es hoy";
  const palabra = Math.abs(dias) === 1 ? "día" : "días";
  return dias > 0 ? palabra : `${palabra} desde que pasó`;
}

export function describirRitmo({ dias, temas, temasDados, ritmo, hacenFalta }: CuentaAtras): string | null {
  const quedan = temas - temasDados;
  if (dias < 0) return null;
  if (ritmo !== null && hacenFalta !== null) {
    return `Llevas ${escribirDecimal(ritmo)} temas por semana. Para llegar harían falta ${escribirDecimal(hacenFalta)}.`;
  }
  if (quedan <= 0) return null;
  if (ritmo !== null) {
    const cuantos = quedan === 1 ? "Queda 1 tema" : `Quedan ${quedan} temas`;
    return `${cuantos} por dar. Con tan pocos días, un ritmo por semana ya no dice nada.`;
  }
  return "Todavía no hay bastante recorrido para calcular a qué ritmo vas. En cuanto lleves una semana con temas dados, aparece aquí.";
}
