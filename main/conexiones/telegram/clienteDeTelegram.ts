import { ErrorDeUso, ErrorPasajero } from "../../../comun/errores.ts";
import { TEXTO_DE_SOPORTE } from "../../../comun/identidad.ts";
import { objetoDe, leerObjeto } from "../../../comun/objetos.ts";
import { hayFuentes } from "../../anfitrion/index.ts";
import { leerSecreto } from "../../nucleo/index.ts";

export const TOKEN = "telegram.token";

/** Sólo lo arregla el estudiante, con otro token. */
export class TokenDeBotNoValido extends ErrorDeUso {}
/** Telegram lo ha entendido y no quiere. */
export class PeticionRechazada extends ErrorDeUso {}
/** No hay línea, o Telegram no da abasto. */
export class TelegramNoContesta extends ErrorPasajero {}

/** Las pruebas ponen en `ORVELA_TELEGRAM` un Telegram suyo, que atiende las mismas rutas. */
const SITIO = "https://api.telegram.org";
/** Lleva el token dentro: ninguna dirección de éstas se escribe en el registro. */
export const direccionDeTelegram = (ruta: string): string =>
  ((hayFuentes() && process.env["ORVELA_TELEGRAM"]) || SITIO) + ruta;

interface Opciones {
  readonly plazo?: number;
  /** Corta la petición sin esperar a que Telegram conteste. */
  readonly corte?: AbortSignal;
  /** Lo que corre solo no vuelve a preguntar por el llavero. */
  readonly deFondo?: boolean;
}

/** Llama a un método del bot y da lo que contesta. */
export async function llamarATelegram(
  metodo: string,
  cuerpo: object = {},
  { plazo = 45_000, corte, deFondo = true }: Opciones = {},
): Promise<unknown> {
  const token = await leerSecreto(TOKEN, { deFondo });
  if (!token) {
    throw new ErrorDeUso("Todavía no has puesto el token de tu bot. Está en Ajustes, en «Conexiones → Telegram».");
  }
  const limite = AbortSignal.timeout(plazo);
  const { estado, dicho } = await enviar(
    `/bot${token}/${metodo}`,
    cuerpo,
    AbortSignal.any([limite, ...(corte ? [corte] : [])]),
  ).catch(() => {
    if (!corte?.aborted) {
      console.error(`[telegram] ${metodo}: ${limite.aborted ? "sin respuesta a tiempo" : "no se ha podido conectar"}`);
    }
    throw new TelegramNoContesta(
      "No se ha podido hablar con Telegram. Comprueba tu conexión; se vuelve a intentar solo.",
    );
  });
  exigirQueHayaIdoBien(metodo, estado, dicho);
  return dicho["result"];
}

async function enviar(ruta: string, cuerpo: object, signal: AbortSignal) {
  const respuesta = await fetch(direccionDeTelegram(ruta), {
    method: "POST",
    headers: { "content-type": "application/json" },
    body: JSON.stringify(cuerpo),
    redirect: "error",
    signal,
  });
  return { estado: respuesta.status, dicho: leerObjeto(await respuesta.text()) };
}

function exigirQueHayaIdoBien(metodo: string, estado: number, { ok, description }: Record<string, unknown>): void {
  if (estado === 401 || estado === 404) {
    throw new TokenDeBotNoValido(
      "Ese token de bot no vale. Pulsa «Olvidar el token», cópialo otra vez de @BotFather y guárdalo de nuevo.",
    );
  }
  if (estado === 429 || estado >= 500) {
    throw new TelegramNoContesta("Telegram está teniendo problemas ahora mismo. No es cosa tuya; se reintenta solo.");
  }
  if (estado === 409) {
    throw new TelegramNoContesta(
      "Telegram dice que hay otra conexión abierta con este bot. Se reintenta solo en un momento.",
    );
  }
  if (ok === true) return;
  console.error(`[telegram] ${metodo}: ${typeof description === "string" ? description : "sin descripción"}`);
  throw new PeticionRechazada(
    `Telegram ha rechazado la petición. Vuelve a intentarlo; si sigue pasando, ${TEXTO_DE_SOPORTE}.`,
  );
}

/** Cómo se llama el bot. */
export async function probarTelegram(): Promise<{ readonly nombre: string; readonly usuario: string }> {
  const { first_name, username } = objetoDe(await llamarATelegram("getMe", {}, { plazo: 15_000, deFondo: false }));
  return {
    nombre: typeof first_name === "string" && first_name ? first_name : "Sin nombre",
    usuario: typeof username === "string" ? username : "",
  };
}
