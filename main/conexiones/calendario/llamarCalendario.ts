import { ErrorDeUso, ErrorPasajero } from "../../../comun/errores.ts";
import { TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { esObjeto, valorDeJson } from "../../../comun/objetos.ts";
import { ponerPlazo } from "../../../comun/tiempo/plazos.ts";
import { direccionDeGoogle } from "../google/direcciones.ts";
import { olvidarTokenDeAcceso, PERMISO_RETIRADO, PermisoRetirado, tokenDeGoogle } from "../google/permiso.ts";

const EVENTOS = "/calendar/v3/calendars/primary/events";
const PLAZO = 60_000;

/** Google ya no recuerda lo que se le pregunta: ni desde dónde seguir leyendo, ni un evento que se borró. */
export class ErrorDeResincronizar extends ErrorDeUso {}
export class ErrorNoEsta extends ErrorDeUso {}
export class ErrorIdOcupado extends ErrorDeUso {}
/** Alguien lo ha cambiado en Google después de la última vez que se leyó. */
export class ErrorHaCambiado extends ErrorDeUso {}
/** Google no contesta, o se han parado las llamadas: preguntar por otro evento daría lo mismo. */
export class SinRespuesta extends ErrorPasajero {}

export interface Peticion {
  readonly metodo?: "GET" | "POST" | "PUT" | "PATCH" | "DELETE";
  readonly cuerpo?: object;
  /** Sólo se cambia si en Google sigue siendo esta versión. */
  readonly etag?: string | null;
}

type Objeto = Readonly<Record<string, unknown>>;

interface Respuesta {
  readonly estado: number;
  readonly texto: string;
}

let parada = new AbortController();

/** Las que están esperando acaban ya, y las nuevas ni salen, hasta que se permitan otra vez. */
export const pararLlamadas = (): void => parada.abort();
export const permitirLlamadas = (): void => {
  if (parada.signal.aborted) parada = new AbortController();
};
export const llamadasParadas = (): boolean => parada.signal.aborted;

export const rutaDelEvento = (googleId: string): string => `/${encodeURIComponent(googleId)}`;

/** Lo que contesta Google Calendar, o nada si no trae nada que leer. La ruta va detrás de la de los eventos. */
export async function llamarCalendario(ruta: string, peticion: Peticion = {}): Promise<Objeto | null> {
  let respuesta = await enviar(ruta, peticion);
  if (respuesta.estado === 401) {
    olvidarTokenDeAcceso(); // puede haber caducado antes de lo que dice el reloj de aquí: se prueba con uno nuevo
    respuesta = await enviar(ruta, peticion);
  }
  exigirQueHayaIdoBien(ruta, respuesta);
  const valor = valorDeJson(respuesta.texto);
  return esObjeto(valor) ? valor : null;
}

/** Sin el permiso, mejor saberlo antes de intentarlo con cada evento. */
export const comprobarElPermiso = (deFondo: boolean): Promise<string> => conPlazo(() => tokenDeGoogle({ deFondo }));

const enviar = (ruta: string, { metodo = "GET", cuerpo, etag }: Peticion): Promise<Respuesta> =>
  conPlazo(async (signal) => {
    const headers = {
      authorization: `Bearer ${await tokenDeGoogle()}`,
      ...(cuerpo && { "content-type": "application/json" }),
      ...(etag && { "if-match": etag }),
    };
    const opciones = { method: metodo, headers, signal, ...(cuerpo && { body: JSON.stringify(cuerpo) }) };
    try {
      const respuesta = await fetch(direccionDeGoogle("api", EVENTOS + ruta), opciones);
      return { estado: respuesta.status, texto: await respuesta.text() };
    } catch (fallo) {
      throw new ErrorPasajero(SIN_LINEA, String(fallo));
    }
  });

/** Un servidor que no contesta no puede dejar el calendario parado hasta que se cierre ORVELA. */
async function conPlazo<T>(hacer: (senal: AbortSignal) => Promise<T>): Promise<T> {
  const agotado = new AbortController();
  const senal = AbortSignal.any([agotado.signal, parada.signal]);
  const { promise: seCorta, reject } = Promise.withResolvers<never>();
  const cortar = () => reject(new SinRespuesta(SIN_LINEA));
  if (senal.aborted) cortar();
  senal.addEventListener("abort", cortar);
  const dejarDeContar = ponerPlazo(PLAZO, () => agotado.abort());
  try {
    return await Promise.race([seCorta, hacer(senal)]);
  } finally {
    dejarDeContar();
    senal.removeEventListener("abort", cortar);
  }
}

const SIN_LINEA = "No se ha podido hablar con Google Calendar. Se vuelve a intentar solo.";
export const OCUPADO = "Google Calendar está ocupado ahora mismo. No es cosa tuya; se reintenta solo.";

function exigirQueHayaIdoBien(ruta: string, { estado, texto }: Respuesta): void {
  if (estado >= 200 && estado < 300) return;
  if (estado === 410) throw new ErrorDeResincronizar("Google pidió volver a mirarlo todo desde el principio.");
  if (estado === 404) throw new ErrorNoEsta("Un evento ya no estaba en Google. Se ha seguido con el resto.");
  if (estado === 409) throw new ErrorIdOcupado("Google ya tiene un evento con ese número.");
  if (estado === 412) throw new ErrorHaCambiado("Ese evento ha cambiado en Google.");
  if (estado === 401) throw new PermisoRetirado(PERMISO_RETIRADO);
  if (estado === 429 || estado >= 500) throw new ErrorPasajero(OCUPADO);
  console.error(`[google] ${EVENTOS}${ruta.split("?")[0]}: ${estado} ${texto.slice(0, 300)}`);
  if (estado !== 403) {
    throw new ErrorDeUso(
      `Google Calendar ha rechazado la petición. Vuelve a intentarlo; si sigue pasando, ${TEXTO_DE_SOPORTE}.`,
    );
  }
  if (/insufficient|forbidden|accessNotConfigured/i.test(texto)) {
    throw new ErrorDeUso(
      "Google no deja a ORVELA tocar tu calendario. Vuelve a conectarla desde Ajustes, en «Conexiones → Google».",
    );
  }
  throw new ErrorPasajero(
    "Google Calendar pide que se le hagan menos peticiones. Se reintenta solo dentro de un rato.",
  );
}
