import { createServer, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { ErrorDeUso, ErrorPasajero } from "../../../comun/errores.ts";
import { abrirConElSistema } from "../../anfitrion/index.ts";
import { compararSeguro } from "../../nucleo/index.ts";
import { exigirClienteDeGoogle } from "./clienteDeGoogle.ts";
import { direccionDeGoogle } from "./direcciones.ts";
import { paginaDeRespuestaDeGoogle } from "./paginaDeRespuesta.ts";

const RUTA = "/orvela/google";
const ESPERA = 180_000;
const PERMISOS = ["calendar.events", "drive.file", "userinfo.email"].map(
  (permiso) => `https://www.googleapis.com/auth/${permiso}`,
);

interface RespuestaDeGoogle {
  readonly codigo: string;
  /** La dirección exacta a la que ha vuelto: Google la pide otra vez al cambiar el código. */
  readonly redirectUri: string;
}

/** Abre Google en el navegador y espera en este ordenador a que el estudiante vuelva con el permiso. */
export async function esperarRespuestaDeGoogle(estado: string, reto: string): Promise<RespuestaDeGoogle> {
  const { promise, resolve, reject } = Promise.withResolvers<RespuestaDeGoogle>();
  let redirectUri = "";
  const servidor = createServer((peticion, respuesta) => {
    const url = new URL(peticion.url ?? "/", "http://127.0.0.1");
    if (url.pathname !== RUTA) return void respuesta.writeHead(404).end();
    if (!compararSeguro(url.searchParams.get("state") ?? "", estado)) return void respuesta.writeHead(400).end();
    const { titulo, texto, fallo, codigo } = leerVuelta(url.searchParams);
    // La espera acaba cuando la página ya ha salido: cerrar antes dejaría al navegador sin ella.
    contestar(respuesta, paginaDeRespuestaDeGoogle(titulo, texto), () =>
      fallo ? reject(fallo) : resolve({ codigo, redirectUri }),
    );
  });
  servidor.on("error", ({ message }) =>
    reject(new ErrorDeUso(`ORVELA no ha podido preparar la conexión con Google en este ordenador (${message}).`)),
  );
  servidor.listen(0, "127.0.0.1", () => {
    redirectUri = `http://127.0.0.1:${(servidor.address() as AddressInfo).port}${RUTA}`;
    void abrirConElSistema(direccionDelPermiso(redirectUri, estado, reto)).then((abierto) => {
      if (!abierto) reject(new ErrorDeUso("ORVELA no ha podido abrir tu navegador. Ábrelo y vuelve a intentarlo."));
    });
  });
  const agotado =
    "Se ha agotado el tiempo esperando el permiso de Google. Vuelve a intentarlo cuando puedas terminarlo.";
  const reloj = setTimeout(() => reject(new ErrorDeUso(agotado)), ESPERA);
  try {
    return await promise;
  } finally {
    clearTimeout(reloj);
    servidor.close();
    servidor.closeIdleConnections();
  }
}

function contestar(respuesta: ServerResponse, pagina: string, alAcabar: () => void): void {
  respuesta.once("close", alAcabar);
  respuesta.writeHead(200, { "content-type": "text/html; charset=utf-8", connection: "close" }).end(pagina);
}

interface Vuelta {
  readonly titulo: string;
  readonly texto: string;
  readonly codigo: string;
  readonly fallo?: ErrorDeUso;
}

function leerVuelta(datos: URLSearchParams): Vuelta {
  const [error, codigo] = [datos.get("error"), datos.get("code") ?? ""];
  const sinPermiso = { titulo: "No se ha conectado", codigo: "" };
  if (error === "access_denied") {
    const texto = "Has cancelado el permiso. Puedes cerrar esta pestaña y volver a ORVELA.";
    const fallo = new ErrorDeUso("No has dado permiso a ORVELA. Puedes volver a intentarlo cuando quieras.");
    return { ...sinPermiso, texto, fallo };
  }
  if (error !== null) {
    const texto = "Google no ha dado el permiso. Puedes cerrar esta pestaña y volver a ORVELA.";
    return { ...sinPermiso, texto, fallo: new ErrorDeUso("Google no ha dado el permiso. Vuelve a intentarlo.") };
  }
  if (codigo === "") {
    const texto = "Google no ha devuelto nada. Vuelve a intentarlo.";
    return { ...sinPermiso, texto, fallo: new ErrorPasajero("Google no ha devuelto el permiso.") };
  }
  const texto = "Vuelve a ORVELA: allí termina de conectarse y te dice si ha ido bien. Puedes cerrar esta pestaña.";
  return { titulo: "Permiso recibido", texto, codigo };
}

function direccionDelPermiso(redirectUri: string, estado: string, reto: string): string {
  const datos = new URLSearchParams({
    client_id: exigirClienteDeGoogle(),
    redirect_uri: redirectUri,
    response_type: "code",
    scope: PERMISOS.join(" "),
    state: estado,
    code_challenge: reto,
    code_challenge_method: "S256",
    access_type: "offline",
    prompt: "consent",
  });
  return `${direccionDeGoogle("cuentas", "/o/oauth2/v2/auth")}?${datos.toString()}`;
}
