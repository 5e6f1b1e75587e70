/** Lo que necesita el descodificador antes del primer paquete, con los nombres que él les da. */
export interface ConfiguracionDeAudio {
  readonly codec: string;
  readonly sampleRate: number;
  readonly numberOfChannels: number;
  readonly description: Buffer;
}

export interface PaqueteDeAudio {
  /** Sólo valen hasta que se pide el paquete siguiente. */
  readonly datos: Buffer;
  /** Lo que dura, en muestras de `sampleRate`. */
  readonly muestras: number;
}

/** Una grabación comprimida, lista para descodificarla paquete a paquete. Los tiempos van en segundos. */
export interface PaquetesDeAudio {
  readonly config: ConfiguracionDeAudio;
  /** Lo que sobra al principio de lo descodificado. */
  readonly saltar: number;
  /** El silencio que va delante. */
  readonly delante: number;
  /** Lo que dura de verdad; nada si el fichero no lo dice. */
  readonly duracion: number | null;
  readonly paquetes: AsyncIterable<PaqueteDeAudio>;
}
