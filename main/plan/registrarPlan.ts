import { avisos } from "../../bridge/contrato/avisos.ts";
import { plan } from "../../bridge/contrato/plan.ts";
import { leerNivelDeMensajes } from "../../comun/aspecto/nivelesDeMensajes.ts";
import { cursoActivo, cursoConResumen, enElCurso, exigirCursoActivo } from "../cursos/index.ts";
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
  registrarCanal(plan.ahora, () => {
    const curso = cursoEnMarcha();
    return queHacerAhora(curso === null ? null : estadoDeAhora(curso));
  });
  registrarCanal(plan.mensajeDelDia, () => {
    const curso = cursoEnMarcha();
    const nivel = leerNivelDeMensajes(leerAjuste("mensajes_intensidad"));
    return curso === null ? null : mensajeDelDia(datosDelMensaje(curso), nivel);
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

/** El de la pantalla, si no se ha cerrado: de un curso cerrado ya no toca hacer nada. */
function cursoEnMarcha(): number | null {
  const curso = cursoActivo();
  return curso !== null && cursoConResumen(curso)?.cerrado_en === null ? curso : null;
}
