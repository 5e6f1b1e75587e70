import { recortarTexto } from "../../../comun/texto/textos.ts";
import { escribirAjuste, leerAjuste } from "../../datos/index.ts";
import { A_MEDIAS, chatVinculado } from "./ajustesDelBot.ts";
import { llamarATelegram, PeticionRechazada } from "./clienteDeTelegram.ts";

export interface BotonDeTelegram {
  readonly texto: string;
  /** Vuelven tal cual al pulsarlo: 64 caracteres como mucho. */
  readonly datos: string;
}

const LARGO_DE_UN_MENSAJE = 4000;
const LARGO_DE_UN_BOTON = 60;
const LARGO_DE_LO_QUE_SALE_AL_PULSAR = 190;
/** Se parte antes de llegar al tope: así cada trozo se corta por donde menos moleste. */
const TROZO_DE_RESPUESTA = 3500;

export const mandarAUnChat = (
  chat: number,
  texto: string,
  filas: readonly BotonDeTelegram[][] = [],
): Promise<unknown> =>
  llamarATelegram("sendMessage", {
    chat_id: chat,
    text: recortarTexto(texto, LARGO_DE_UN_MENSAJE),
    ...(filas.length > 0 && { reply_markup: { inline_keyboard: filas.map((fila) => fila.map(teclaDe)) } }),
  });

const teclaDe = ({ texto, datos }: BotonDeTelegram) => ({
  text: recortarTexto(texto, LARGO_DE_UN_BOTON),
  callback_data: datos,
});

/** Al chat vinculado; si no hay ninguno, no se manda nada. */
export async function decir(texto: string): Promise<void> {
  await decirConBotones(texto, []);
}

export async function decirConBotones(texto: string, filas: readonly BotonDeTelegram[][]): Promise<void> {
  const chat = chatVinculado();
  if (chat !== null) await mandarAUnChat(chat, texto, filas);
}

/** Debajo del propio mensaje que un corte dejó sin respuesta: sin verlo no se sabe qué hay que volver a mandar. */
export async function decirLoQueQuedoAMedias(): Promise<void> {
  const [chat, mensaje] = [chatVinculado(), Number(leerAjuste(A_MEDIAS))];
  if (chat === null || !mensaje) return;
  await llamarATelegram("sendMessage", {
    chat_id: chat,
    text: "Esto se me quedó a medias: se cortó la conexión o se cerró ORVELA. Mira si lo tienes y, si no, vuelve a mandármelo.",
    reply_parameters: { message_id: mensaje, allow_sending_without_reply: true },
  }).catch((fallo: unknown) => {
    if (!(fallo instanceof PeticionRechazada)) throw fallo; // si no lo quiere, insistir dejaría al bot sin escuchar
  });
  escribirAjuste(A_MEDIAS, "");
}

/** Lo largo va en varios mensajes, cortado por una línea si la hay cerca. */
export async function decirEnTrozos(texto: string): Promise<void> {
  for (const trozo of partirEnTrozos(texto)) await decir(trozo);
}

export function partirEnTrozos(texto: string): string[] {
  const trozos: string[] = [];
  let resto = texto.trim();
  while (resto.length > TROZO_DE_RESPUESTA) {
    const linea = resto.lastIndexOf("\n", TROZO_DE_RESPUESTA);
    const trozo = linea > TROZO_DE_RESPUESTA / 2 ? resto.slice(0, linea) : recortarTexto(resto, TROZO_DE_RESPUESTA);
    trozos.push(trozo);
    resto = resto.slice(trozo.length).trimStart();
  }
  return resto === "" ? trozos : [...trozos, resto];
}

/** Sin esto, el botón se queda dando vueltas en el teléfono. */
export const responderAlBoton = (pulsado: string, texto: string): Promise<unknown> =>
  llamarATelegram("answerCallbackQuery", {
    callback_query_id: pulsado,
    text: recortarTexto(texto, LARGO_DE_LO_QUE_SALE_AL_PULSAR),
    show_alert: false,
  });

/** Que se queden no estropea nada: al volver a pulsarlos se mira cómo está todo. */
export async function quitarLosBotones(mensaje: number | null): Promise<void> {
  const chat = chatVinculado();
  if (chat === null || mensaje === null) return;
  const sinBotones = { chat_id: chat, message_id: mensaje, reply_markup: { inline_keyboard: [] } };
  await llamarATelegram("editMessageReplyMarkup", sinBotones).catch(() => {});
}
