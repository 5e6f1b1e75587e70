import { contar } from "../texto/textos.ts";
import { textoDePenalizacion } from "./penalizacion.ts";

interface Formato {
  readonly test: number;
  readonly preguntasDeSupuestos: number;
  readonly supuestos?: number | null;
  readonly porSupuesto?: number | null;
  readonly minutos: number | null;
  readonly penalizacion: number;
}

export const decirElTiempo = (minutos: number | null): string =>
  minutos === null || minutos <= 0 ? "sin reloj" : contar(minutos, "minuto", "minutos");

/** «70 de test + unas 45 preguntas de supuestos · 150 minutos · resta ¼ por fallo». */
export const detalleDeFormato = (formato: Formato): string =>
  detallar(`${formato.test} de test${decirLosSupuestos(formato)}`, formato);

/** Lo que lleva una prueba, su tiempo y lo que resta un fallo. */
export const detallar = (
  loQueLleva: string,
  { minutos, penalizacion }: { readonly minutos: number | null; readonly penalizacion: number | null },
): string => [loQueLleva, decirElTiempo(minutos), textoDePenalizacion(penalizacion)].join(" · ");

function decirLosSupuestos({ preguntasDeSupuestos, supuestos, porSupuesto }: Formato): string {
  if (preguntasDeSupuestos <= 0) return "";
  if (supuestos && porSupuesto) return ` + ${contar(supuestos, "supuesto", "supuestos")} de ${porSupuesto}`;
  return preguntasDeSupuestos === 1
    ? " + una pregunta de supuestos"
    : ` + unas ${preguntasDeSupuestos} preguntas de supuestos`;
}
