import type { FormatoAConvertir } from "./formatos.ts";
import type { LectorAleatorio } from "./lectorAleatorio.ts";
import { prepararAdts } from "./adts.ts";
import { prepararM4a } from "./m4a.ts";
import { prepararOpus } from "./opus.ts";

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

const PREPARAR: { readonly [F in FormatoAConvertir]: (lector: LectorAleatorio) => Promise<PaquetesDeAudio> } = {
  opus: prepararOpus,
  m4a: prepararM4a,
  aac: prepararAdts,
};

export const prepararPaquetes = (lector: LectorAleatorio, formato: FormatoAConvertir): Promise<PaquetesDeAudio> =>
  PREPARAR[formato](lector);
