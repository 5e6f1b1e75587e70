import type { Evento, HuecosDeUnDia } from "../../bridge/contrato/eventos.ts";
import type { ClaseDelHorario } from "../../bridge/contrato/horario.ts";
import { diaDeUnaFecha, horaLocal, hoy } from "../../comun/tiempo/fechas.ts";
import { HORAS_DE_ESTUDIO, horaDeMinutos, MINUTOS_DE_UN_DIA, minutosDelDia } from "../../comun/tiempo/horas.ts";

/** En menos de un cuarto de hora no da tiempo a nada. */
export const HUECO_MINIMO = 15;
const REDONDEO_DE_AHORA = 5;
const MINUTOS_SIN_FINAL = 60;

interface Rato {
  readonly desde: number;
  readonly hasta: number;
}
interface Ocupacion extends Rato {
  readonly que: string;
}

interface LoDelDia {
  readonly dia: string;
  readonly ahora: Date;
  readonly eventos: readonly Evento[];
  readonly clases: readonly ClaseDelHorario[];
}

/** Lo que queda libre de un día entre sus eventos y sus clases. */
export function buscarHuecos({ dia, ahora, eventos, clases }: LoDelDia): HuecosDeUnDia {
  const ventana = ventanaDelDia(dia, ahora);
  const deEventos = eventos.flatMap((evento) => {
    const rato = ratoDelEvento(evento, dia);
    return rato ? [{ ...rato, que: evento.titulo }] : [];
  });
  const deClases = clases.map(({ desde, hasta, asignatura }) => ({
    desde: minutosDelDia(desde),
    hasta: minutosDelDia(hasta),
    que: asignatura,
  }));
  const ocupado = juntarOcupaciones([...deEventos, ...deClases]);
  const huecos = huecosEntre(ocupado, ventana);
  return {
    dia,
    ventana: conHoras(ventana),
    huecos: huecos.map((hueco) => ({ ...conHoras(hueco), minutos: hueco.hasta - hueco.desde })),
    minutos: huecos.reduce((suma, { desde, hasta }) => suma + hasta - desde, 0),
    ocupado: ocupado
      .filter(({ desde, hasta }) => hasta > ventana.desde && desde < ventana.hasta)
      .map((rato) => ({ ...conHoras(rato), que: rato.que })),
    todoElDia: eventos.filter(({ todo_el_dia }) => todo_el_dia).map(({ titulo }) => titulo),
    minimo: HUECO_MINIMO,
    cerrado: ventana.hasta - ventana.desde < HUECO_MINIMO,
  };
}

const conHoras = ({ desde, hasta }: Rato) => ({ desde: horaDeMinutos(desde), hasta: horaDeMinutos(hasta) });

/** De un día pasado no queda nada; de hoy, lo que falta desde ahora. */
function ventanaDelDia(dia: string, ahora: Date): Rato {
  const [abre, cierra] = [minutosDelDia(HORAS_DE_ESTUDIO.desde), minutosDelDia(HORAS_DE_ESTUDIO.hasta)];
  const esHoy = dia === hoy(ahora);
  if (!esHoy) return { desde: dia < hoy(ahora) ? cierra : abre, hasta: cierra };
  const minutos = ahora.getHours() * 60 + ahora.getMinutes();
  const redondeado = Math.ceil(minutos / REDONDEO_DE_AHORA) * REDONDEO_DE_AHORA;
  return { desde: Math.min(Math.max(abre, redondeado), cierra), hasta: cierra };
}

/** Lo que ocupa un evento de las horas de ese día. Uno de todo el día no ocupa ninguna. */
export function ratoDelEvento({ inicio, fin, todo_el_dia }: Evento, dia: string): Rato | null {
  const [empieza, acaba] = [diaDeUnaFecha(inicio), diaDeUnaFecha(fin ?? inicio)];
  if (todo_el_dia || dia < empieza || dia > acaba) return null;
  const desde = empieza < dia ? 0 : minutosDelDia(horaLocal(inicio));
  const suFinal = fin === null ? desde + MINUTOS_SIN_FINAL : minutosDelDia(horaLocal(fin));
  const hasta = acaba > dia ? MINUTOS_DE_UN_DIA : Math.min(suFinal, MINUTOS_DE_UN_DIA);
  return hasta > desde ? { desde, hasta } : null;
}

/** Lo que se solapa o se toca es un solo rato ocupado. */
function juntarOcupaciones(ratos: readonly Ocupacion[]): Ocupacion[] {
  const juntos: Ocupacion[] = [];
  for (const rato of ratos.toSorted((a, b) => a.desde - b.desde || a.hasta - b.hasta)) {
    const anterior = juntos.at(-1);
    if (!anterior || rato.desde > anterior.hasta) {
      juntos.push(rato);
      continue;
    }
    const que = anterior.que.includes(rato.que) ? anterior.que : `${anterior.que}, ${rato.que}`;
    juntos[juntos.length - 1] = { desde: anterior.desde, hasta: Math.max(anterior.hasta, rato.hasta), que };
  }
  return juntos;
}

function huecosEntre(ocupado: readonly Rato[], { desde, hasta }: Rato): Rato[] {
  const huecos: Rato[] = [];
  let libreDesde = desde;
  for (const rato of [...ocupado, { desde: hasta, hasta }]) {
    const hueco = { desde: libreDesde, hasta: Math.min(rato.desde, hasta) };
    if (hueco.hasta - hueco.desde >= HUECO_MINIMO) huecos.push(hueco);
    libreDesde = Math.max(libreDesde, rato.hasta);
  }
  return huecos;
}
