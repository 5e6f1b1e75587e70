import { readFile } from "node:fs/promises";
import { extname, join, normalize, sep } from "node:path";
import type { Protocol, Sesion } from "./cdp.ts";
import { CARPETA_DE_LA_INTERFAZ, SERVIDOR_DE_DESARROLLO } from "./sitio.ts";

/** La dirección inventada de la interfaz. Nada sale del ordenador: el núcleo contesta a cada petición de la página. */
export const ORIGEN = "https://orvela.invalid";

const POLITICA =
  "default-src 'none'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src 'self' data: blob:; media-src 'self' blob: orvela-clase:; font-src 'self'; connect-src 'self'; worker-src 'self' blob:; object-src 'none'; frame-src 'none'; frame-ancestors 'none'; base-uri 'none'; form-action 'none'";

const LOCALES = "http://127.0.0.1:* http://localhost:* ws://127.0.0.1:* ws://localhost:*";
const POLITICA_EN_DESARROLLO = `default-src 'self' 'unsafe-inline' data: blob: ${LOCALES}; img-src 'self' data: blob:; media-src 'self' blob: orvela-clase:; script-src 'self' 'unsafe-inline' 'unsafe-eval' ${LOCALES}; base-uri 'none'; form-action 'none'; frame-ancestors 'none'`;

/** Sin «allow-popups» un enlace a otra ventana no hace nada, ni siquiera un destello; el navegador sólo cuenta adónde iba. */
const RECINTO = "sandbox allow-scripts allow-same-origin allow-downloads allow-forms";

/** El micrófono es lo único que la interfaz puede llegar a pedir; lo demás se niega sin preguntar. */
const PERMISOS =
  "microphone=(self), idle-detection=(self), camera=(), display-capture=(), geolocation=(), usb=(), serial=(), hid=(), midi=(), payment=()";

const TIPOS: Readonly<Record<string, string>> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript; charset=utf-8",
  ".css": "text/css; charset=utf-8",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".webp": "image/webp",
  ".ico": "image/x-icon",
  ".woff2": "font/woff2",
};

/**
 * Lo más que viaja en una respuesta de una grabación: el reproductor pide el trozo siguiente él solo. Con trozos de un
 * mega, saltar a un minuto tarda cuatro veces más.
 */
const TROZO_DE_GRABACION = 1 << 18;

export interface Origen {
  /** Contesta a `orvela-clase://fuente/<id>`. Sin él, la ventana no sabe de grabaciones. */
  readonly servirGrabacion?: (direccion: string, rango: string | null) => Promise<Response>;
}

export interface Guardia {
  /** El único documento que la página puede cargar ahora mismo. */
  documento(): string;
  /** Contenido de una descarga que ha preparado el núcleo; cada una se entrega una vez. */
  descarga(ruta: string): Uint8Array | undefined;
  /** La página ha querido irse a otra dirección: se ha quedado donde estaba. */
  alSalir(direccion: URL): void;
}

type Peticion = Protocol.Fetch.requestPausedPayload;

/** Desde aquí, todo lo que pide la página (documentos, guiones, imágenes, «fetch») pasa por el núcleo y por nadie más. */
export async function atenderOrigen(sesion: Sesion, origen: Origen, guardia: Guardia): Promise<void> {
  const rechazar = (requestId: string, errorReason: "Aborted" | "BlockedByClient") =>
    sesion.mandar("Fetch.failRequest", { requestId, errorReason });

  const atender = async ({ requestId, resourceType, request }: Peticion) => {
    const direccion = new URL(request.url);
    const esNuestra = direccion.origin === ORIGEN;
    const descarga = esNuestra ? guardia.descarga(direccion.pathname) : undefined;
    const contestar = (respuesta: Response) => entregar(sesion, requestId, respuesta, cabecerasPara(resourceType));
    if (descarga) return contestar(paraDescargar(descarga));
    if (resourceType === "Document" && request.url !== guardia.documento()) {
      guardia.alSalir(direccion);
      return rechazar(requestId, "Aborted");
    }
    if (!esNuestra) return rechazar(requestId, "BlockedByClient");
    const fuente = /^\/clase\/(\d+)$/.exec(direccion.pathname)?.[1];
    // Una clase se oye, pero ningún guion la lee.
    if (fuente && resourceType !== "Media") return rechazar(requestId, "BlockedByClient");
    if (fuente && origen.servirGrabacion) {
      const rango = acotarRango(request.headers["Range"]);
      return contestar(await origen.servirGrabacion(`orvela-clase://fuente/${fuente}`, rango));
    }
    return contestar(await leerInterfaz(direccion));
  };

  let cerrada = false;
  sesion.once("fin", () => (cerrada = true));
  sesion.on("Fetch.requestPaused", (peticion) => {
    atender(peticion)
      .catch((fallo: unknown) => {
        if (cerrada) return; // ya no está para oír la respuesta
        console.error(`[ventana] no se ha podido servir ${peticion.request.url}:`, fallo);
        return sesion.mandar("Fetch.failRequest", { requestId: peticion.requestId, errorReason: "Failed" });
      })
      .catch(() => {}); // se ha cerrado mientras se lo decíamos
  });
  await sesion.mandar("Fetch.enable", { patterns: [{ urlPattern: "*" }] });
}

async function leerInterfaz({ pathname, search }: URL): Promise<Response> {
  if (SERVIDOR_DE_DESARROLLO) return fetch(SERVIDOR_DE_DESARROLLO + pathname + search);
  const ruta = normalize(join(CARPETA_DE_LA_INTERFAZ, decodeURIComponent(pathname)));
  if (!ruta.startsWith(CARPETA_DE_LA_INTERFAZ + sep)) return new Response(null, { status: 403 });
  const bytes = await readFile(ruta).catch(() => null);
  if (!bytes) return new Response(null, { status: 404 });
  return new Response(bytes, { headers: { "Content-Type": TIPOS[extname(ruta)] ?? "application/octet-stream" } });
}

const paraDescargar = (contenido: Uint8Array) =>
  new Response(Buffer.from(contenido), {
    headers: { "Content-Type": "application/octet-stream", "Content-Disposition": "attachment" },
  });

type Cabecera = readonly [nombre: string, valor: string];

function cabecerasPara(recurso: string): Cabecera[] {
  const cabeceras: Cabecera[] = [
    ["Content-Security-Policy", SERVIDOR_DE_DESARROLLO ? POLITICA_EN_DESARROLLO : POLITICA],
    ["Permissions-Policy", PERMISOS],
    ["X-Content-Type-Options", "nosniff"],
    ["Cache-Control", "no-store"],
  ];
  // En los guiones de fondo el recinto les quitaría su propio origen.
  return recurso === "Document" ? [...cabeceras, ["Content-Security-Policy", RECINTO]] : cabeceras;
}

async function entregar(sesion: Sesion, requestId: string, respuesta: Response, fijas: readonly Cabecera[]) {
  const propias = new Set(fijas.map(([nombre]) => nombre.toLowerCase()));
  const suyas = [...respuesta.headers].filter(([nombre]) => !propias.has(nombre));
  const cuerpo = Buffer.from(await respuesta.arrayBuffer());
  await sesion.mandar("Fetch.fulfillRequest", {
    requestId,
    responseCode: respuesta.status,
    responseHeaders: [...suyas, ...fijas].map(([name, value]) => ({ name, value })),
    body: cuerpo.toString("base64"),
  });
}

/** «bytes=0-» pide horas de grabación de una vez; se le da un trozo y su sitio, y pedirá más cuando lo gaste. */
function acotarRango(rango = "bytes=0-"): string {
  const [, inicio, fin] = /^bytes=(\d+)-(\d*)$/.exec(rango.trim()) ?? [];
  if (inicio === undefined) return rango;
  const tope = Number(inicio) + TROZO_DE_GRABACION - 1;
  return `bytes=${inicio}-${fin ? Math.min(Number(fin), tope) : tope}`;
}
