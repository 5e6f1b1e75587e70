import { setTimeout as esperar } from "node:timers/promises";
import { objetoDe } from "../../../comun/objetos.ts";
import { textoDeErrorDeLectura } from "../../../comun/textosDeError.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { haySecreto } from "../../nucleo/index.ts";
import { apuntarAvisoDeConexion, quitarAvisoDeConexion } from "../avisosDeConexion.ts";
import { A_MEDIAS, ACTIVO, SIGUIENTE, telegramActivo, ULTIMO_FALLO } from "./ajustesDelBot.ts";
import { llamarATelegram, TelegramNoContesta, TOKEN, TokenDeBotNoValido } from "./clienteDeTelegram.ts";
import { atenderBotonDeTelegram } from "./conversacion/atenderBoton.ts";
import { atenderMensajeDeTelegram } from "./conversacion/atenderMensaje.ts";
import { decirLoQueQuedoAMedias } from "./mandar.ts";
import { leerBotonPulsado, leerMensajeDeTelegram } from "./novedades.ts";
import { comprobarCodigoDeVinculo, esDelVinculado } from "./vinculo.ts";

/** Lo que espera Telegram con la petición abierta a que haya algo que contar. */
const SEGUNDOS_DE_ESPERA = 30;
const PAUSA_TRAS_UN_FALLO = 15_000;

let corte: AbortController | null = null;
let escucha: Promise<void> = Promise.resolve();

export const escuchandoTelegram = (): boolean => corte !== null;

/**
 * Atiende lo que le llega al bot hasta que se pare. Sólo hay una escucha a la vez: la que empieza espera a que la anterior
 * termine lo que tuviera entre manos.
 */
export function escucharTelegram(): void {
  if (corte || !telegramActivo() || !haySecreto(TOKEN)) return;
  const mio = new AbortController();
  corte = mio;
  escucha = escucha
    .then(() => escucharHasta(mio.signal))
    .catch((fallo: unknown) => console.error("[telegram] escuchando:", fallo))
    .finally(() => {
      if (corte === mio) corte = null;
    });
}

/** Lo que estuviera atendiendo lo acaba. */
export function pararTelegram(): void {
  corte?.abort();
  corte = null;
}

async function escucharHasta(senal: AbortSignal): Promise<void> {
  while (!senal.aborted) {
    try {
      await decirLoQueQuedoAMedias();
      for (const novedad of await pedirNovedades(senal)) {
        if (senal.aborted) return;
        await atender(objetoDe(novedad));
      }
    } catch (fallo) {
      if (senal.aborted || !seReintenta(fallo)) return;
      await esperar(PAUSA_TRAS_UN_FALLO, undefined, { signal: senal }).catch(() => {});
    }
  }
}

async function pedirNovedades(corte: AbortSignal): Promise<unknown[]> {
  const pedido = {
    offset: Number(leerAjuste(SIGUIENTE)) || 0,
    timeout: SEGUNDOS_DE_ESPERA,
    allowed_updates: ["message", "callback_query"],
  };
  const novedades = await llamarATelegram("getUpdates", pedido, { corte });
  if (!Array.isArray(novedades)) {
    // Si contase como que no hay nada, se volvería a preguntar sin parar.
    throw new TelegramNoContesta("Telegram está teniendo problemas ahora mismo. No es cosa tuya; se reintenta solo.");
  }
  if (!corte.aborted) {
    if (leerAjuste(ULTIMO_FALLO)) escribirAjuste(ULTIMO_FALLO, "");
    quitarAvisoDeConexion("telegram");
  }
  return novedades;
}

/** Se apunta como vista antes de atenderla: si algo se corta en medio, no se hace dos veces. */
async function atender(novedad: Record<string, unknown>): Promise<void> {
  const numero = novedad["update_id"];
  if (typeof numero === "number") escribirAjuste(SIGUIENTE, String(numero + 1));

  const boton = leerBotonPulsado(novedad);
  if (boton) {
    if (esDelVinculado(boton)) await atenderBotonDeTelegram(boton);
    return;
  }
  const mensaje = leerMensajeDeTelegram(novedad);
  if (!mensaje || (await comprobarCodigoDeVinculo(mensaje))) return;
  if (!esDelVinculado(mensaje)) return;
  escribirAjuste(A_MEDIAS, String(mensaje.id));
  await atenderMensajeDeTelegram(mensaje);
  escribirAjuste(A_MEDIAS, "");
}

/** Deja dicho qué ha fallado. Un token que no vale apaga el bot: insistir no lo arregla. */
function seReintenta(fallo: unknown): boolean {
  const motivo = textoDeErrorDeLectura(fallo);
  escribirAjuste(ULTIMO_FALLO, motivo);
  if (!(fallo instanceof TokenDeBotNoValido)) return true;
  escribirAjuste(ACTIVO, "0");
  apuntarAvisoDeConexion("telegram", "token", motivo);
  return false;
}
