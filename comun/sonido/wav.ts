/** Con esta frecuencia trabaja el programa que pasa la voz a texto. */
export const FRECUENCIA_DE_VOZ = 16_000;

const CABECERA = 44;
const BYTES_POR_MUESTRA = 2;

/** Un WAV de un canal con muestras de 16 bits: la mitad de sitio que las originales y, para la voz, lo mismo. */
export function codificarWav(bloques: readonly Float32Array[], frecuencia = FRECUENCIA_DE_VOZ): Uint8Array {
  const muestras = bloques.reduce((suma, bloque) => suma + bloque.length, 0);
  const bytes = new Uint8Array(CABECERA + muestras * BYTES_POR_MUESTRA);
  bytes.set(cabeceraWav(muestras, frecuencia));
  const vista = new DataView(bytes.buffer);
  let sitio = CABECERA;
  for (const bloque of bloques) {
    for (const muestra of bloque) {
      vista.setInt16(sitio, Math.max(-1, Math.min(1, muestra)) * 32_767, true);
      sitio += BYTES_POR_MUESTRA;
    }
  }
  return bytes;
}

/** Lo que va delante de las muestras. */
export function cabeceraWav(muestras: number, frecuencia = FRECUENCIA_DE_VOZ): Uint8Array {
  const cabecera = new Uint8Array(CABECERA);
  const vista = new DataView(cabecera.buffer);
  const escribir = (sitio: number, texto: string) => cabecera.set(new TextEncoder().encode(texto), sitio);
  const datos = muestras * BYTES_POR_MUESTRA;
  escribir(0, "RIFF");
  vista.setUint32(4, CABECERA - 8 + datos, true);
  escribir(8, "WAVEfmt ");
  vista.setUint32(16, 16, true);
  vista.setUint16(20, 1, true); // PCM
  vista.setUint16(22, 1, true); // un canal
  vista.setUint32(24, frecuencia, true);
  vista.setUint32(28, frecuencia * BYTES_POR_MUESTRA, true);
  vista.setUint16(32, BYTES_POR_MUESTRA, true);
  vista.setUint16(34, 8 * BYTES_POR_MUESTRA, true);
  escribir(36, "data");
  vista.setUint32(40, datos, true);
  return cabecera;
}

const dice = (bytes: Uint8Array, sitio: number, texto: string) =>
  new TextDecoder("latin1").decode(bytes.subarray(sitio, sitio + texto.length)) === texto;

export const esWav = (bytes: Uint8Array): boolean =>
  bytes.length >= CABECERA && dice(bytes, 0, "RIFF") && dice(bytes, 8, "WAVE");

/** Sólo entiende la disposición sencilla, que es la que se escribe aquí; de otra no dice nada. */
export function leerCabeceraWav(
  bytes: Uint8Array,
): { hercios: number; canales: number; bits: number; muestras: number } | null {
  if (!esWav(bytes) || !dice(bytes, 12, "fmt ") || !dice(bytes, 36, "data")) return null;
  const vista = new DataView(bytes.buffer, bytes.byteOffset);
  const [canales, bits] = [vista.getUint16(22, true), vista.getUint16(34, true)];
  return {
    hercios: vista.getUint32(24, true),
    canales,
    bits,
    muestras: vista.getUint32(40, true) / ((canales * bits) / 8),
  };
}
