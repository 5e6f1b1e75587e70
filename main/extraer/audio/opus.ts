import { ErrorDeUso } from "../../../comun/errores.ts";
import { TEXTOS_DE_AUDIO } from "./formatos.ts";
import type { LectorAleatorio } from "./lectorAleatorio.ts";
import type { PaqueteDeAudio, PaquetesDeAudio } from "./paquetes.ts";

const HERCIOS = 48_000;
const CABECERA_MAXIMA = 27 + 255;
/** Ninguno de verdad llega a la décima parte; uno sin fin llenaría la memoria. */
const PAQUETE_MAXIMO = 1_048_576;

interface PaginaOgg {
  readonly continua: boolean;
  readonly esPrimera: boolean;
  readonly esUltima: boolean;
  /** Muestras dadas hasta el final de esta página; -1 si en ella no acaba ningún paquete. */
  readonly posicion: number;
  readonly serie: number;
  /** Largos de los trozos de paquete que lleva: uno de 255 sigue en el siguiente. */
  readonly trozos: Buffer;
  readonly cabecera: number;
  /** De la página entera. */
  readonly largo: number;
}

function leerPagina(bytes: Buffer, sitio = 0): PaginaOgg | null {
  if (bytes.length < sitio + 27 || bytes.toString("latin1", sitio, sitio + 5) !== "OggS\0") return null;
  const marcas = bytes[sitio + 5]!;
  const cabecera = 27 + bytes[sitio + 26]!;
  const trozos = Buffer.from(bytes.subarray(sitio + 27, sitio + cabecera));
  if (27 + trozos.length < cabecera) return null;
  return {
    continua: (marcas & 1) !== 0,
    esPrimera: (marcas & 2) !== 0,
    esUltima: (marcas & 4) !== 0,
    posicion: Number(bytes.readBigInt64LE(sitio + 6)),
    serie: bytes.readUInt32LE(sitio + 14),
    trozos,
    cabecera,
    largo: trozos.reduce((suma, trozo) => suma + trozo, cabecera),
  };
}

export async function prepararOpus(lector: LectorAleatorio): Promise<PaquetesDeAudio> {
  const pagina = leerPagina(await lector.leer(0, CABECERA_MAXIMA));
  const cabeza = pagina && Buffer.from(await lector.leer(pagina.cabecera, pagina.trozos[0] ?? 0));
  const esOpus = cabeza && cabeza.length >= 19 && cabeza.toString("latin1", 0, 8) === "OpusHead" && cabeza[8]! < 16;
  if (!pagina?.esPrimera || !esOpus) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
  const canales = cabeza[9]!;
  const familia = cabeza[18]!;
  if (familia > 1 || canales === 0 || canales > 8) throw new ErrorDeUso(TEXTOS_DE_AUDIO.opusRaro);
  const sobranAlPrincipio = cabeza.readUInt16LE(10);
  return {
    config: { codec: "opus", sampleRate: HERCIOS, numberOfChannels: canales, description: cabeza },
    saltar: 0,
    delante: 0,
    duracion: Math.max(0, (await ultimaPosicion(lector, pagina.serie)) - sobranAlPrincipio) / HERCIOS,
    paquetes: leerPaquetes(lector, pagina.serie),
  };
}

/** La duración está en la última página: se busca desde el final, sin recorrer la grabación. */
async function ultimaPosicion(lector: LectorAleatorio, serie: number): Promise<number> {
  for (const ventana of [65_536, 1_048_576]) {
    const final = await lector.leer(Math.max(0, lector.tamano - ventana), ventana);
    for (let hasta = final.length; hasta > 0;) {
      const sitio = final.subarray(0, hasta).lastIndexOf("OggS");
      if (sitio === -1) break;
      const pagina = leerPagina(final, sitio);
      const entera = pagina && sitio + pagina.largo <= final.length;
      if (entera && pagina.serie === serie && pagina.posicion >= 0) return pagina.posicion;
      hasta = sitio + 3;
    }
  }
  throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
}

async function* leerPaquetes(lector: LectorAleatorio, serie: number): AsyncGenerator<PaqueteDeAudio> {
  let acabados = 0;
  let aMedias: Buffer = Buffer.alloc(0);
  for (let sitio = 0; sitio < lector.tamano;) {
    const pagina = leerPagina(await lector.leer(sitio, CABECERA_MAXIMA));
    if (!pagina || sitio + pagina.largo > lector.tamano) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
    const cuerpo = await lector.leer(sitio + pagina.cabecera, pagina.largo - pagina.cabecera);
    sitio += pagina.largo;
    if (pagina.serie !== serie) continue;
    if (!pagina.continua) aMedias = Buffer.alloc(0);

    let inicio = 0;
    let fin = 0;
    for (const trozo of pagina.trozos) {
      fin += trozo;
      if (trozo === 255) continue;
      const datos = Buffer.concat([aMedias, cuerpo.subarray(inicio, fin)]);
      aMedias = Buffer.alloc(0);
      inicio = fin;
      acabados += 1;
      // Los dos primeros son la cabecera y los comentarios.
      if (acabados > 2 && datos.length > 0) yield { datos, muestras: contarMuestras(datos) };
    }
    // De los comentarios, que pueden traer una carátula entera, no se guarda nada.
    if (acabados >= 2) aMedias = Buffer.concat([aMedias, cuerpo.subarray(inicio)]);
    if (aMedias.length > PAQUETE_MAXIMO) throw new ErrorDeUso(TEXTOS_DE_AUDIO.roto);
    if (pagina.esUltima) return;
  }
}

/** Lo que dura un paquete, según sus primeros bytes (RFC 6716, apartado 3.1). */
function contarMuestras([primero = 0, segundo = 0]: Buffer): number {
  const modo = primero >> 3;
  const trama = modo < 12 ? [480, 960, 1920, 2880][modo & 3]! : modo < 16 ? [480, 960][modo & 1]! : 120 << (modo & 3);
  return trama * [1, 2, 2, segundo & 63][primero & 3]!;
}
