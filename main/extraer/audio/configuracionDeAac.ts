import { FRECUENCIAS_AAC } from "./cabeceras.ts";
import type { RechazoDeMp4 } from "./formatos.ts";
import type { ConfiguracionDeAudio } from "./paquetes.ts";

const ES = 3;
const DESCODIFICADOR = 4;
const PROPIO_DEL_CODEC = 5;

/** Qué AAC lleva un MP4, leído de sus descriptores (ISO/IEC 14496-1 y 14496-3). */
export function leerConfiguracionDeAac(esds: Buffer, canalesDelFichero: number): ConfiguracionDeAudio | RechazoDeMp4 {
  const es = abrirDescriptor(esds.subarray(4), ES);
  const descodificador = es && abrirDescriptor(es.subarray(largoDeSusOpciones(es)), DESCODIFICADOR);
  const objeto = descodificador?.[0];
  if (!descodificador || objeto === undefined) return "mp4-roto";
  if (objeto !== 64 && (objeto < 102 || objeto > 104)) return "mp4-otro"; // un MP3, por ejemplo, que no lleva más
  const description = abrirDescriptor(descodificador.subarray(13), PROPIO_DEL_CODEC);
  if (!description || description.length < 2) return "mp4-roto";

  const leer = lectorDeBits(description);
  const corto = leer(5);
  const tipo = corto === 31 ? 32 + leer(6) : corto;
  const frecuencia = leer(4);
  const sampleRate = frecuencia === 15 ? leer(24) : FRECUENCIAS_AAC[frecuencia];
  const numberOfChannels = leer(4) || canalesDelFichero;
  if (!sampleRate) return "mp4-roto";
  if (numberOfChannels === 0 || numberOfChannels > 8) return "mp4-otro";
  return { codec: `mp4a.40.${tipo}`, sampleRate, numberOfChannels, description };
}

/** El contenido de un descriptor, si es el que se espera y cabe entero. */
function abrirDescriptor(bytes: Buffer, etiqueta: number): Buffer | null {
  if (bytes[0] !== etiqueta) return null;
  let largo = 0;
  for (let sitio = 1; sitio <= 4; sitio++) {
    const byte = bytes[sitio] ?? 0;
    largo = (largo << 7) | (byte & 0x7f);
    if (byte < 0x80) return sitio + 1 + largo > bytes.length ? null : bytes.subarray(sitio + 1, sitio + 1 + largo);
  }
  return null;
}

function largoDeSusOpciones(es: Buffer): number {
  const marcas = es[2] ?? 0;
  const dependencia = marcas & 0x80 ? 2 : 0;
  const direccion = marcas & 0x40 ? 1 + (es[3 + dependencia] ?? 0) : 0;
  return 3 + dependencia + direccion + (marcas & 0x20 ? 2 : 0);
}

function lectorDeBits(bytes: Buffer): (cuantos: number) => number {
  let sitio = 0;
  return (cuantos) => {
    let valor = 0;
    for (const fin = sitio + cuantos; sitio < fin; sitio++) {
      if (sitio >= bytes.length * 8) throw new RangeError("la configuración se acaba antes de tiempo");
      valor = (valor << 1) | ((bytes[sitio >> 3]! >> (7 - (sitio & 7))) & 1);
    }
    return valor;
  };
}
