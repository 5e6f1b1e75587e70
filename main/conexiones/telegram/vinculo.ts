import { randomInt } from "node:crypto";
import type { CodigoDeVinculo } from "../../../bridge/contrato/telegram.ts";
import { escribirAjustes, leerAjuste } from "../../datos/index.ts";
import { compararSeguro, crearLimitadorDeIntentos } from "../../nucleo/index.ts";
import { A_MEDIAS, CHAT, chatVinculado } from "./ajustesDelBot.ts";
import { mandarAUnChat } from "./mandar.ts";
import type { MensajeDeTelegram } from "./novedades.ts";

const CODIGO = "telegram.codigo";
const CADUCA = "telegram.codigo_hasta";
const LO_QUE_VALE = 10 * 60_000;
const VINCULADO = `Vinculado. A partir de ahora sólo te contesto a ti: si le escribe cualquier otra persona, no le respondo nada.

Escribe /ayuda y te digo lo que sé hacer.`;

const limitadorDelCodigo = crearLimitadorDeIntentos();

/** En un chat a solas con el bot, el chat lleva el número de la persona: en un grupo no coinciden nunca. */
const esASolas = ({ chatId, deQuien }: Quien): boolean => chatId === deQuien;
type Quien = Pick<MensajeDeTelegram, "chatId" | "deQuien">;

export const esDelVinculado = (quien: Quien): boolean => quien.chatId === chatVinculado() && esASolas(quien);

/** Sustituye al que estuviera esperando. El chat vinculado sigue siéndolo hasta que otro lo escriba. */
export function nuevoCodigoDeVinculo(): CodigoDeVinculo {
  limitadorDelCodigo.olvidar();
  const codigo = String(randomInt(100_000, 1_000_000));
  const caducaEn = new Date(Date.now() + LO_QUE_VALE).toISOString();
  escribirAjustes([
    [CODIGO, codigo],
    [CADUCA, caducaEn],
  ]);
  return { codigo, caducaEn };
}

export function codigoDeVinculoPendiente(): CodigoDeVinculo | null {
  const [codigo, caducaEn] = [leerAjuste(CODIGO), leerAjuste(CADUCA)];
  return codigo && caducaEn && Date.parse(caducaEn) > Date.now() ? { codigo, caducaEn } : null;
}

/** Ni chat, ni código, ni nada por contestar: lo que queda al cambiar de bot. */
export const SIN_VINCULO = [
  [CHAT, ""],
  [CODIGO, ""],
  [CADUCA, ""],
  [A_MEDIAS, ""],
] as const;

/**
 * Si el mensaje trae el código que se espera, su chat pasa a ser el vinculado. Quien va probando no se entera ni de que
 * tiene que esperar.
 */
export async function comprobarCodigoDeVinculo(mensaje: MensajeDeTelegram): Promise<boolean> {
  const pendiente = codigoDeVinculoPendiente();
  const cifras = mensaje.texto.replace(/\D/g, "");
  if (!pendiente || !esASolas(mensaje) || cifras.length !== pendiente.codigo.length) return false;
  if (!acierta(cifras, pendiente.codigo)) return false;
  escribirAjustes([...SIN_VINCULO, [CHAT, String(mensaje.chatId)]]);
  await mandarAUnChat(mensaje.chatId, VINCULADO).catch(() => {});
  return true;
}

function acierta(cifras: string, codigo: string): boolean {
  try {
    return limitadorDelCodigo.probar(() => compararSeguro(cifras, codigo));
  } catch {
    return false;
  }
}
