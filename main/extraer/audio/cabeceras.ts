import type { LectorAleatorio } from "./lectorAleatorio.ts";

const ETIQUETAS_SEGUIDAS = 8;

/** Dónde empieza el sonido, pasadas las fichas ID3 de título, autor y carátula. */
export async function saltarId3(lector: LectorAleatorio): Promise<number> {
  let sitio = 0;
  for (let vez = 0; vez < ETIQUETAS_SEGUIDAS; vez++) {
    const ficha = await lector.leer(sitio, 10);
    if (ficha.length < 10 || ficha.toString("latin1", 0, 3) !== "ID3") break;
    const largo = (ficha[6]! << 21) | (ficha[7]! << 14) | (ficha[8]! << 7) | ficha[9]!;
    const conPie = (ficha[5]! & 0x10) !== 0;
    sitio += 10 + largo + (conPie ? 10 : 0);
  }
  return sitio;
}

export interface CabeceraMpeg {
  readonly version: number;
  readonly capa: 1 | 2 | 3;
  readonly hercios: number;
  /** De la trama entera, en bytes. */
  readonly largo: number;
}

const FRECUENCIAS_MPEG = [
  [11_025, 12_000, 8000], // MPEG-2.5
  [],
  [22_050, 24_000, 16_000],
  [44_100, 48_000, 32_000],
] as const;

/** En kbit/s, del índice 1 al 14, por capas. */
const CAUDALES_MPEG_1 = [
  [32, 64, 96, 128, 160, 192, 224, 256, 288, 320, 352, 384, 416, 448],
  [32, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320, 384],
  [32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320],
] as const;
const CAUDALES_MPEG_2 = [
  [32, 48, 56, 64, 80, 96, 112, 128, 144, 160, 176, 192, 224, 256],
  [8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160],
  [8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160],
] as const;

/** La cabecera de una trama de MP3, MP2 o MP1 en ese sitio, o nada si no es ninguna. */
export function cabeceraMpeg(bytes: Buffer, sitio = 0): CabeceraMpeg | null {
  const [uno = 0, dos = 0, tres = 0, cuatro = 0] = bytes.subarray(sitio, sitio + 4);
  if (bytes.length < sitio + 4 || uno !== 0xff || dos < 0xe0) return null;
  const version = (dos >> 3) & 3;
  const capa = 4 - ((dos >> 1) & 3);
  const hercios = FRECUENCIAS_MPEG[version]?.[(tres >> 2) & 3];
  if (capa === 4 || !hercios || (cuatro & 3) === 2) return null;
  const caudal = (version === 3 ? CAUDALES_MPEG_1 : CAUDALES_MPEG_2)[capa - 1]?.[(tres >> 4) - 1];
  if (!caudal) return null;

  const relleno = (tres >> 1) & 1;
  const porSegundo = (caudal * 1000) / hercios;
  const largo =
    capa === 1
      ? (Math.floor(12 * porSegundo) + relleno) * 4
      : Math.floor((capa === 3 && version !== 3 ? 72 : 144) * porSegundo) + relleno;
  return { version, capa: capa as 1 | 2 | 3, hercios, largo };
}

export const FRECUENCIAS_AAC = [
  96_000, 88_200, 64_000, 48_000, 44_100, 32_000, 24_000, 22_050, 16_000, 12_000, 11_025, 8000, 7350,
] as const;

export interface CabeceraAdts {
  readonly perfil: number;
  /** Su sitio en `FRECUENCIAS_AAC`. */
  readonly frecuencia: number;
  readonly canales: number;
  readonly cabecera: 7 | 9;
  /** De la trama entera, con su cabecera. */
  readonly largo: number;
  readonly bloques: number;
}

/** La cabecera de una trama de AAC suelto, o nada si en ese sitio no hay ninguna. */
export function cabeceraAdts(bytes: Buffer, sitio = 0): CabeceraAdts | null {
  const [uno = 0, dos = 0, tres = 0, cuatro = 0, cinco = 0, seis = 0, siete = 0] = bytes.subarray(sitio, sitio + 7);
  if (bytes.length < sitio + 7 || uno !== 0xff || (dos & 0xf6) !== 0xf0) return null;
  const perfil = tres >> 6;
  const frecuencia = (tres >> 2) & 15;
  const canales = ((tres & 1) << 2) | (cuatro >> 6);
  const cabecera = dos & 1 ? 7 : 9;
  const largo = ((cuatro & 3) << 11) | (cinco << 3) | (seis >> 5);
  if (perfil === 3 || frecuencia >= FRECUENCIAS_AAC.length || canales === 0 || largo <= cabecera) return null;
  return { perfil, frecuencia, canales, cabecera, largo, bloques: siete & 3 };
}
