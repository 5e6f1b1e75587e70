import { mkdtempSync, rmSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";
import { createServer as crear } from "@emulators/core";
import { getGoogleStore, googlePlugin, seedFromConfig } from "@emulators/google";
import { CalendarioDePrueba, type PeticionAGoogle } from "./calendarioDeGoogle.ts";
import { programaDePrueba } from "./programaDePrueba.ts";

export const CLIENTE_DE_PRUEBA = {
  client_id: "123456-abc.apps.googleusercontent.com",
  client_secret: "GOCSPX-secreto-de-prueba",
} as const;
export const CUENTA_DE_PRUEBA = "ana@example.com";

export type { PeticionAGoogle };
/** Estado y cuerpo de la respuesta. */
type Respuesta = readonly [number, string?];

/** Las que el emulador atiende con otro nombre. */
const RUTAS: Readonly<Record<string, string>> = {
  "/token": "/oauth2/token",
  "/revoke": "/oauth2/revoke",
  "/oauth2/v3/userinfo": "/oauth2/v2/userinfo",
};
const NAVEGADOR = "/el-navegador-del-estudiante";

/** Un Google con la cuenta de una estudiante y su proyecto, que atiende las rutas del de verdad. */
export class GoogleDePrueba {
  readonly peticiones: PeticionAGoogle[] = [];
  /** Lo que una prueba hace fallar: lo que devuelve se contesta en lugar de lo que tocaría. */
  falla: (peticion: PeticionAGoogle) => Respuesta | null | Promise<Respuesta | null> = () => null;
  /** Lo que hace la estudiante cuando se le abre el navegador. */
  alAbrirElNavegador: (direccion: string) => unknown = darPermiso;

  readonly #emulador = crear(googlePlugin);
  readonly datos = getGoogleStore(this.#emulador.store);
  /** El del emulador no deja cambiar un evento ni cuenta lo que ha cambiado: éste es aparte. */
  calendario = new CalendarioDePrueba();
  // Con el ordenador ocupado, el cliente no se entera a tiempo de que se ha cerrado una conexión parada, y la usa.
  readonly #servidor = createServer({ keepAliveTimeout: 0 }, (peticion, respuesta) => {
    void (async () => {
      const cuerpo = Buffer.concat(await peticion.toArray());
      const cabeceras = peticion.headers as Record<string, string>;
      const contestada = await this.#atender(peticion.method ?? "GET", peticion.url ?? "/", cabeceras, cuerpo);
      respuesta.writeHead(contestada.status, Object.fromEntries(contestada.headers));
      respuesta.end(Buffer.from(await contestada.arrayBuffer()));
    })().catch(() => respuesta.destroy()); // se ha cortado la línea
  });
  readonly #programas = mkdtempSync(join(tmpdir(), "orvela-navegador-"));

  async abrir(): Promise<void> {
    const { promise, resolve } = Promise.withResolvers<void>();
    this.#servidor.listen(0, "127.0.0.1", resolve);
    await promise;
    seedFromConfig(this.#emulador.store, "", {
      users: [{ email: CUENTA_DE_PRUEBA }],
      oauth_clients: [{ ...CLIENTE_DE_PRUEBA, name: "ORVELA", redirect_uris: [] }],
    });
    const abrir = `fetch(${JSON.stringify(this.base + NAVEGADOR)}, { method: "POST", body: process.argv.at(-1) })`;
    for (const abridor of ["xdg-open", "open", "rundll32"]) programaDePrueba(this.#programas, abridor, abrir);
  }

  cerrar(): void {
    this.#servidor.closeAllConnections();
    this.#servidor.close();
    rmSync(this.#programas, { recursive: true });
  }

  /** Ni calendario ni Drive: la cuenta recién abierta. */
  vaciar(): void {
    this.calendario = new CalendarioDePrueba();
    for (const { id } of this.datos.driveItems.all()) this.datos.driveItems.delete(id);
  }

  get base(): string {
    return `http://127.0.0.1:${(this.#servidor.address() as AddressInfo).port}`;
  }

  /** Con él, el programa habla con este Google y abre este navegador. */
  get entorno(): { readonly ORVELA_GOOGLE: string; readonly PATH: string } {
    return { ORVELA_GOOGLE: this.base, PATH: `${this.#programas}${delimiter}${process.env["PATH"]}` };
  }

  /** Los nombres de lo que hay en el Drive, sin las carpetas. */
  get ficheros(): string[] {
    const esCarpeta = (tipo: string) => tipo === "application/vnd.google-apps.folder";
    return this.datos.driveItems.all().flatMap(({ mime_type: tipo, name }) => (esCarpeta(tipo) ? [] : [name]));
  }

  async #atender(metodo: string, ruta: string, cabeceras: Record<string, string>, cuerpo: Buffer): Promise<Response> {
    const url = new URL(ruta, this.base);
    if (url.pathname === NAVEGADOR) {
      void this.alAbrirElNavegador(cuerpo.toString());
      return new Response();
    }
    const peticion = { metodo, url, cuerpo, cabeceras };
    this.peticiones.push(peticion);
    const fallo = (await this.falla(peticion)) ?? this.#atenderAparte(peticion);
    if (fallo) {
      const headers = { "content-type": "application/json" };
      return new Response(fallo[0] === 204 ? null : fallo[1], { status: fallo[0], headers });
    }
    this.#aceptarLaVuelta(url.searchParams.get("redirect_uri"));
    const destino = new URL(url);
    destino.pathname = RUTAS[url.pathname] ?? url.pathname;
    return this.#emulador.app.fetch(
      new Request(destino, {
        method: metodo,
        headers: cabeceras,
        ...(cuerpo.length > 0 && { body: new Uint8Array(cuerpo) }),
      }),
    );
  }

  #atenderAparte(peticion: PeticionAGoogle): Respuesta | null {
    if (peticion.url.pathname.startsWith("/calendar/")) return this.calendario.atender(peticion);
    return peticion.metodo === "DELETE" ? this.#borrar(peticion.url) : null;
  }

  #borrar({ pathname }: URL): Respuesta {
    const fichero = this.datos.driveItems.findOneBy("google_id", pathname.split("/").at(-1)!);
    return fichero && this.datos.driveItems.delete(fichero.id) ? [204] : [404];
  }

  /** Google deja volver a cualquier puerto del propio ordenador. */
  #aceptarLaVuelta(vuelta: string | null): void {
    if (!vuelta) return;
    for (const { id } of this.datos.oauthClients.all()) this.datos.oauthClients.update(id, { redirect_uris: [vuelta] });
  }
}

/** La estudiante pulsa «Permitir». */
export async function darPermiso(direccion: string): Promise<void> {
  const pagina = await (await fetch(direccion)).text();
  const campos = [...pagina.matchAll(/name="([^"]+)" value="([^"]*)"/g)];
  const body = new URLSearchParams();
  for (const [, nombre, valor] of campos) body.append(nombre!, valor!.replaceAll("&amp;", "&"));
  await fetch(new URL("/o/oauth2/v2/auth/callback", direccion), { method: "POST", body });
}
