import type { Evento, HuecosDeUnDia, LoDelExamen } from "../../bridge/contrato/eventos.ts";
import {
  contarDiasEntre,
  diaAnterior,
  diaDeLaSemana,
  diaDeUnaFecha,
  diasEntre,
  diaSiguiente,
  hoy,
  sumarDias,
} from "../../comun/tiempo/fechas.ts";
import { eventosEntre, obtenerEvento } from "./eventos.ts";
import { horarioDelCurso } from "./horario.ts";
import { buscarHuecos, HUECO_MINIMO, ratoDelEvento } from "./huecos.ts";
import { type HuecoParaEstudiar, huecosParaEstudiar } from "./paraEstudiar.ts";

/** El tiempo libre de un día. `salvo` es un evento que no ocupa: el que se está moviendo. */
export const huecosDelDia = (
  curso: number,
  dia: string,
  ahora = new Date(),
  salvo: number | null = null,
): HuecosDeUnDia => huecosDeVariosDias(curso, dia, dia, ahora, salvo)[0]!;

/** Un día detrás de otro, con el primero y el último, y una sola consulta para todos. */
function huecosDeVariosDias(
  curso: number,
  desde: string,
  hasta: string,
  ahora = new Date(),
  salvo: number | null = null,
): HuecosDeUnDia[] {
  const clases = Map.groupBy(horarioDelCurso(curso), ({ dia }) => dia);
  return eventosPorDia(curso, desde, hasta, salvo).map(({ dia, eventos }) =>
    buscarHuecos({ dia, ahora, eventos, clases: clases.get(diaDeLaSemana(dia)) ?? [] }),
  );
}

/** Lo mismo, sólo con las horas a las que se estudia. */
export function estudiablesDeVariosDias(
  curso: number,
  desde: string,
  hasta: string,
  ahora = new Date(),
): { readonly dia: string; readonly huecos: readonly HuecoParaEstudiar[] }[] {
  const clases = Map.groupBy(horarioDelCurso(curso), ({ dia }) => dia);
  return huecosDeVariosDias(curso, desde, hasta, ahora).map(({ dia, huecos }) => ({
    dia,
    huecos: huecosParaEstudiar(huecos, clases.get(diaDeLaSemana(dia)) ?? []),
  }));
}

/** Cada evento, en todos los días que toca. */
function eventosPorDia(
  curso: number,
  desde: string,
  hasta: string,
  salvo: number | null,
): { readonly dia: string; readonly eventos: readonly Evento[] }[] {
  const eventos = eventosEntre(curso, desde, diaSiguiente(hasta))
    .filter(({ id }) => id !== salvo)
    .map((evento) => ({
      evento,
      empieza: diaDeUnaFecha(evento.inicio),
      acaba: diaDeUnaFecha(evento.fin ?? evento.inicio),
    }));
  return diasEntre(desde, hasta).map((dia) => ({
    dia,
    eventos: eventos.filter(({ empieza, acaba }) => empieza <= dia && dia <= acaba).map(({ evento }) => evento),
  }));
}

interface EstudioDeUnDia {
  readonly dia: string;
  readonly titulos: readonly string[];
  readonly minutos: number;
}

/** El estudio que cada día ya tiene puesto en el calendario. */
export const estudioDeVariosDias = (
  curso: number,
  desde: string,
  hasta: string,
  salvo: number | null = null,
): EstudioDeUnDia[] =>
  eventosPorDia(curso, desde, hasta, salvo).map(({ dia, eventos }) => {
    const deEstudio = eventos.filter(({ tipo }) => tipo === "estudio");
    const ratos = deEstudio.map((evento) => ratoDelEvento(evento, dia));
    return {
      dia,
      titulos: deEstudio.map(({ titulo }) => titulo),
      minutos: ratos.reduce((suma, rato) => suma + (rato ? rato.hasta - rato.desde : 0), 0),
    };
  });

export const minutosDeEstudioDelDia = (curso: number, dia: string, salvo: number | null = null): number =>
  estudioDeVariosDias(curso, dia, dia, salvo)[0]!.minutos;

type TiempoLibre = Pick<LoDelExamen["preparacion"], "diasConHueco" | "minutos" | "diasMirados" | "topado">;

const DIAS_QUE_SE_MIRAN = 120;

export function tiempoLibreHasta(curso: number, desde: string, hasta: string, ahora = new Date()): TiempoLibre {
  const tope = sumarDias(desde, DIAS_QUE_SE_MIRAN - 1);
  const dias = huecosDeVariosDias(curso, desde, hasta < tope ? hasta : tope, ahora);
  return {
    diasConHueco: dias.filter(({ minutos }) => minutos > 0).length,
    minutos: dias.reduce((suma, { minutos }) => suma + minutos, 0),
    diasMirados: dias.length,
    topado: hasta > tope,
  };
}

/** Cuánto tiempo queda para prepararlo: hasta el día de antes. */
export function loDelExamen(curso: number, evento: number, ahora = new Date()): Omit<LoDelExamen, "prevision"> | null {
  const examen = obtenerEvento(evento);
  if (examen?.estudio_id !== curso || examen.tipo !== "examen") return null;
  const hasta = diaDeUnaFecha(examen.inicio);
  return {
    dias: contarDiasEntre(hoy(ahora), hasta),
    preparacion: { ...tiempoLibreHasta(curso, hoy(ahora), diaAnterior(hasta), ahora), minimo: HUECO_MINIMO, hasta },
  };
}
