import { avisos } from "../../bridge/contrato/avisos.ts";
import { plan } from "../../bridge/contrato/plan.ts";
import { leerNivelDeMensajes } from "../../comun/aspecto/nivelesDeMensajes.ts";
import { cursoActivo, enElCurso, exigirCursoActivo } from "../cursos/index.ts";
import { leerAjuste } from "../datos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { datosDelMensaje } from "./ahora/datosDelMensaje.ts";
import { estadoDeAhora } from "./ahora/estadoDeAhora.ts";
import { mensajeDelDia } from "./ahora/mensajeDelDia.ts";
import { queHacerAhora } from "./ahora/queHacerAhora.ts";
import { describirElDia } from "./dia/describirElDia.ts";
import { estimarPlanDelDia, pedirPlanDelDia } from "./dia/pedirPlanDelDia.ts";
import { avisosActivos, ponerAvisos } from "./recordatorios.ts";
import { aceptarBloque } from "./semana/aceptarBloque.ts";
import { proponerSemana } from "./semana/proponerSemana.ts";

export function registrarPlan(): void {
  registrarCanal(plan.ahora, () => queHacerAhora(enElCurso(estadoDeAhora, null)));
  registrarCanal(plan.mensajeDelDia, () => {
    const nivel = leerNivelDeMensajes(leerAjuste("mensajes_intensidad"));
    return enElCurso((curso) => mensajeDelDia(datosDelMensaje(curso), nivel), null);
  });
  registrarCanal(plan.estado, (_emisor, minutos) => describirElDia(cursoActivo(), minutos));
  registrarCanal(plan.estimar, (_emisor, minutos) => estimarPlanDelDia(cursoActivo(), minutos));
  registrarCanal(plan.delDia, (_emisor, minutos) => pedirPlanDelDia(minutos));
  registrarCanal(plan.semana, (_emisor, minutosAlDia, bloque) =>
    enElCurso((curso) => proponerSemana(curso, minutosAlDia, bloque), null),
  );
  registrarCanal(
    plan.aceptarBloque,
    (_emisor, bloque) => aceptarBloque(exigirCursoActivo(), bloque),
    exigirCursoActivo,
  );
  registrarCanal(avisos.estado, () => ({ encendidos: avisosActivos() }));
  registrarCanal(avisos.poner, (_emisor, encendidos) => ponerAvisos(encendidos));
}
