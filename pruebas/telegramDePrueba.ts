import { afterAll, beforeAll, beforeEach } from "vitest";
import { pararTelegram } from "../main/conexiones/index.ts";
import { TelegramDePrueba } from "./servidorDeTelegram.ts";

/** Telegram para las pruebas del núcleo: se llama una vez, debajo de `nucleoDePrueba()`. */
export function telegramDePrueba(): TelegramDePrueba {
  const telegram = new TelegramDePrueba();
  beforeAll(async () => {
    await telegram.abrir();
    Object.assign(process.env, telegram.entorno);
  });
  beforeEach(() => void (telegram.falla = () => null));
  afterAll(() => {
    pararTelegram();
    delete process.env["ORVELA_TELEGRAM"];
    telegram.cerrar();
  });
  return telegram;
}
