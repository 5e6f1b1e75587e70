import type { Dispatcher, RequestInit, Response } from "undici";

/** Una petición que lleva una clave: no sigue redirecciones, porque la clave iría detrás. */
export async function pedir(url: string, opciones: RequestInit): Promise<Response> {
  const { fetch, getGlobalDispatcher } = await import("undici"); // sólo lo carga quien usa la inteligencia
  const dispatcher = getGlobalDispatcher().compose(sinPlazosPropios);
  return fetch(url, { ...opciones, redirect: "error", dispatcher });
}

/** Los suyos son de cinco minutos, y una respuesta que no va en directo puede pasarse quince callada. */
const sinPlazosPropios: Dispatcher.DispatcherComposeInterceptor = (despachar) => (opciones, manejador) =>
  despachar({ ...opciones, headersTimeout: 0, bodyTimeout: 0 }, manejador);
