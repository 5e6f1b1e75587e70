import { type EventoNuevo, eventos } from "../../bridge/contrato/eventos.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { insertarFila, normalizarValor } from "../datos/index.ts";
import { avisarATodas } from "../nucleo/index.ts";

interface EventoDelCurso extends EventoNuevo {
  readonly estudio_id?: number | null;
}

/** Queda pendiente de subir al calendario de fuera. */
export function crearEvento(evento: EventoDelCurso): number {
  comprobarFechasDeEvento(evento.inicio, evento.fin ?? null, evento.todo_el_dia === true);
  const id = insertarFila("eventos", {
    titulo: evento.titulo.trim(),
    inicio: evento.inicio,
    fin: evento.fin,
    todo_el_dia: evento.todo_el_dia === true,
    tipo: evento.tipo ?? "evento",
    lugar: normalizarValor(evento.lugar),
    descripcion: normalizarValor(evento.descripcion),
    asignatura_id: evento.asignatura_id,
    estudio_id: evento.estudio_id,
    pendiente_de_subir: true,
  });
  avisarCambioDeEventos();
  return id;
}

const ES_UN_DIA = /^\d{4}-\d{2}-\d{2}$/;
const TIENE_HORA = /^\d{4}-\d{2}-\d{2}T/;

function comprobarFechasDeEvento(inicio: string, fin: string | null, todoElDia: boolean): void {
  const vale = todoElDia ? ES_UN_DIA : TIENE_HORA;
  if (!vale.test(inicio)) {
    throw new ErrorDeUso(
      todoElDia
        ? "Un evento de todo el día se guarda con la fecha sola, sin hora."
        : "A ese evento le falta la hora de empezar.",
    );
  }
  if (fin === null) return;
  if (!vale.test(fin)) {
    throw new ErrorDeUso(
      todoElDia
        ? "El final de un evento de todo el día también va sin hora."
        : "A ese evento le falta la hora de terminar.",
    );
  }
  if (Date.parse(fin) < Date.parse(inicio)) throw new ErrorDeUso("Un evento no puede terminar antes de empezar.");
}

const ESPERA_PARA_AVISAR = 250;
let aviso: NodeJS.Timeout | null = null;

/** Una ráfaga de cambios da un solo aviso a las ventanas. */
export function avisarCambioDeEventos(): void {
  aviso ??= setTimeout(() => {
    aviso = null;
    avisarATodas(eventos.alCambiar);
  }, ESPERA_PARA_AVISAR).unref();
}
