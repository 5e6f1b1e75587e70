/** Lo que se escribe de una vez en una página, y dónde. */
export interface Trozo {
  readonly str: string;
  readonly width: number;
  readonly transform: readonly number[];
}

export interface TrozoConLetra extends Trozo {
  readonly fontName: string;
}
