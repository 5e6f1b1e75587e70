import { ejemplo } from "../../bridge/contrato/ejemplo.ts";
import { borrarFicherosHuerfanos, despertarCola } from "../biblioteca/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { quitarElEjemplo } from "./quitarEjemplo.ts";
import { estadoDelEjemplo, verElEjemplo } from "./verEjemplo.ts";

export function registrarEjemplo(): void {
  registrarCanal(ejemplo.estado, estadoDelEjemplo);
  registrarCanal(ejemplo.ver, (_emisor, verlo) => {
    const estado = verElEjemplo(verlo);
    if (!estado.viendo) despertarCola();
    return estado;
  });
  registrarCanal(ejemplo.borrar, async () => {
    await borrarFicherosHuerfanos(quitarElEjemplo());
    despertarCola();
    return estadoDelEjemplo();
  });
}
