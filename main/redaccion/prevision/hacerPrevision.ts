import type { ExamenPrevisto } from "../../../bridge/contrato/asignaturas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";

export interface ComoSePreve {
  /** El examen para el que se hace sola; sin él, la ha pedido el estudiante. */
  readonly sola?: ExamenPrevisto;
  /** Ocho si no se dice. */
  readonly llamadasMaximas?: number;
  /** Cuando salta, no se paga otra llamada ni se guarda nada. */
  readonly senal?: AbortSignal;
}

/** Devuelve el número de la previsión guardada. */
export async function hacerPrevision(_asignatura: number, _como: ComoSePreve = {}): Promise<number> {
  throw new ErrorDeUso("Todavía no se puede prever lo que va a caer.");
}

export const previsionEnMarcha = (_asignatura: number): boolean => false;

/** Lo más que puede costar cada llamada, en su orden. */
export const cotasDePrevision = (_asignatura: number): number[] => [];
