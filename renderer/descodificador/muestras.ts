/** Lo que hace falta de un trozo de sonido del descodificador: sus canales van por separado. */
type SonidoDescodificado = Pick<AudioData, "numberOfChannels" | "numberOfFrames" | "copyTo">;

/**
 * Junta lo descodificado en un solo canal y en un solo sitio: en una página, pedir memoria para cada trama cuesta más que
 * descodificarla.
 */
export class Mezcla {
  #muestras = new Float32Array(65_536);
  #canal = new Float32Array(0);
  #largo = 0;

  get largo(): number {
    return this.#largo;
  }

  anadir(sonido: SonidoDescodificado): void {
    const { numberOfChannels: canales, numberOfFrames: largo } = sonido;
    this.#hacerSitio(largo);
    const mezcla = this.#muestras.subarray(this.#largo, (this.#largo += largo));
    sonido.copyTo(mezcla, { planeIndex: 0, format: "f32-planar" });
    if (canales === 1) return;
    const canal = this.#canal;
    for (let planeIndex = 1; planeIndex < canales; planeIndex++) {
      sonido.copyTo(canal, { planeIndex, format: "f32-planar" });
      for (let i = 0; i < largo; i++) mezcla[i]! += canal[i]!;
    }
    for (let i = 0; i < largo; i++) mezcla[i]! /= canales;
  }

  #hacerSitio(largo: number): void {
    if (this.#canal.length < largo) this.#canal = new Float32Array(largo);
    if (this.#largo + largo <= this.#muestras.length) return;
    const mayor = new Float32Array(2 * (this.#largo + largo));
    mayor.set(this.#muestras);
    this.#muestras = mayor;
  }

  /** Lo que se ha juntado desde la última vez; vale hasta que se añada algo más. */
  sacar(): Float32Array {
    const largo = this.#largo;
    this.#largo = 0;
    return this.#muestras.subarray(0, largo);
  }
}

/** De −1 a 1, a enteros de 16 bits. */
export function aPcm16(muestras: Float32Array): Int16Array<ArrayBuffer> {
  const enteros = new Int16Array(muestras.length);
  for (let i = 0; i < muestras.length; i++) {
    const muestra = Math.max(-1, Math.min(1, muestras[i]!));
    enteros[i] = Math.floor(muestra * (muestra < 0 ? 32_768 : 32_767) + 0.5);
  }
  return enteros;
}
