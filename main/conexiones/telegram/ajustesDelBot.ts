import { leerAjuste } from "../../datos/index.ts";

export const CHAT = "telegram.chat_id";
export const ACTIVO = "telegram.activo";
/** El número de la próxima novedad que se le pide a Telegram. */
export const SIGUIENTE = "telegram.offset";
export const ULTIMO_FALLO = "telegram.ultimo_fallo";
/** El mensaje que se está atendiendo. Si un corte lo deja aquí, quien lo mandó no ha recibido respuesta. */
export const A_MEDIAS = "telegram.a_medias";

export const telegramActivo = (): boolean => leerAjuste(ACTIVO) === "1";

/** El único chat al que se atiende. */
export function chatVinculado(): number | null {
  const chat = Number(leerAjuste(CHAT) || NaN);
  return Number.isSafeInteger(chat) && chat !== 0 ? chat : null;
}
