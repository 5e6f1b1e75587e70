import type { AreaDeLaPrueba } from "../../../../bridge/contrato/ingles.ts";

export interface PreguntaDeLaPrueba {
  /** El que hay que leer antes; sólo en las de lectura. */
  readonly texto?: string;
  readonly enunciado: string;
  readonly opciones: readonly [string, string, string, string];
  readonly correcta: 0 | 1 | 2 | 3;
  /** Se lee después de contestar. */
  readonly porque: string;
}

/** Tres de cada área. Quien repite la prueba encuentra otras: cambiar su orden cambia cuáles le tocan. */
export type PreguntasDeUnNivel = Readonly<
  Record<AreaDeLaPrueba, readonly [PreguntaDeLaPrueba, PreguntaDeLaPrueba, PreguntaDeLaPrueba]>
>;
