import { objetoDe } from "../../../comun/objetos.ts";

// Lo que Telegram cuenta de cada cosa que le pasa al bot, en lo poco que hace falta.

export interface MensajeDeTelegram {
  readonly id: number | null;
  readonly chatId: number;
  readonly deQuien: number | null;
  /** El mensaje, o lo escrito debajo del fichero. */
  readonly texto: string;
  readonly ficheroId: string | null;
  readonly clase: "foto" | "nota_de_voz" | "voz" | "documento" | "texto" | "otro";
  readonly nombreDeFichero: string | null;
}

export interface BotonPulsado {
  readonly id: string;
  readonly chatId: number;
  readonly deQuien: number | null;
  /** El mensaje que lleva el botón. */
  readonly mensajeId: number | null;
  readonly datos: string;
}

const comoNumero = (valor: unknown): number | null => (typeof valor === "number" ? valor : null);
const comoTexto = (valor: unknown): string => (typeof valor === "string" ? valor : "");

export function leerBotonPulsado(novedad: unknown): BotonPulsado | null {
  const { id, from, message, data } = objetoDe(objetoDe(novedad)["callback_query"]);
  const { chat, message_id } = objetoDe(message);
  const chatId = comoNumero(objetoDe(chat)["id"]);
  if (!comoTexto(id) || chatId === null) return null;
  return {
    id: comoTexto(id),
    chatId,
    deQuien: comoNumero(objetoDe(from)["id"]),
    mensajeId: comoNumero(message_id),
    datos: comoTexto(data).slice(0, 64),
  };
}

export function leerMensajeDeTelegram(novedad: unknown): MensajeDeTelegram | null {
  const mensaje = objetoDe(objetoDe(novedad)["message"]);
  const chatId = comoNumero(objetoDe(mensaje["chat"])["id"]);
  if (chatId === null) return null;
  const texto = comoTexto(mensaje["text"]) || comoTexto(mensaje["caption"]);
  const fichero = leerFichero(mensaje);
  return {
    id: comoNumero(mensaje["message_id"]),
    chatId,
    deQuien: comoNumero(objetoDe(mensaje["from"])["id"]),
    texto,
    ...(fichero ?? { clase: texto ? "texto" : "otro", ficheroId: null, nombreDeFichero: null }),
  };
}

type Fichero = Pick<MensajeDeTelegram, "clase" | "ficheroId" | "nombreDeFichero">;

function leerFichero({ photo, voice, audio, document }: Record<string, unknown>): Fichero | null {
  const candidatos = [
    ["foto", Array.isArray(photo) ? photo.at(-1) : null], // viene en varios tamaños, y el último es el mayor
    ["nota_de_voz", voice],
    ["voz", audio],
    ["documento", document],
  ] as const;
  for (const [clase, valor] of candidatos) {
    const { file_id, file_name } = objetoDe(valor);
    if (comoTexto(file_id)) {
      return { clase, ficheroId: comoTexto(file_id), nombreDeFichero: comoTexto(file_name) || null };
    }
  }
  return null;
}
