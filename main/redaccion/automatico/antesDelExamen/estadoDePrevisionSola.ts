import type { EstadoDePrevisionSola } from "../../../../bridge/contrato/prevision.ts";
import {
  contarDiasEntre,
  diaDeUnaFecha,
  formatearFechaLarga,
  hoy,
  sumarDias,
} from "../../../../comun/tiempo/fechas.ts";
import { examenDelEvento, proximoExamenDeAsignatura } from "../../../agenda/index.ts";
import { trabajoEnMarcha } from "../../../biblioteca/index.ts";
import { previsionSolaHecha } from "../../prevision/previsiones.ts";
import { ajustesAutomaticos, previsionSolaEncendida } from "../ajustesAutomaticos.ts";
import { DIAS_ANTES_DEL_EXAMEN, examenParaPrever } from "./examenParaPrever.ts";
import { PREVISION_APAGADA, puedePreverse } from "./puedePreverse.ts";

type Estado = Pick<EstadoDePrevisionSola, "estado" | "explicacion">;

/** Si lo que va a caer se hará solo antes del próximo examen de una asignatura, y si no, por qué. */
export function estadoDePrevisionSola(asignatura: number, momento = new Date()): EstadoDePrevisionSola {
  const comun = { encendida: previsionSolaEncendida(), diasAntes: DIAS_ANTES_DEL_EXAMEN };
  const examen = proximoExamenDeAsignatura(asignatura, momento);
  if (!examen) return { ...comun, examen: null, estado: null, explicacion: null };
  const { id: eventoId, titulo, inicio } = examen;
  const dias = Math.max(0, contarDiasEntre(hoy(momento), diaDeUnaFecha(inicio)));
  return { ...comun, examen: { eventoId, titulo, inicio, dias }, ...estadoDelExamen(eventoId, inicio, dias, momento) };
}

function estadoDelExamen(evento: number, inicio: string, dias: number, momento: Date): Estado {
  if (previsionSolaHecha(evento)) return { estado: "hecha", explicacion: null };
  if (trabajoEnMarcha("prevision_sola", "evento_id", evento)) return { estado: "en_cola", explicacion: null };
  if (examenDelEvento(evento, momento)?.prevision_sola_en) {
    return {
      estado: "intentada",
      explicacion:
        "Se intentó hacer sola y no salió. No se vuelve a intentar sola: si la quieres, pídela con el botón.",
    };
  }
  if (!previsionSolaEncendida()) return { estado: null, explicacion: null };
  if (dias > DIAS_ANTES_DEL_EXAMEN) {
    const dia = formatearFechaLarga(sumarDias(diaDeUnaFecha(inicio), -DIAS_ANTES_DEL_EXAMEN));
    return {
      estado: "fuera_de_plazo",
      explicacion: `Se hará sola a partir del ${dia}, si cabe en el tope de ese día.`,
    };
  }
  const decision = puedePreverse(examenParaPrever(evento, momento), ajustesAutomaticos(momento));
  return decision.sigue
    ? { estado: null, explicacion: "Toca hacerla sola: se pone en la cola en menos de una hora." }
    : { estado: "no_se_hace", explicacion: decision.explicacion };
}

/** Lo que dice el calendario al abrir un examen. */
export function loQueSePrevera(evento: number, momento = new Date()) {
  const decision = previsionSolaEncendida()
    ? puedePreverse(examenParaPrever(evento, momento), ajustesAutomaticos(momento))
    : PREVISION_APAGADA;
  return {
    seHara: decision.sigue,
    explicacion: decision.sigue
      ? `«Lo que va a caer» se hace sola: entra en la cola en menos de una hora. Se hace a ${DIAS_ANTES_DEL_EXAMEN} días o menos del examen.`
      : decision.explicacion,
  };
}
