import { ErrorDeUso, ErrorPasajero } from "../../../comun/errores.ts";
import { leerObjeto } from "../../../comun/objetos.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { borrarSecreto, guardarSecreto, haySecreto, leerSecreto } from "../../nucleo/index.ts";
import { apuntarAvisoDeConexion, quitarAvisoDeConexion } from "../avisosDeConexion.ts";
import { apuntarClienteRechazado, exigirClienteDeGoogle, leerSecretoDelCliente } from "./clienteDeGoogle.ts";
import { direccionDeGoogle } from "./direcciones.ts";

/** El permiso de larga duración. Mientras está, Google cuenta como conectada. */
export const REFRESCO = "google.refresco";
const ACCESO = "google.acceso";
const CADUCA = "google.acceso_caduca";
const MARGEN = 60_000;
const SEGUNDOS_SI_NO_LO_DICE = 3600;

export const PERMISO_RETIRADO =
  "Google ha retirado el permiso de ORVELA. Vuelve a conectarla desde Ajustes, en «Conexiones → Google».";

/** Sólo lo arregla el estudiante, volviendo a conectar. */
export class PermisoRetirado extends ErrorDeUso {}

/** Apunta el aviso, que se queda a la vista hasta que el permiso vuelva, y da el fallo con la misma frase. */
export function perderElPermiso(frase = PERMISO_RETIRADO): PermisoRetirado {
  apuntarAvisoDeConexion("google", "permiso", frase);
  return new PermisoRetirado(frase);
}

export const conectadaConGoogle = (): boolean => haySecreto(REFRESCO);
export const caducidadDelAcceso = (): string | null => leerAjuste(CADUCA);

let renovando: Promise<string> | null = null;

/** Un permiso de acceso que vale ahora. Lo que corre solo lo pide `deFondo`: no vuelve a preguntar por el llavero. */
export async function tokenDeGoogle({ deFondo = false } = {}): Promise<string> {
  if (Date.parse(caducidadDelAcceso() ?? "") - Date.now() > MARGEN) {
    const token = await leerSecreto(ACCESO, { deFondo });
    if (token) return token;
  }
  if (renovando) return renovando;
  const esta = renovar(deFondo);
  renovando = esta;
  try {
    return await esta;
  } finally {
    if (renovando === esta) renovando = null;
  }
}

async function renovar(deFondo: boolean): Promise<string> {
  const refresco = await leerSecreto(REFRESCO, { deFondo });
  if (!refresco) throw new ErrorDeUso("ORVELA no está conectada con Google. Conéctala desde Ajustes.");
  const respuesta = await pedirTokenAGoogle({
    refresh_token: refresco,
    client_id: exigirClienteDeGoogle(),
    client_secret: await leerSecretoDelCliente(deFondo),
    grant_type: "refresh_token",
  });
  const token = respuesta["access_token"];
  if (typeof token !== "string" || token === "") {
    throw new ErrorPasajero("Google no ha devuelto un permiso de acceso.");
  }
  // Mientras Google contestaba se ha podido desconectar, o entrar con otra cuenta: éste ya no es el suyo.
  if ((await leerSecreto(REFRESCO, { deFondo })) !== refresco) return renovar(deFondo);
  await guardarAcceso(token, respuesta["expires_in"]);
  quitarAvisoDeConexion("google");
  return token;
}

export async function guardarAcceso(token: string, segundos: unknown): Promise<void> {
  const dura = typeof segundos === "number" && segundos > 0 ? segundos : SEGUNDOS_SI_NO_LO_DICE;
  await guardarSecreto(ACCESO, token);
  escribirAjuste(CADUCA, new Date(Date.now() + dura * 1000).toISOString());
}

/** Google ya no lo acepta: el próximo que haga falta se pide de nuevo. */
export function olvidarTokenDeAcceso(): void {
  borrarSecreto(ACCESO);
  escribirAjuste(CADUCA, "");
}

export async function pedirTokenAGoogle(campos: Readonly<Record<string, string>>): Promise<Record<string, unknown>> {
  const respuesta = await enviarFormulario("/token", campos).catch((fallo: unknown) => {
    const frase = "No se ha podido hablar con Google. Comprueba tu conexión y vuelve a intentarlo.";
    throw new ErrorPasajero(frase, String(fallo));
  });
  const dicho = leerObjeto(await respuesta.text().catch(() => null));
  if (respuesta.ok) return dicho;
  const error = dicho["error"];
  console.error(`[google] token: ${typeof error === "string" ? error : respuesta.status}`);
  if (error === "invalid_grant") throw perderElPermiso();
  if (respuesta.status === 429 || respuesta.status >= 500) {
    throw new ErrorPasajero("Google está ocupado ahora mismo. Vuelve a intentarlo en un rato.");
  }
  const faltaElSecreto = String(dicho["error_description"]).includes("client_secret");
  if (error === "invalid_client" || faltaElSecreto) {
    apuntarClienteRechazado();
    throw new ErrorDeUso(
      "Google no reconoce el identificador o el secreto de cliente. Vuelve a copiar los dos de tu proyecto de Google, " +
        "en Ajustes → Conexiones → Google.",
    );
  }
  throw new ErrorDeUso("Google ha rechazado la conexión. Vuelve a intentarlo desde Ajustes.");
}

/** Lleva secretos: no sigue a quien lo mande a otro sitio. */
export const enviarFormulario = (ruta: string, campos: Readonly<Record<string, string>>): Promise<Response> =>
  fetch(direccionDeGoogle("permisos", ruta), {
    method: "POST",
    body: new URLSearchParams(campos),
    redirect: "error",
  });
