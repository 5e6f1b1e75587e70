import type { FiltroDePropuestas, PropuestaDeTarea } from "../../../bridge/contrato/tareas.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { fechaLocalDeMarca, hoy, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { avisosDelCurso } from "../../cursos/index.ts";
import { enTransaccionDeLaBase } from "../../datos/index.ts";
import { eventosEntre, obtenerEvento } from "../eventos.ts";
import { crearTarea, listarTareas } from "../tareas.ts";
import { apuntarPropuestaDecidida, leerPropuestasDecididas } from "./propuestasDecididas.ts";
import { tareasDeAviso } from "./tareasDeAviso.ts";
import { tareasDeEvento } from "./tareasDeEvento.ts";

const DIAS_DE_EVENTOS = 45;
const DIAS_DE_AVISOS = 60;

/** Las tareas que salen del calendario y de lo que avisa el profesor, menos las ya decididas o apuntadas. */
export function propuestasDeTareas(
  curso: number,
  filtro: FiltroDePropuestas | null = null,
  ahora = new Date(),
): PropuestaDeTarea[] {
  const decididas = leerPropuestasDecididas();
  const pendientes = titulosPendientes(curso, ahora);
  const asignatura = filtro?.asignaturaId ?? null;
  const propuestas = todasLasPropuestas(curso, filtro ?? {}, ahora).filter(
    ({ clave, titulo, asignatura_id }) =>
      !decididas.has(clave) &&
      !pendientes.has(paraComparar(titulo)) &&
      (asignatura === null || asignatura_id === asignatura),
  );
  // Lo que el profesor avisa en dos clases se propone una vez.
  const titulos = propuestas.map(({ titulo }) => paraComparar(titulo));
  return propuestas.filter((_, i) => titulos.indexOf(titulos[i]!) === i);
}

function todasLasPropuestas(curso: number, { eventoId, avisoId }: FiltroDePropuestas, ahora: Date): PropuestaDeTarea[] {
  const dia = hoy(ahora);
  return [
    ...(avisoId
      ? []
      : eventosQueSeMiran(curso, eventoId ?? null, dia).flatMap((evento) => tareasDeEvento(evento, dia))),
    ...(eventoId ? [] : avisosQueSeMiran(curso, avisoId ?? null, dia).flatMap((aviso) => tareasDeAviso(aviso, dia))),
  ];
}

function eventosQueSeMiran(curso: number, id: number | null, dia: string) {
  if (id === null) return eventosEntre(curso, dia, sumarDias(dia, DIAS_DE_EVENTOS + 1));
  const evento = obtenerEvento(id);
  return evento?.estudio_id === curso ? [evento] : [];
}

function avisosQueSeMiran(curso: number, id: number | null, dia: string) {
  const corte = sumarDias(dia, -DIAS_DE_AVISOS);
  if (id !== null) return avisosDelCurso(curso).filter((aviso) => aviso.id === id);
  return avisosDelCurso(curso).filter(({ creado_en }) => (fechaLocalDeMarca(creado_en) ?? dia) >= corte);
}

const paraComparar = (titulo: string) => titulo.trim().toLowerCase();

const titulosPendientes = (curso: number, ahora: Date) =>
  new Set(listarTareas(curso, "pendientes", null, ahora).map(({ titulo }) => paraComparar(titulo)));

/** Una descartada todavía se puede aceptar. Devuelve la tarea nueva. */
export function aceptarPropuesta(curso: number, clave: string, ahora = new Date()): number {
  const origen = leerClave(clave);
  if (leerPropuestasDecididas().get(clave) === "aceptada") {
    throw new ErrorDeUso("Esa propuesta ya la aceptaste: la tarea está en tu lista.");
  }
  const propuesta = todasLasPropuestas(curso, origen, ahora).find((una) => una.clave === clave);
  if (!propuesta) {
    throw new ErrorDeUso(
      "Esa propuesta ya no está: puede que el examen haya cambiado de día o que el aviso ya esté resuelto.",
    );
  }
  const { titulo, detalle, vence_en, prioridad, asignatura_id, de } = propuesta;
  if (titulosPendientes(curso, ahora).has(paraComparar(titulo))) {
    throw new ErrorDeUso("Ya tienes esa tarea pendiente: no la apunto otra vez.");
  }
  return enTransaccionDeLaBase(() => {
    const tarea = { titulo, detalle, vence_en, prioridad, asignatura_id, estudio_id: curso };
    const id = crearTarea({ ...tarea, origen: de === "aviso" ? "aviso" : "calendario" });
    apuntarPropuestaDecidida(clave, "aceptada");
    return id;
  });
}

export function descartarPropuesta(curso: number, clave: string, ahora = new Date()): void {
  if (!todasLasPropuestas(curso, leerClave(clave), ahora).some((una) => una.clave === clave)) {
    throw new ErrorDeUso("Esa propuesta ya no está.");
  }
  apuntarPropuestaDecidida(clave, "descartada");
}

/** «evento:12:2026-03-12:repasar» o «aviso:7:leer»: con su día, la de un examen que cambia de fecha es otra. */
function leerClave(clave: string): FiltroDePropuestas {
  const partes = /^(?:evento:(\d{1,12}):\d{4}-\d{2}-\d{2}|aviso:(\d{1,12})):[a-z]{3,20}$/.exec(clave);
  if (!partes) throw new ErrorDeUso("Esa propuesta no la reconozco.");
  return partes[1] ? { eventoId: Number(partes[1]) } : { avisoId: Number(partes[2]) };
}
