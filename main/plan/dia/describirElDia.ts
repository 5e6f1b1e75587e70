/*
 * Writes the day as plain text for the model that plans it, one section after another: review,
 * gaps, events, tasks, weak topics and study time. Each helper gets its data from another module
 * and returns lines, or a single one for the review, and describirElDia joins them. The same ahora
 * goes to the helpers that need a date, so the sections speak of the same moment. Sections bring
 * their own blank line in front, which lets an empty one vanish without leaving a hole.
 */
import type { HuecosDeUnDia } from "../../../bridge/contrato/eventos.ts";
import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { temasMasFlojos } from "../../../comun/examen/resumenes.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { cortarAFecha, diaDeUnaFecha, formatearFechaConDia, hoy } from "../../../comun/tiempo/fechas.ts";
import { constancia, huecosDelDia, listarTareas, minutosPorAsignatura, proximosEventos } from "../../agenda/index.ts";
import { asignaturasDelCurso, cursoConResumen } from "../../cursos/index.ts";
import { estadisticasPorTema } from "../../examenes/index.ts";
import { resumenDelDia } from "../../repaso/index.ts";

/**
 * These caps keep the text short in a crowded course: what goes past them is not mentioned.
 */
const EVENTOS_QUE_SE_CUENTAN = 12;
const TAREAS_QUE_SE_CUENTAN = 10;
const TEMAS_QUE_SE_CUENTAN = 8;
/** Desde aquí, un tema ya no va mal. */
const DOMINIO_QUE_BASTA = 0.7;
/**
 * The labels in describirLoEstudiado spell this number out as «catorce», so they have to change
 * with it.
 */
const DIAS_DE_ESTUDIO = 14;

/** Lo que se le cuenta a la inteligencia. Quien estudia puede leerlo antes de mandarlo. */
export function describirElDia(curso: number | null, minutos: number, ahora = new Date()): string {
  // The missing course is told as ordinary text here, not thrown as an error.
  if (curso === null) return "No hay ningún curso abierto.";
  return [
    `CURSO: ${cursoConResumen(curso)?.nombre || "sin nombre"}`,
    // Sin saber qué día es, «vence el 12» no dice si es hoy.
    `HOY ES: ${formatearFechaConDia(hoy(ahora))} (${hoy(ahora)})`,
    `TIEMPO QUE DICE TENER: ${minutos} minutos`,
    "",
    describirRepaso(resumenDelDia(curso, ahora)),
    ...describirHuecos(huecosDelDia(curso, hoy(ahora), ahora)),
    ...describirLoQueViene(curso, ahora),
    ...describirTareas(curso, ahora),
    ...describirTemasFlojos(curso, ahora),
    ...describirLoEstudiado(curso, ahora),
  ].join("\n");
}

function describirRepaso(resumen: ResumenDeRepaso): string {
  const { saldran, vencen, nuevas, manana, tarjetasHoy, vocabulario, verbos, materias, oposiciones } = resumen;
  const familias = [
    [vocabulario, "tarjetas de palabras de inglés"],
    [verbos, "tarjetas de tiempos verbales"],
    [materias, "tarjetas de la prueba de acceso"],
    [oposiciones, "tarjetas de oposiciones"],
  ] as const;
  // The course figures are written even at zero, so that «nothing due» is a stated fact. The other
  // families are named only when they have cards today.
  return [
    `REPASO: ${saldran} tarjetas saldrían hoy (${vencen} venciendo, ${nuevas} nuevas).`,
    `Mañana vencen ${manana}. Hoy lleva hechas ${tarjetasHoy}.`,
    ...familias.flatMap(([familia, nombre]) => (familia.saldran > 0 ? [`Y ${familia.saldran} ${nombre}.`] : [])),
  ].join(" ");
}

function describirHuecos(dia: HuecosDeUnDia): string[] {
  const { ocupado, todoElDia } = dia;
  const ocupaciones = ocupado.map(({ desde, hasta, que }) => `- ${desde} a ${hasta} · ${que}`);
  return [
    "",
    ...listarHuecos(dia),
    ...(ocupado.length > 0 ? ["LO QUE YA TIENE PUESTO HOY:", ...ocupaciones] : []),
    ...(todoElDia.length > 0
      ? [`HOY, TODO EL DÍA: ${todoElDia.join(", ")}. No quita horas: no se sabe cuánto le ocupa.`]
      : []),
  ];
}

function listarHuecos({ ventana: { desde, hasta }, huecos, minutos, minimo, cerrado }: HuecosDeUnDia): string[] {
  // Goes first so that a day that is over is not described as a day that is full.
  if (cerrado) return [`HUECOS DE HOY: ninguno. El día que mira ORVELA acaba a las ${hasta}, y ya ha pasado.`];
  if (huecos.length === 0) {
    // Shorter gaps may exist, which is why the message gives the minimum length.
    return [`HUECOS DE HOY: ninguno de ${minimo} minutos o más entre las ${desde} y las ${hasta}.`];
  }
  return [
    `HUECOS DE HOY (de ${desde} a ${hasta}, de ${minimo} minutos o más):`,
    ...huecos.map((hueco) => `- ${hueco.desde} a ${hueco.hasta} · ${hueco.minutos} min`),
    `Suman ${minutos} minutos libres.`,
  ];
}

/** Con una línea en blanco delante; sin nada debajo, tampoco sale el rótulo. */
const apartado = (rotulo: string, lineas: readonly string[]): string[] =>
  lineas.length === 0 ? [] : ["", rotulo, ...lineas];

function describirLoQueViene(curso: number, ahora: Date): string[] {
  const eventos = proximosEventos(curso, EVENTOS_QUE_SE_CUENTAN, ahora);
  // An empty calendar is said aloud, unlike an empty task list, which loses its whole section.
  if (eventos.length === 0) return ["", "LO QUE VIENE: nada apuntado."];
  return apartado(
    "LO QUE VIENE:",
    eventos.map(({ inicio, tipo, titulo }) => `- ${diaDeUnaFecha(inicio)} · ${tipo} · ${titulo}`),
  );
}

/**
 * The cut keeps the first ones in the order listarTareas returns them. A task without a date goes
 * without brackets.
 */
const describirTareas = (curso: number, ahora: Date): string[] =>
  apartado(
    "TAREAS PENDIENTES:",
    listarTareas(curso, "pendientes", null, ahora)
      .slice(0, TAREAS_QUE_SE_CUENTAN)
      .map(({ titulo, vence_en }) => `- ${titulo}${vence_en === null ? "" : ` (para el ${cortarAFecha(vence_en)})`}`),
  );

/** Los peores de todo el curso: por orden de asignatura, los de la última no saldrían nunca. */
function describirTemasFlojos(curso: number, ahora: Date): string[] {
  // Gives the names and also works as a filter: topics from subjects outside this list are
  // dropped, so the lookup further down always finds a name.
  const asignaturas = new Map(asignaturasDelCurso(curso).map(({ id, nombre }) => [id, nombre]));
  // A topic with no dominio yet is left out rather than shown as 0 %. The limit is strict: 6 right
  // out of 10 is listed and 7 out of 10 is not.
  const flojos = estadisticasPorTema(curso, null, ahora).filter(
    ({ dominio, asignatura_id }) =>
      dominio !== null && dominio < DOMINIO_QUE_BASTA && asignatura_id !== null && asignaturas.has(asignatura_id),
  );
  return apartado(
    "DONDE VA PEOR:",
    temasMasFlojos(flojos, TEMAS_QUE_SE_CUENTAN).map(
      ({ asignatura_id, titulo, dominio }) =>
        `- ${asignaturas.get(asignatura_id!)} · ${titulo}: ${formatearPorcentaje(dominio!)} de aciertos`,
    ),
  );
}

function describirLoEstudiado(curso: number, ahora: Date): string[] {
  const estudiadas = minutosPorAsignatura(curso, DIAS_DE_ESTUDIO, ahora);
  // A subject is untouched if it has no row or its rows are at 0 minutes. With no rows at all,
  // every() is true and the whole list of subjects comes out.
  const sinTocar = asignaturasDelCurso(curso).filter(({ id }) =>
    estudiadas.every(({ asignatura_id, minutos }) => asignatura_id !== id || minutos === 0),
  );
  // Receives no course, unlike the other queries, so these two figures are not asked for by
  // course.
  const { hoy: deHoy, diasConAlgo } = constancia(ahora);
  return [
    ...apartado(
      "MINUTOS POR ASIGNATURA (últimos catorce días):",
      estudiadas.map(({ nombre, minutos }) => `- ${nombre}: ${minutos} min`),
    ),
    ...(sinTocar.length > 0 ? [`SIN TOCAR EN CATORCE DÍAS: ${sinTocar.map(({ nombre }) => nombre).join(", ")}`] : []),
    "",
    `HOY LLEVA ${deHoy} minutos de estudio. Días con estudio en los últimos treinta: ${diasConAlgo}.`,
  ];
}
