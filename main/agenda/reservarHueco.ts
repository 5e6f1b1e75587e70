import type { HuecoDeLaTarea, Tarea } from "../../bridge/contrato/tareas.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { cortarAFecha, diaDeUnaFecha, horaLocal, hoy, sumarDias } from "../../comun/tiempo/fechas.ts";
import { horaDeMinutos } from "../../comun/tiempo/horas.ts";
import { enTransaccionDeLaBase } from "../datos/index.ts";
import { borrarEvento } from "./eventos.ts";
import { elegirHueco } from "./paraEstudiar.ts";
import { apartarRato, ratoDeLaTarea } from "./ratoDeEstudio.ts";
import { borrarTarea, obtenerTarea } from "./tareas.ts";
import { estudiablesDeVariosDias } from "./tiempoLibre.ts";

const DIAS_SIN_FECHA = 7;
const DIAS_QUE_SE_MIRAN = 60;

/** Le aparta a la tarea el primer rato libre en el que cabe, de aquí a que venza. */
export function reservarHueco(tarea: Tarea, ahora = new Date()): HuecoDeLaTarea {
  if (tarea.estado === "hecha" || tarea.estado === "descartada") {
    throw new ErrorDeUso("Esa tarea ya no está pendiente.");
  }
  if (tarea.minutos_estimados === null) {
    throw new ErrorDeUso(
      "Dime primero cuánto crees que te llevará. Sin eso no sé qué hueco buscarte, y no me lo voy a inventar.",
    );
  }
  return huecoQueYaTiene(tarea, ahora) ?? buscarleHueco(tarea, tarea.minutos_estimados, ahora);
}

/** Con ella se va el hueco que se le apartó, si aún no ha llegado: sin la tarea, sólo estorbaría en el calendario. */
export function borrarConSuHueco(id: number, ahora = new Date()): void {
  enTransaccionDeLaBase(() => {
    const tarea = obtenerTarea(id);
    const rato = tarea && ratoDeLaTarea(tarea, ahora);
    if (rato && Date.parse(rato.inicio) > ahora.getTime()) borrarEvento(rato.id);
    borrarTarea(id);
  });
}

function huecoQueYaTiene(tarea: Tarea, ahora: Date): HuecoDeLaTarea | null {
  const evento = ratoDeLaTarea(tarea, ahora);
  return (
    evento && {
      eventoId: evento.id,
      dia: diaDeUnaFecha(evento.inicio),
      desde: horaLocal(evento.inicio),
      hasta: horaLocal(evento.fin ?? evento.inicio),
      yaEstaba: true,
    }
  );
}

function buscarleHueco(tarea: Tarea, minutos: number, ahora: Date): HuecoDeLaTarea {
  const dias = estudiablesDeVariosDias(tarea.estudio_id!, hoy(ahora), ultimoDia(tarea.vence_en, hoy(ahora)), ahora);
  const huecos = dias.flatMap(({ dia, huecos: suyos }) => suyos.map((hueco) => ({ dia, ...hueco })));
  const elegido = elegirHueco(huecos, minutos);
  if (!elegido) {
    throw new ErrorDeUso(explicarQueNoCabe(tarea, minutos, Math.max(0, ...huecos.map((uno) => uno.hasta - uno.desde))));
  }
  const { dia, hasta } = elegido.hueco;
  const desde = horaDeMinutos(elegido.desde);
  const { titulo, asignatura_id, estudio_id } = tarea;
  const descripcion = "Hueco que te hizo ORVELA para esta tarea.";
  const eventoId = apartarRato({ dia, desde, minutos, titulo, descripcion, asignatura_id, estudio_id }, tarea.id);
  return { eventoId, dia, desde, hasta: horaDeMinutos(hasta), yaEstaba: false };
}

/** Con la fecha ya pasada o para hoy, queda hoy. */
function ultimoDia(vence: string | null, dia: string): string {
  if (vence === null) return sumarDias(dia, DIAS_SIN_FECHA - 1);
  const tope = sumarDias(dia, DIAS_QUE_SE_MIRAN - 1);
  const elSuyo = cortarAFecha(vence);
  if (elSuyo <= dia) return dia;
  return elSuyo < tope ? elSuyo : tope;
}

function explicarQueNoCabe({ vence_en }: Tarea, minutos: number, elMayor: number): string {
  const cuando = vence_en === null ? "en los próximos siete días" : "antes de esa fecha";
  if (elMayor === 0) {
    return `No te queda ningún hueco libre ${cuando}. Si lo mueves o quitas algo del calendario, vuelve a intentarlo.`;
  }
  return `No hay ningún hueco de ${minutos} minutos ${cuando}: el mayor que te queda es de ${elMayor}.`;
}
