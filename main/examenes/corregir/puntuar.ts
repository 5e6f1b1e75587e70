import type { FormulaDePenalizacion, Puntuacion } from "../../../bridge/contrato/examenes.ts";

/** Con cuatro opciones, un fallo quita un tercio de un acierto: contestar al azar no sale a cuenta. */
export const FORMULA_POR_DEFECTO: FormulaDePenalizacion = "opciones";

interface RespuestaPorPuntuar {
  readonly contestada: boolean;
  readonly acertada: boolean;
  readonly opciones: number;
}

/** Lo que quita un fallo, en aciertos. */
export function restaDeUnFallo(formula: FormulaDePenalizacion, fija: number, opciones: number): number {
  switch (formula) {
    case "ninguna":
      return 0;
    case "fija":
      return Number.isFinite(fija) ? Math.min(1, Math.max(0, fija)) : 0;
    case "opciones":
      return Number.isInteger(opciones) && opciones >= 2 ? 1 / (opciones - 1) : 0;
    default:
      return formula satisfies never;
  }
}

/** Dejar una pregunta en blanco nunca resta, y la nota nunca baja de 0. */
export function puntuar(
  respuestas: readonly RespuestaPorPuntuar[],
  formula: FormulaDePenalizacion,
  fija: number,
): Puntuacion {
  const contestadas = respuestas.filter(({ contestada }) => contestada);
  const falladas = contestadas.filter(({ acertada }) => !acertada);
  const aciertos = contestadas.length - falladas.length;
  const restados = falladas.reduce((suma, { opciones }) => suma + restaDeUnFallo(formula, fija, opciones), 0);
  const puntos = Math.max(0, aciertos - restados);
  return {
    aciertos,
    fallos: falladas.length,
    enBlanco: respuestas.length - contestadas.length,
    total: respuestas.length,
    restados,
    puntos,
    nota: notaSobreDiez(puntos, respuestas.length),
  };
}

/** Con un decimal. La pizca de más es para que 6,35 suba a 6,4 aunque en binario se quede corto. */
const notaSobreDiez = (puntos: number, total: number): number =>
  total <= 0 || !Number.isFinite(puntos) ? 0 : Math.round((puntos * 100) / total + 1e-9) / 10;
