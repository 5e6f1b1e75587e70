import { lasQueEsperanOtroDia, repartoDelRepaso } from "../../../comun/examen/resumenes.ts";
import { contarDiasEntre, cortarAFecha, diaDeUnaFecha, hoy } from "../../../comun/tiempo/fechas.ts";
import { examenesYEntregasProximos, listarTareas } from "../../agenda/index.ts";
import { contarPreguntas } from "../../examenes/index.ts";
import { resumenDelDia, topesQueLimitanHoy } from "../../repaso/index.ts";
import { porSacarDelMaterial } from "./porSacarDelMaterial.ts";
import { DIAS_QUE_SE_MIRAN, type EstadoDeAhora } from "./queHacerAhora.ts";

/** Lo que hay que saber de un curso para decir qué toca. */
export function estadoDeAhora(curso: number, ahora = new Date()): EstadoDeAhora {
  const dia = hoy(ahora);
  const resumen = resumenDelDia(curso, ahora);
  const { saldran, vencen, nuevas, tarjetasHoy, vocabulario, verbos, materias, oposiciones } = resumen;
  return {
    repaso: {
      pendientes: repartoDelRepaso(resumen).pendientes,
      saldran,
      vencen,
      nuevas,
      recortes: topesQueLimitanHoy(curso, ahora),
      palabras: vocabulario.saldran,
      verbos: verbos.saldran,
      materias: materias.saldran,
      oposiciones: oposiciones.saldran,
      hechasHoy: tarjetasHoy,
      esperanOtroDia: lasQueEsperanOtroDia(resumen),
    },
    tareas: listarTareas(curso, "hoy", null, ahora).map(({ titulo, vence_en }) => ({
      titulo,
      retraso: contarDiasEntre(cortarAFecha(vence_en!), dia),
    })),
    seAcerca: examenesYEntregasProximos(curso, ahora, DIAS_QUE_SE_MIRAN).map((evento) => ({
      titulo: evento.titulo,
      tipo: evento.tipo,
      dias: Math.max(0, contarDiasEntre(dia, diaDeUnaFecha(evento.inicio))),
      asignatura: evento.asignatura_nombre,
      asignaturaId: evento.asignatura_id,
    })),
    get hayPreguntas() {
      return contarPreguntas(curso, null) > 0;
    },
    /** Con algo que venza no se llega a mirar. */
    get porSacar() {
      return porSacarDelMaterial(curso, ahora);
    },
  };
}
