import { app } from "../../../bridge/contrato/app.ts";
import type { Pagina } from "../../anfitrion/index.ts";
import { registrarCanal } from "../canales.ts";
import { bloquearApp } from "./bloqueo.ts";
import { devolverBorradores } from "./borradores.ts";
import { avisarDeClase } from "./claseSonando.ts";
import { estaBloqueada, tienePin } from "./estado.ts";
import { leerMinutosDeBloqueo, ponerMinutosDeBloqueo } from "./inactividad.ts";
import { cambiarPin, desbloquearApp, quitarPinConCodigo } from "./pin.ts";

export function registrarBloqueo(): void {
  registrarCanal(app.estado, () => ({
    hayPin: tienePin(),
    bloqueada: estaBloqueada(),
    minutosSinUso: leerMinutosDeBloqueo(),
  }));
  registrarCanal(app.desbloquear, (emisor, pin) => devolverSiAbre(emisor, desbloquearApp(pin)));
  registrarCanal(app.bloquear, () => void bloquearApp());
  registrarCanal(app.ponerPin, (_emisor, cambio) => cambiarPin(cambio));
  registrarCanal(app.quitarConCodigo, (emisor, codigo) => devolverSiAbre(emisor, quitarPinConCodigo(codigo)));
  registrarCanal(app.ponerMinutosSinUso, (_emisor, minutos) => ponerMinutosDeBloqueo(minutos));
  registrarCanal(app.sonando, (_emisor, suena) => avisarDeClase(suena));
}

async function devolverSiAbre(pagina: Pagina, abierta: boolean): Promise<boolean> {
  if (abierta) await devolverBorradores(pagina);
  return abierta;
}
