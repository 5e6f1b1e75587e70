import type { Evento } from "../../../bridge/contrato/eventos.ts";
import type { PropuestaDeTarea } from "../../../bridge/contrato/tareas.ts";
import { contarDiasEntre, diaDeUnaFecha, diaYMes, sumarDias, textoDeDias } from "../../../comun/tiempo/fechas.ts";

interface Regla {
  readonly regla: string;
  /** Con menos días por delante ya no tiene sentido. */
  readonly desde: number;
  readonly titulo: string;
  readonly diasAntes: number;
  readonly corre?: boolean;
  readonly porque: string;
}

/** Lo que conviene hacer antes de un examen, una entrega o una tutoría. */
export function tareasDeEvento(evento: Evento, hoy: string): PropuestaDeTarea[] {
  const { id, tipo, titulo, asignatura_id, asignatura_nombre, asignatura_color } = evento;
  if (tipo !== "examen" && tipo !== "entrega" && tipo !== "tutoria") return [];
  const dia = diaDeUnaFecha(evento.inicio);
  const faltan = contarDiasEntre(hoy, dia);
  return reglasDe(tipo, { nombre: asignatura_nombre ?? sinDecirExamen(titulo), titulo, fecha: diaYMes(dia), faltan })
    .filter(({ desde }) => faltan >= desde)
    .map((regla) => ({
      clave: `evento:${id}:${dia}:${regla.regla}`,
      de: tipo,
      titulo: regla.titulo,
      vence_en: sumarDias(dia, -regla.diasAntes),
      prioridad: regla.corre ? 1 : 2,
      porque: regla.porque,
      detalle: `Sale de «${titulo}», el ${diaYMes(dia)}.`,
      origenId: id,
      asignatura_id,
      asignatura_nombre,
      asignatura_color,
    }));
}

/** «Repasar Examen de Consti antes del examen» lo diría dos veces. */
const sinDecirExamen = (titulo: string) =>
  titulo.replace(/^(?:examen|parcial|final)(?:\s+(?:parcial|final))?\s+(?:del?\s+)?(?=\S)/i, "");

interface LoDelEvento {
  readonly nombre: string;
  readonly titulo: string;
  readonly fecha: string;
  readonly faltan: number;
}

function reglasDe(tipo: PropuestaDeTarea["de"], { nombre, titulo, fecha, faltan }: LoDelEvento): readonly Regla[] {
  const cuando = textoDeDias(faltan);
  switch (tipo) {
    case "examen":
      return [
        {
          regla: "repasar",
          desde: 1,
          titulo: `Repasar ${nombre} antes del examen del ${fecha}`,
          diasAntes: 1,
          corre: faltan <= 7,
          porque: `El examen es ${cuando}, el ${fecha}. El repaso vence el día antes.`,
        },
        {
          regla: "simulacro",
          desde: 3,
          titulo: `Hacer un examen de prueba de ${nombre} antes del examen del ${fecha}`,
          diasAntes: 2,
          porque: "Dos días antes del examen todavía queda tiempo para repasar lo que falles.",
        },
        {
          regla: "temario",
          desde: 8,
          titulo: `Tener visto todo el temario de ${nombre} para el examen del ${fecha}`,
          diasAntes: 7,
          porque: "Falta más de una semana: con el temario visto a siete días, la última semana es para repasar.",
        },
      ];
    case "entrega":
      return [
        {
          regla: "terminar",
          desde: 0,
          titulo: `Terminar «${titulo}» (entrega del ${fecha})`,
          diasAntes: 0,
          corre: faltan <= 3,
          porque: `Se entrega ${cuando}, el ${fecha}.`,
        },
        {
          regla: "revisar",
          desde: 2,
          titulo: `Revisar «${titulo}» antes de entregarla (entrega del ${fecha})`,
          diasAntes: 1,
          porque: "Revisarla el día antes deja un día para corregir lo que salga.",
        },
      ];
    case "tutoria":
      return [
        {
          regla: "dudas",
          desde: 0,
          titulo: `Llevar apuntadas las dudas para la tutoría de ${nombre} del ${fecha}`,
          diasAntes: Math.min(faltan, 1),
          porque: `La tutoría es ${cuando}: con las dudas escritas no se olvida ninguna allí.`,
        },
      ];
    case "aviso":
      return [];
  }
}
