import { telegram } from "../../../bridge/contrato/telegram.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import { probarTelegram } from "./clienteDeTelegram.ts";
import {
  activarTelegram,
  guardarTokenDeTelegram,
  leerEstadoDeTelegram,
  olvidarTokenDeTelegram,
} from "./encenderTelegram.ts";
import { nuevoCodigoDeVinculo } from "./vinculo.ts";

export function registrarTelegram(): void {
  registrarCanal(telegram.estado, leerEstadoDeTelegram);
  registrarCanal(telegram.guardarToken, (_emisor, token) => guardarTokenDeTelegram(token));
  registrarCanal(telegram.olvidarToken, olvidarTokenDeTelegram);
  registrarCanal(telegram.activar, (_emisor, encender) => activarTelegram(encender));
  registrarCanal(telegram.probar, probarTelegram);
  registrarCanal(telegram.vincular, nuevoCodigoDeVinculo);
}
