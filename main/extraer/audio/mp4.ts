import { ErrorDeUso } from "../../../comun/errores.ts";
import { leerConfiguracionDeAac } from "./configuracionDeAac.ts";
import { type RechazoDeMp4, TEXTOS_DE_AUDIO } from "./formatos.ts";
import type { LectorAleatorio } from "./lectorAleatorio.ts";
import type { ConfiguracionDeAudio, PaquetesDeAudio } from "./paquetes.ts";
import { leerTablas, type TablasDeMuestras } from "./tablasDeMp4.ts";

export interface DescripcionDeM4a extends Omit<PaquetesDeAudio, "paquetes"> {
  readonly tablas: TablasDeMuestras;
}

const INDICE_MAXIMO = 64 * 1_048_576;
/** Un fichero hecho de cajas vacías tendría decenas de millones. */
const CAJAS_MAXIMAS = 200_000;

/** Corta el recorrido: ya se sabe por qué este MP4 no vale. */
class NoVale extends Error {
  readonly rechazo: RechazoDeMp4;
  constructor(rechazo: RechazoDeMp4) {
    super(rechazo);
    this.rechazo = rechazo;
  }
}

/** Mira por dentro un MP4 hasta saber qué es: un M4A que se puede leer, o por qué no. */
export async function recorrerMp4(lector: LectorAleatorio): Promise<DescripcionDeM4a | RechazoDeMp4> {
  try {
    const { indice, fragmentado } = await buscarIndice(lector);
    return describirM4a(indice, fragmentado, lector.tamano);
  } catch (fallo) {
    if (fallo instanceof NoVale) return fallo.rechazo;
    // Un número fuera de sitio manda a leer donde no hay nada.
    if (fallo instanceof RangeError) return "mp4-roto";
    throw fallo;
  }
}

async function buscarIndice(lector: LectorAleatorio): Promise<{ indice: Buffer; fragmentado: boolean }> {
  let moov: { desde: number; largo: number } | null = null;
  let fragmentado = false;
  for (let sitio = 0, cajas = 0; sitio + 8 <= lector.tamano; cajas++) {
    if (cajas === CAJAS_MAXIMAS) throw new NoVale("mp4-roto");
    const cabecera = await lector.leer(sitio, 16);
    const { largo, cuerpo } = medirCaja(cabecera, 0, lector.tamano - sitio);
    const tipo = cabecera.toString("latin1", 4, 8);
    if (tipo === "moov") moov = { desde: sitio + cuerpo, largo: Math.min(largo, lector.tamano - sitio) - cuerpo };
    if (tipo === "moof") fragmentado = true;
    sitio += largo;
  }
  if (!moov) throw new NoVale(fragmentado ? "mp4-fragmentado" : "mp4-sin-indice");
  if (moov.largo > INDICE_MAXIMO) throw new ErrorDeUso(TEXTOS_DE_AUDIO.indiceEnorme);
  return { indice: Buffer.from(await lector.leer(moov.desde, moov.largo)), fragmentado };
}

/** Cuánto ocupa una caja y dónde empieza su contenido: con 1 el tamaño va detrás, con 0 llega hasta el final. */
function medirCaja(bytes: Buffer, sitio: number, queda: number): { largo: number; cuerpo: 8 | 16 } {
  const dicho = bytes.readUInt32BE(sitio);
  const cuerpo = dicho === 1 ? 16 : 8;
  const largo = dicho === 1 ? Number(bytes.readBigUInt64BE(sitio + 8)) : dicho === 0 ? queda : dicho;
  if (largo < cuerpo) throw new NoVale("mp4-roto");
  return { largo, cuerpo };
}

/** El contenido de las cajas de un tipo que hay dentro de otra, en su orden. */
function* cajas(dentro: Buffer, tipo: string, desde = 0): Generator<Buffer, undefined> {
  const buscado = Buffer.from(tipo, "latin1").readUInt32BE();
  for (let sitio = desde; sitio + 8 <= dentro.length;) {
    const { largo, cuerpo } = medirCaja(dentro, sitio, dentro.length - sitio);
    if (sitio + largo > dentro.length) throw new NoVale("mp4-roto");
    if (dentro.readUInt32BE(sitio + 4) === buscado) yield dentro.subarray(sitio + cuerpo, sitio + largo);
    sitio += largo;
  }
}

const caja = (dentro: Buffer, tipo: string, desde = 0): Buffer | undefined => cajas(dentro, tipo, desde).next().value;

function exigir<T>(valor: T | undefined, rechazo: RechazoDeMp4 = "mp4-roto"): T {
  if (valor === undefined) throw new NoVale(rechazo);
  return valor;
}

function describirM4a(indice: Buffer, conFragmentos: boolean, tamano: number): DescripcionDeM4a {
  const fragmentado = conFragmentos || caja(indice, "mvex") !== undefined;
  const mvhd = exigir(caja(indice, "mvhd"));
  const escalaDelFichero = mvhd.readUInt32BE(mvhd[0] === 1 ? 20 : 12);

  const pista = buscarPistaDeSonido(indice);
  const mdia = exigir(caja(pista, "mdia"));
  const mdhd = exigir(caja(mdia, "mdhd"));
  const stbl = exigir(caja(exigir(caja(mdia, "minf")), "stbl"));
  const [escala, dura] =
    mdhd[0] === 1
      ? [mdhd.readUInt32BE(20), Number(mdhd.readBigUInt64BE(24))]
      : [mdhd.readUInt32BE(12), mdhd.readUInt32BE(16)];
  if (escala === 0) throw new NoVale("mp4-roto");

  const config = leerSonido(exigir(caja(stbl, "stsd")));
  if (fragmentado) throw new NoVale("mp4-fragmentado");
  const tablas = exigir(leerTablas((tipo) => caja(stbl, tipo), tamano) ?? undefined);
  const elst = caja(caja(pista, "edts") ?? Buffer.alloc(0), "elst");
  return { config, tablas, ...leerCortes(elst, escalaDelFichero, escala, dura / escala) };
}

function buscarPistaDeSonido(indice: Buffer): Buffer {
  let sonido: Buffer | undefined;
  for (const pista of cajas(indice, "trak")) {
    const hdlr = caja(caja(pista, "mdia") ?? Buffer.alloc(0), "hdlr");
    const clase = hdlr?.toString("latin1", 8, 12);
    if (clase === "vide") throw new NoVale("mp4-video");
    if (clase === "soun") sonido ??= pista;
  }
  return exigir(sonido, "mp4-otro");
}

/** Cuánto ocupa la ficha del sonido antes de sus cajas, según su versión. */
const LARGO_DE_LA_FICHA = [28, 44, 64];

function leerSonido(stsd: Buffer): ConfiguracionDeAudio {
  const { largo, cuerpo } = medirCaja(stsd, 8, stsd.length - 8);
  if (8 + largo > stsd.length) throw new NoVale("mp4-roto");
  const codec = stsd.toString("latin1", 12, 16);
  if (codec === "alac") throw new NoVale("mp4-alac");
  if (codec !== "mp4a") throw new NoVale("mp4-otro");
  const ficha = stsd.subarray(8 + cuerpo, 8 + largo);
  const desde = LARGO_DE_LA_FICHA[ficha.readUInt16BE(8)] ?? 28;
  const esds = caja(ficha, "esds", desde) ?? caja(caja(ficha, "wave", desde) ?? Buffer.alloc(0), "esds");
  const config = leerConfiguracionDeAac(exigir(esds), ficha.readUInt16BE(16));
  if (typeof config === "string") throw new NoVale(config);
  return config;
}

interface Cortes {
  readonly saltar: number;
  readonly delante: number;
  readonly duracion: number;
}

/** La lista de cortes dice qué parte de lo grabado suena: sin ella, toda. */
function leerCortes(elst: Buffer | undefined, escalaDelFichero: number, escala: number, entera: number): Cortes {
  if (!elst || escalaDelFichero === 0) return { saltar: 0, delante: 0, duracion: entera };
  const largas = elst[0] === 1;
  const paso = largas ? 20 : 12;
  const cuantos = Math.min(elst.readUInt32BE(4), Math.floor((elst.length - 8) / paso));
  let saltar: number | null = null;
  let delante = 0;
  let suena = 0;
  for (let sitio = 8; sitio < 8 + cuantos * paso; sitio += paso) {
    const dura = largas ? Number(elst.readBigUInt64BE(sitio)) : elst.readUInt32BE(sitio);
    const desde = largas ? Number(elst.readBigInt64BE(sitio + 8)) : elst.readInt32BE(sitio + 4);
    const segundos = dura / escalaDelFichero;
    if (desde !== -1) {
      saltar ??= desde / escala;
      suena += segundos;
    } else if (saltar === null) delante += segundos;
  }
  if (saltar === null) return { saltar: 0, delante, duracion: entera };
  return { saltar, delante, duracion: suena > 0 ? suena : Math.max(0, entera - saltar) };
}
