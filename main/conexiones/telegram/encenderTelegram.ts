import type { EstadoDeTelegram } from "../../../bridge/contrato/telegram.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { escribirAjustes, leerAjuste } from "../../datos/index.ts";
import { borrarSecreto, guardarSecreto, haySecreto } from "../../nucleo/index.ts";
import { quitarAvisoDeConexion } from "../avisosDeConexion.ts";
import { ACTIVO, chatVinculado, SIGUIENTE, telegramActivo, ULTIMO_FALLO } from "./ajustesDelBot.ts";
import { TOKEN } from "./clienteDeTelegram.ts";
import { escucharTelegram, escuchandoTelegram, pararTelegram } from "./escucharTelegram.ts";
import { codigoDeVinculoPendiente, SIN_VINCULO } from "./vinculo.ts";

const ES_UN_TOKEN = /^\d{6,}:[\w-]{30,}$/;
/** Lo que era del bot de antes. */
const SIN_BOT = [...SIN_VINCULO, [SIGUIENTE, "0"], [ULTIMO_FALLO, ""]] as const;

export function leerEstadoDeTelegram(): EstadoDeTelegram {
  const pendiente = codigoDeVinculoPendiente();
  return {
    hayToken: haySecreto(TOKEN),
    activo: telegramActivo(),
    escuchando: escuchandoTelegram(),
    chatId: chatVinculado(),
    ultimoFallo: leerAjuste(ULTIMO_FALLO),
    codigo: pendiente?.codigo ?? null,
    codigoCaducaEn: pendiente?.caducaEn ?? null,
  };
}

export async function guardarTokenDeTelegram(token: string): Promise<void> {
  if (!ES_UN_TOKEN.test(token)) {
    throw new ErrorDeUso(
      "Eso no parece el token de un bot. @BotFather te da algo como «123456789:ABC…», con dos puntos en medio.",
    );
  }
  // Lo que el bot de antes estuviera a punto de contar movería la cuenta del nuevo, y se perderían mensajes.
  pararTelegram();
  try {
    await guardarSecreto(TOKEN, token);
    escribirAjustes(SIN_BOT);
    quitarAvisoDeConexion("telegram");
  } finally {
    escucharTelegram();
  }
}

export function olvidarTokenDeTelegram(): void {
  pararTelegram();
  escribirAjustes([...SIN_BOT, [ACTIVO, "0"]]);
  borrarSecreto(TOKEN);
  quitarAvisoDeConexion("telegram");
}

export function activarTelegram(encender: boolean): void {
  escribirAjustes([
    [ACTIVO, encender ? "1" : "0"],
    [ULTIMO_FALLO, ""],
  ]);
  if (encender) escucharTelegram();
  else pararTelegram();
}
