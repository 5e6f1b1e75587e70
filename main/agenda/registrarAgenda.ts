import { plan } from "../../bridge/contrato/plan.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { registrarReloj } from "./reloj.ts";
import { registrarEventos } from "./registrarEventos.ts";
import { registrarHorario } from "./registrarHorario.ts";
import { registrarMetas } from "./registrarMetas.ts";
import { registrarTareas } from "./registrarTareas.ts";
import { constancia } from "./tiempoEstudiado.ts";

export function registrarAgenda(): void {
  registrarEventos();
  registrarHorario();
  registrarTareas();
  registrarMetas();
  registrarReloj();
  registrarCanal(plan.constancia, () => constancia());
}
