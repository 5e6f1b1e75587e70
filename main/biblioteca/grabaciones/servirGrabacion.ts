import { createReadStream, realpathSync, statSync } from "node:fs";
import { extname, resolve, sep } from "node:path";
import { Readable } from "node:stream";
import type { DisponibilidadDeGrabacion } from "../../../bridge/contrato/fuentes.ts";
import { NOMBRES_DERIVADOS } from "../../../comun/identidad.ts";
import { cursoActivo } from "../../cursos/index.ts";
import { obtenerCarpetaDeDatos } from "../../datos/index.ts";
import { tipoPorExtension } from "../../extraer/index.ts";
import { estaBloqueada } from "../../nucleo/index.ts";
import { ficheroDeFuente } from "../fuentes.ts";
import { dondeEstaAhora, estaEnMedios } from "../medios.ts";

const TIPOS: Readonly<Record<string, string>> = {
  ".wav": "audio/wav",
  ".mp3": "audio/mpeg",
  ".flac": "audio/flac",
  ".ogg": "audio/ogg",
  ".opus": "audio/ogg",
  ".oga": "audio/ogg",
  ".m4a": "audio/mp4",
  ".aac": "audio/aac",
};

type Grabacion =
  | { readonly ok: true; readonly ruta: string; readonly mime: string; readonly bytes: number }
  | { readonly ok: false; readonly estado: 403 | 404; readonly motivo: string | null };

const no = (estado: 403 | 404, motivo: string | null): Grabacion => ({ ok: false, estado, motivo });

const YA_NO_ESTA = "La grabación de esta clase ya no está en la carpeta de ORVELA.";

const direccionDeGrabacion = (fuente: number) => `${NOMBRES_DERIVADOS.esquemaDeClases}://fuente/${fuente}`;
const DIRECCION = new RegExp(`^${NOMBRES_DERIVADOS.esquemaDeClases}://fuente/(\\d{1,12})/?$`);

/** Si se puede oír una grabación aquí y ahora, y qué fichero es. */
function grabacionDeClase(id: number): Grabacion {
  const fuente = ficheroDeFuente(id);
  if (!fuente) return no(404, "Ese material ya no está en la biblioteca.");
  const { tipo, ruta_fichero, estudio_id, curso_cerrado } = fuente;
  if (tipo !== "audio" || !ruta_fichero || tipoPorExtension(ruta_fichero) !== "audio") return no(403, null);
  // Uno cerrado no se puede abrir, pero se mira en el Histórico.
  if (!curso_cerrado && (estudio_id === null || estudio_id !== cursoActivo())) {
    return no(403, "Esta clase es de otro curso: su grabación se oye con ese curso como activo.");
  }
  const ruta = dondeEstaAhora(ruta_fichero);
  if (!estaEnMedios(ruta)) return no(403, YA_NO_ESTA);
  const fichero = mirarFichero(ruta);
  if (typeof fichero === "number") return no(fichero, YA_NO_ESTA);
  // En un AAC suelto no se puede saltar a un minuto: se sirve el WAV que se hizo de él, si está.
  const gemelo = extname(fichero.ruta).toLowerCase() === ".aac" ? mirarFichero(`${fichero.ruta}.wav`) : 404;
  if (typeof gemelo !== "number" && gemelo.bytes > 44) return { ok: true, mime: "audio/wav", ...gemelo };
  return { ok: true, mime: TIPOS[extname(fichero.ruta).toLowerCase()] ?? "application/octet-stream", ...fichero };
}

/** Con los enlaces resueltos: uno dentro de «medios» podría llevar a cualquier fichero del ordenador. */
function mirarFichero(ruta: string): { ruta: string; bytes: number } | 403 | 404 {
  try {
    const real = realpathSync(ruta);
    if (!real.startsWith(realpathSync(resolve(obtenerCarpetaDeDatos(), "medios")) + sep)) return 403;
    const datos = statSync(real);
    return datos.isFile() && datos.size > 0 ? { ruta: real, bytes: datos.size } : 404;
  } catch {
    return 404;
  }
}

export function disponibilidadDeGrabacion(fuente: number): DisponibilidadDeGrabacion {
  const grabacion = grabacionDeClase(fuente);
  return grabacion.ok
    ? { disponible: true, direccion: direccionDeGrabacion(fuente), motivo: null }
    : { disponible: false, direccion: null, motivo: grabacion.motivo };
}

interface Rango {
  readonly desde: number;
  readonly hasta: number;
}

/** Un solo trozo, como lo pide un reproductor: «bytes=500-», «bytes=0-99» o «bytes=-200». */
export function rangoPedido(cabecera: string, tamano: number): Rango | null {
  const [, inicio = "", fin = ""] = /^bytes=(\d*)-(\d*)$/.exec(cabecera.trim()) ?? [];
  if (inicio === "") {
    const ultimos = Number(fin);
    return ultimos > 0 && tamano > 0 ? { desde: Math.max(0, tamano - ultimos), hasta: tamano - 1 } : null;
  }
  const desde = Number(inicio);
  const hasta = fin === "" ? tamano - 1 : Math.min(Number(fin), tamano - 1);
  return Number.isSafeInteger(desde) && desde <= hasta ? { desde, hasta } : null;
}

/** Contesta al reproductor. No se recuerda nada: una grabación borrada o de otro curso deja de oírse en el acto. */
export async function servirGrabacion(direccion: string, rango: string | null): Promise<Response> {
  if (estaBloqueada()) return new Response(null, { status: 403 });
  const id = DIRECCION.exec(direccion)?.[1];
  if (id === undefined) return new Response(null, { status: 400 });
  const grabacion = grabacionDeClase(Number(id));
  if (!grabacion.ok) return new Response(null, { status: grabacion.estado });

  const { ruta, mime, bytes } = grabacion;
  const comunes = { "Content-Type": mime, "Accept-Ranges": "bytes", "Cache-Control": "no-store" };
  const leer = ({ desde, hasta }: Rango) =>
    Readable.toWeb(createReadStream(ruta, { start: desde, end: hasta })) as ReadableStream<Uint8Array>;
  if (!rango?.trim()) {
    const headers = { ...comunes, "Content-Length": String(bytes) };
    return new Response(leer({ desde: 0, hasta: bytes - 1 }), { headers });
  }
  const trozo = rangoPedido(rango, bytes);
  if (!trozo) return new Response(null, { status: 416, headers: { ...comunes, "Content-Range": `bytes */${bytes}` } });
  const { desde, hasta } = trozo;
  const headers = {
    ...comunes,
    "Content-Length": String(hasta - desde + 1),
    "Content-Range": `bytes ${desde}-${hasta}/${bytes}`,
  };
  return new Response(leer(trozo), { status: 206, headers });
}
