import { plaud } from "../../../bridge/contrato/plaud.ts";
import { registrarCanal } from "../../nucleo/index.ts";
import { comprobarPlaud, entrarEnPlaud, instalarPlaud } from "./instalarPlaud.ts";
import { ponerMinutosDePlaud, ponerPlaud, sondearPlaud } from "./sondearPlaud.ts";

export function registrarPlaud(): void {
  registrarCanal(plaud.estado, comprobarPlaud);
  registrarCanal(plaud.instalar, instalarPlaud);
  registrarCanal(plaud.entrar, entrarEnPlaud);
  registrarCanal(plaud.activar, (_emisor, si) => ponerPlaud(si));
  registrarCanal(plaud.minutos, (_emisor, minutos) => ponerMinutosDePlaud(minutos));
  registrarCanal(plaud.sondear, sondearPlaud);
}
