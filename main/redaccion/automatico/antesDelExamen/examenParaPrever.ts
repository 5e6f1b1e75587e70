import { diaDeUnaFecha, escribirMarcaDeTiempo, sumarDias } from "../../../../comun/tiempo/fechas.ts";
import { examenDelEvento } from "../../../agenda/index.ts";
import { asignaturaConResumen, cursoConResumen } from "../../../cursos/index.ts";
import { cotasDePrevision } from "../../prevision/estimarPrevision.ts";
import { previsionEnMarcha } from "../../prevision/hacerPrevision.ts";
import { hayPrevisionDesde } from "../../prevision/previsiones.ts";

export const DIAS_ANTES_DEL_EXAMEN = 7;

/** Un examen del calendario, visto antes de decidir si se prevé solo lo que va a caer. */
export interface ExamenParaPrever {
  readonly eventoId: number;
  readonly titulo: string;
  readonly inicio: string;
  readonly vigente: boolean;
  readonly asignaturaId: number | null;
  /** Su nombre o, sin asignatura, el del examen. */
  readonly asignatura: string;
  readonly estudioId: number | null;
  readonly cursoCerrado: boolean;
  readonly yaIntentada: boolean;
  /** Ya hay una de la última semana, la pidiera quien la pidiera. */
  readonly yaHecha: boolean;
  readonly enMarcha: boolean;
  /** Lo más que puede costar cada llamada. Sólo se pregunta si todo lo demás va bien: hay que reunir el material. */
  readonly cotas: () => readonly number[];
}

/** Nada si ya no está o ya no es un examen. */
export function examenParaPrever(evento: number, momento: Date): ExamenParaPrever | null {
  const examen = examenDelEvento(evento, momento);
  if (!examen || examen.borrado || examen.tipo !== "examen") return null;
  const { titulo, inicio, estudio_id: estudioId } = examen;
  const asignatura = examen.asignatura_id === null ? null : asignaturaConResumen(examen.asignatura_id);
  const asignaturaId = asignatura?.id ?? null;
  return {
    eventoId: evento,
    titulo,
    inicio,
    vigente: examen.vigente === 1,
    asignaturaId,
    asignatura: asignatura?.nombre ?? titulo,
    estudioId,
    cursoCerrado: estudioId !== null && (cursoConResumen(estudioId)?.cerrado_en ?? null) !== null,
    yaIntentada: examen.prevision_sola_en !== null,
    yaHecha: asignaturaId !== null && hayPrevisionDesde(asignaturaId, empiezaLaSemana(inicio)),
    enMarcha: asignaturaId !== null && previsionEnMarcha(asignaturaId),
    cotas: () => (asignaturaId === null ? [] : cotasDePrevision(asignaturaId)),
  };
}

/** La medianoche de aquí, escrita como las marcas de la base. */
function empiezaLaSemana(inicio: string): string {
  const dia = sumarDias(diaDeUnaFecha(inicio), -DIAS_ANTES_DEL_EXAMEN);
  return escribirMarcaDeTiempo(new Date(`${dia}T00:00`));
}
