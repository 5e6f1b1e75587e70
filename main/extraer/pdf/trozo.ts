/** Lo que algo llega a ocupar por encima y por debajo. */
export interface Alto {
  readonly arriba: number;
  readonly abajo: number;
  /** LibreOffice agranda los suyos hasta el alto que les toca: su letra no mide lo que las demás. */
  readonly crecido?: boolean;
}

/** Lo que se escribe de una vez en una página, y dónde. */
export interface Trozo {
  readonly str: string;
  readonly width: number;
  readonly transform: readonly number[];
  /** Lo que ocupa, si es más que una letra. */
  readonly alto?: Alto | undefined;
}

export interface TrozoConLetra extends Trozo {
  readonly fontName: string;
}
