/*
 * Chooses the single card that tells the student what to do next, from a state worked out
 * beforehand. The checks run in a fixed order and the first that matches hands its data to a
 * builder, which returns the title, the reason and the section its button opens. Nothing here
 * queries data or asks for the date, so delays, days left and card counts must arrive already
 * calculated. Reasons are put together from fragments: small helpers return lists of phrases,
 * possibly empty, and the builder joins them into sentences.
 */
import type { TarjetaDeAhora } from "../../../bridge/contrato/plan.ts";
import { esNombreDeCamara } from "../../../comun/material/nombreDeCamara.ts";
import { contar, enMayuscula, enumerar } from "../../../comun/texto/textos.ts";
import { textoDeDias } from "../../../comun/tiempo/fechas.ts";
import type { PorSacar } from "./porSacarDelMaterial.ts";
import type { topesQueLimitanHoy } from "../../repaso/index.ts";

/**
 * In this module the number only goes into the wording. Whoever fills seAcerca has to look the
 * same number of days ahead, or the messages would promise something nobody checked.
 */
export const DIAS_QUE_SE_MIRAN = 14;
/** Tan cerca, un examen va antes que el repaso. */
export const DIAS_DE_LO_INMINENTE = 2;

export interface LoQueSeAcerca {
  readonly titulo: string;
  readonly tipo: "examen" | "entrega";
  /**
   * Days left, with 0 for today. Both the priority over the review and the grouping of events on
   * the same day depend on it.
   */
  readonly dias: number;
  /**
   * With null, the event is named by its title instead.
   */
  readonly asignatura: string | null;
  readonly asignaturaId: number | null;
}

interface RepasoDeHoy {
  /** Las que saldrán hoy, del curso y de todo lo demás. */
  readonly pendientes: number;
  /** Las del curso; algunas pueden quedarse para otro día. */
  readonly saldran: number;
  /**
   * Added to nuevas, this is what the course has for today before limits. When saldran is below
   * that sum, something has been held back.
   */
  readonly vencen: number;
  readonly nuevas: number;
  /** Qué topes dejan fuera las del curso. */
  readonly recortes: ReturnType<typeof topesQueLimitanHoy>;
  /** Lo que sale sin ser de ningún curso. */
  readonly palabras: number;
  readonly verbos: number;
  readonly materias: number;
  readonly oposiciones: number;
  readonly hechasHoy: number;
  /** Las que tocarían hoy y no salen por los topes. */
  readonly esperanOtroDia: number;
}

/**
 * Lists are taken in the order they come: the first task and the first event are the ones that
 * give their card a title, and nothing is sorted here.
 */
export interface EstadoDeAhora {
  readonly repaso: RepasoDeHoy;
  /** Las de hoy y las que ya se pasaron, con los días de retraso. */
  readonly tareas: readonly { readonly titulo: string; readonly retraso: number }[];
  /** Por orden de llegada. */
  readonly seAcerca: readonly LoQueSeAcerca[];
  /** Sin ninguna, en Examinación no hay nada que hacer. */
  readonly hayPreguntas: boolean;
  /**
   * Looked at last, once there is nothing due, nothing coming up and no card held back by a limit.
   */
  readonly porSacar: PorSacar | null;
}

const SIN_CURSO: TarjetaDeAhora = {
  que: "sin-curso",
  titulo: "No hay ningún curso abierto",
  porque: "Todo lo que ORVELA cuenta es de un curso, y ahora mismo no hay ninguno abierto.",
  seccion: "estudios",
  boton: "Ir a Estudios",
};

/**
 * Also the base of repasoCubierto, which replaces the title and the reason and inherits the rest,
 * including the lack of a button.
 */
const NADA: TarjetaDeAhora = {
  que: "nada",
  titulo: "No hay nada que venza hoy",
  porque: `Ni tarjetas de repaso, ni tareas con fecha, ni exámenes o entregas en los próximos ${DIAS_QUE_SE_MIRAN} días.`,
  seccion: null,
  boton: null,
};

/** Una sola cosa: la que antes se pasa. Sin curso no hay estado. */
export function queHacerAhora(estado: EstadoDeAhora | null): TarjetaDeAhora {
  if (estado === null) return SIN_CURSO;
  const { tareas, seAcerca, repaso } = estado;
  const [primero] = seAcerca;
  // Tasks in this list are due today or late, so they go ahead even of an exam held today.
  if (tareas.length > 0) return tarjetaDeTarea(tareas);
  // With 30 cards pending, an exam in 2 days wins here; one in 3 days falls through and the review
  // is shown first.
  if (primero && primero.dias <= DIAS_DE_LO_INMINENTE) return tarjetaDeExamen(primero, estado);
  if (repaso.pendientes > 0) return tarjetaDeRepaso(repaso);
  // An event further off than the imminent ones gets its turn once no review is left for today.
  if (primero) return tarjetaDeExamen(primero, estado);
  // Tasks, events and pending cards have been ruled out by now, and the text of repasoCubierto
  // relies on that when it says there are none.
  if (repaso.esperanOtroDia > 0) return repasoCubierto(repaso.esperanOtroDia);
  const { porSacar } = estado;
  if (porSacar === null) return NADA;
  // Goes before the syllabus: if both foto and temarioDe are set, the photo card is the one shown.
  if (porSacar.foto) return tarjetaDeLaFoto(porSacar, porSacar.foto.asignatura);
  return porSacar.temarioDe ? tarjetaDelTemario(porSacar, porSacar.temarioDe) : tarjetaDelMaterial(porSacar);
}

/**
 * Here material.temarioDe carries the id of the subject that will receive the syllabus; the other
 * cards send null or no material at all.
 */
const tarjetaDelTemario = (
  { titulo, fuente }: PorSacar,
  { id, nombre }: NonNullable<PorSacar["temarioDe"]>,
): TarjetaDeAhora => ({
  que: "material",
  titulo: `Saca el temario de ${nombre}`,
  porque: `Viene en «${titulo}». Con él, los apuntes, las preguntas y los exámenes van por temas.`,
  seccion: "estudios",
  boton: "Ver cómo queda",
  material: { fuente, apunte: null, temarioDe: id },
});

/** Sin nada que venza, lo siguiente es que lo que ha entrado sirva para estudiar. */
const tarjetaDelMaterial = ({ titulo, fuente, apunte }: PorSacar): TarjetaDeAhora => ({
  que: "material",
  titulo: apunte === null ? `Haz apuntes de «${titulo}»` : `Saca preguntas de «${titulo}»`,
  porque:
    apunte === null
      ? "Ya está leído. De sus apuntes salen después las preguntas y las tarjetas del repaso."
      : "Ya tiene apuntes. Con preguntas podrás examinarte, y lo que falles volverá en el repaso.",
  seccion: "biblioteca",
  boton: apunte === null ? "Abrirlo" : "Abrir los apuntes",
  material: { fuente, apunte, temarioDe: null },
});

/**
 * Without a subject the card speaks of the photos as a group, so it carries no material and opens
 * the library. With one, it points to that photo, and a title that is just a camera file name is
 * swapped for the subject, since quoting it would not help to recognise the picture.
 */
const tarjetaDeLaFoto = ({ titulo, fuente }: PorSacar, asignatura: string | null): TarjetaDeAhora =>
  asignatura === null
    ? {
        que: "material",
        titulo: "Di de qué asignatura son tus fotos",
        porque:
          "ORVELA no sabe lo que pone en ellas. En la Biblioteca se eligen las que van juntas y se mueven de una vez.",
        seccion: "biblioteca",
        boton: "Ir a la Biblioteca",
      }
    : {
        que: "material",
        titulo: esNombreDeCamara(titulo)
          ? `Copia lo que pone en una foto de ${asignatura}`
          : `Copia lo que pone en «${titulo}»`,
        porque:
          "La ves al lado mientras escribes. Con su texto la encontrarás al buscar, y tendrás de dónde sacar tarjetas.",
        seccion: "biblioteca",
        boton: "Abrirla",
        material: { fuente, apunte: null, temarioDe: null },
      };

/** No es que no haya nada: es que por hoy ya está hecho. */
const repasoCubierto = (esperan: number): TarjetaDeAhora => ({
  ...NADA,
  titulo: "Por hoy ya has cumplido",
  porque:
    `El tope de repaso de hoy está cubierto, y ${esperan === 1 ? "la tarjeta que queda espera" : `las ${esperan} tarjetas que quedan esperan`} a otro día. ` +
    `No hay tareas para hoy, ni exámenes o entregas en los próximos ${DIAS_QUE_SE_MIRAN} días.`,
});

function tarjetaDeTarea([primera, ...otras]: EstadoDeAhora["tareas"]): TarjetaDeAhora {
  // The list must not be empty: queHacerAhora checks its length before calling.
  const { titulo, retraso } = primera!;
  const cuando = retraso > 0 ? `Se pasó hace ${contar(retraso, "día", "días")}.` : "Vence hoy.";
  // The first task is already told in cuando, so only the rest are counted. With delays 3, 1, 0
  // and 0 this passes true, 1 late and 2 for today.
  const razones = contarOtrasTareas(
    retraso > 0,
    otras.filter((otra) => otra.retraso > 0).length,
    otras.filter((otra) => otra.retraso <= 0).length,
  );
  const porque = razones.length > 0 ? `${cuando} Hay ${enumerar(razones)}.` : cuando;
  return { que: "tarea", titulo, porque, seccion: "tareas", boton: "Ir a Tareas" };
}

function contarOtrasTareas(sePasoLaPrimera: boolean, pasadas: number, deHoy: number): string[] {
  const razones: string[] = [];
  if (pasadas > 0) razones.push(contar(pasadas, "tarea más que ya se pasó", "tareas más que ya se pasaron"));
  if (deHoy === 0) return razones;
  // After the phrase about late tasks the noun is understood, so it is left out. In the branches
  // below, «más» appears only if the first task is also due today; a late one is not of the same
  // kind.
  if (pasadas > 0) razones.push(contar(deHoy, "que vence hoy", "que vencen hoy"));
  else if (sePasoLaPrimera) razones.push(contar(deHoy, "tarea que vence hoy", "tareas que vencen hoy"));
  else razones.push(contar(deHoy, "tarea más que vence hoy", "tareas más que vencen hoy"));
  return razones;
}

function tarjetaDeExamen(evento: LoQueSeAcerca, estado: EstadoDeAhora): TarjetaDeAhora {
  const { tipo, titulo, dias } = evento;
  const { seAcerca } = estado;
  // Compares by reference, so evento has to be the very object held in seAcerca. A second event
  // with identical data still counts as another one.
  const otros = seAcerca.filter((otro) => otro !== evento && otro.dias === dias);
  const ademas = contarOtros(otros);
  const mismoDia = dias === 0 ? "Hoy hay también" : "Ese mismo día hay también";
  return {
    que: tipo,
    titulo,
    porque: [`${decirCuandoEs(evento)}.`, ...(ademas.length > 0 ? [`${mismoDia} ${enumerar(ademas)}.`] : [])].join(" "),
    ...dondeSePrepara(tipo, estado),
  };
}

function dondeSePrepara(tipo: LoQueSeAcerca["tipo"], estado: EstadoDeAhora): Pick<TarjetaDeAhora, "seccion" | "boton"> {
  // A hand-in is not practised with questions, so hayPreguntas matters only for exams.
  if (tipo === "entrega") return { seccion: "calendario", boton: "Ver el calendario" };
  return estado.hayPreguntas
    ? { seccion: "examinacion", boton: "Ir a Examinación" }
    : { seccion: "biblioteca", boton: "Ir a la Biblioteca" };
}

function contarOtros(otros: readonly LoQueSeAcerca[]): string[] {
  const examenes = otros.filter(({ tipo }) => tipo === "examen").length;
  // Works by subtraction because there are two types; a third one would be counted as a hand-in.
  const entregas = otros.length - examenes;
  return [
    ...(examenes > 0 ? [examenes === 1 ? "otro examen" : `${examenes} exámenes más`] : []),
    ...(entregas > 0 ? [entregas === 1 ? "otra entrega" : `${entregas} entregas más`] : []),
  ];
}

/** «El examen de Física es mañana», sin punto. */
export function decirCuandoEs({ tipo, titulo, asignatura, dias }: LoQueSeAcerca): string {
  // The subject goes without quotes and the title with them: «El examen de Física» or «El examen
  // «Parcial»».
  const nombre = asignatura === null ? `«${titulo}»` : `de ${asignatura}`;
  return `${tipo === "examen" ? "El examen" : "La entrega"} ${nombre} es ${textoDeDias(dias)}`;
}

function tarjetaDeRepaso(repaso: RepasoDeHoy): TarjetaDeAhora {
  const { pendientes, hechasHoy } = repaso;
  // The title gives the cards that come out today, while this gives the course cards due and new
  // before limits. When the two do not match, decirLosTopes adds the sentence that explains the
  // gap.
  const razon = enumerar(decirLoQueHay(repaso));
  const frases = [
    `${enMayuscula(razon)}.`,
    ...decirLosTopes(repaso),
    ...(hechasHoy > 0 ? [`Hoy llevas ${contar(hechasHoy, "hecha", "hechas")}.`] : []),
  ];
  return {
    que: "repaso",
    titulo: `Repasar ${contar(pendientes, "tarjeta", "tarjetas")}`,
    porque: frases.join(" "),
    seccion: "repaso",
    boton: "Ir a Repaso",
  };
}

/**
 * Each row holds a count, its singular and its plural, as the verb changes along with the noun.
 * Rows at zero disappear.
 */
const decirLoQueHay = ({ vencen, nuevas, palabras, verbos, materias, oposiciones }: RepasoDeHoy): string[] =>
  (
    [
      [vencen, "vence 1 tarjeta", `vencen ${vencen} tarjetas`],
      [nuevas, "hay 1 tarjeta nueva sin empezar", `hay ${nuevas} tarjetas nuevas sin empezar`],
      [palabras, "sale 1 tarjeta de inglés", `salen ${palabras} tarjetas de inglés`],
      [verbos, "sale 1 tarjeta de verbos", `salen ${verbos} tarjetas de verbos`],
      [materias, "sale 1 tarjeta de la prueba de acceso", `salen ${materias} tarjetas de la prueba de acceso`],
      [oposiciones, "sale 1 tarjeta de oposiciones", `salen ${oposiciones} tarjetas de oposiciones`],
    ] as const
  ).flatMap(([cuantas, una, varias]) => (cuantas === 0 ? [] : [cuantas === 1 ? una : varias]));

function decirLosTopes({ pendientes, saldran, vencen, nuevas, palabras, recortes }: RepasoDeHoy): string[] {
  // If the course cards all fit, or no limit is given as the cause, there is no gap to explain.
  if (saldran >= vencen + nuevas || recortes.length === 0) return [];
  const topes = recortes.map(({ que, tope }) => {
    switch (que) {
      case "diario":
        return `el tope diario es de ${tope}${decirLoQueNoGastaTope(pendientes - saldran, palabras)}`;
      case "nuevas":
        return `de las nuevas salen como mucho ${tope} al día`;
      case "cerrados":
        return `de los cursos cerrados salen como mucho ${tope} al día`;
      default:
        // A new kind of limit will not compile until it has its own phrase here.
        return que satisfies never;
    }
  });
  // With 40 due, 10 new, 30 coming out, 5 words and a daily limit of 30, pendientes is 35 and the
  // text says that 35 come out, the limit being 30 without counting the words.
  return [`De todas, hoy salen ${pendientes}: ${enumerar(topes)}.`];
}

/**
 * deFuera is what comes out today beyond the course. If it equals the words, they are the whole
 * difference and can be named; with 5 words and 3 verbs it is 8, and the general phrase is used.
 */
function decirLoQueNoGastaTope(deFuera: number, palabras: number): string {
  if (deFuera === 0) return "";
  return deFuera === palabras ? " sin contar las palabras" : " sin contar lo que no es del curso";
}
