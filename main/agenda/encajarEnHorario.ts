import type { ClaseDelHorario } from "../../bridge/contrato/horario.ts";
import { diasDeLaSemana } from "../../comun/tiempo/fechas.ts";
import { minutosDelDia } from "../../comun/tiempo/horas.ts";
import { leerObjeto } from "../../comun/objetos.ts";
import { compararNombres, enumerar } from "../../comun/texto/textos.ts";
import { horarioDelCurso } from "./horario.ts";

/** Una clase se empieza a grabar un poco antes o se guarda un poco después. */
const MARGEN_DEL_HORARIO = 30;

/** Cuándo se hizo un material; sin hora, sólo se sabe el día. */
interface MomentoDelMaterial {
  /** De 1, lunes, a 7, domingo. */
  readonly dia: number;
  readonly hora: string | null;
}

type Encaje =
  | { readonly clase: "sin_fecha" | "sin_horario" | "fuera_de_hora" }
  | { readonly clase: "ambiguo"; readonly candidatas: readonly string[]; readonly asignaturaIds: readonly number[] }
  | {
      readonly clase: "acierto";
      readonly asignaturaId: number;
      readonly asignatura: string;
      readonly porque: string;
    };

/** Manda cuándo empezó la grabación; si no consta, la fecha que tenga el material. */
export function momentoDelMaterial(fecha: string | null, metadatos: string | null): MomentoDelMaterial | null {
  const { empezada_en } = leerObjeto(metadatos);
  const deLaGrabacion = typeof empezada_en === "string" ? leerInstante(empezada_en) : null;
  if (deLaGrabacion || fecha === null) return deLaGrabacion;
  if (fecha.includes("T")) return leerInstante(fecha);
  const dia = /^\d{4}-\d{2}-\d{2}/.exec(fecha)?.[0];
  const mediodia = dia && leerInstante(`${dia}T12:00`);
  return mediodia ? { dia: mediodia.dia, hora: null } : null;
}

function leerInstante(texto: string): MomentoDelMaterial | null {
  const instante = new Date(texto);
  if (!texto.includes("T") || Number.isNaN(instante.getTime())) return null;
  return { dia: instante.getDay() || 7, hora: instante.toTimeString().slice(0, 5) };
}

/** De qué asignatura es lo que se hizo en ese momento, según las clases de la semana. */
export function encajarEnHorario(clases: readonly ClaseDelHorario[], momento: MomentoDelMaterial | null): Encaje {
  if (!momento) return { clase: "sin_fecha" };
  if (clases.length === 0) return { clase: "sin_horario" };
  const { dia, hora } = momento;
  const cerca = ({ desde, hasta }: ClaseDelHorario) =>
    hora === null ||
    (minutosDelDia(desde) - MARGEN_DEL_HORARIO <= minutosDelDia(hora) &&
      minutosDelDia(hora) <= minutosDelDia(hasta) + MARGEN_DEL_HORARIO);
  const posibles = clases.filter((clase) => clase.dia === dia && cerca(clase));
  const primera = posibles[0];
  if (!primera) return { clase: "fuera_de_hora" };

  const asignaturas = new Map(posibles.map(({ asignatura_id, asignatura }) => [asignatura_id, asignatura]));
  if (asignaturas.size > 1) {
    return {
      clase: "ambiguo",
      candidatas: [...asignaturas.values()].toSorted(compararNombres),
      asignaturaIds: [...asignaturas.keys()],
    };
  }
  const { asignatura_id, asignatura, desde, hasta } = primera;
  const porque =
    hora === null
      ? `Los ${nombreDelDia(dia)} sólo tienes ${asignatura}, y el material es de ese día.`
      : `Los ${nombreDelDia(dia)} a las ${hora} tienes ${asignatura} (${desde}–${hasta}).`;
  return { clase: "acierto", asignaturaId: asignatura_id, asignatura, porque };
}

export const encajarEnHorarioDelCurso = (curso: number, momento: MomentoDelMaterial | null): Encaje =>
  encajarEnHorario(horarioDelCurso(curso), momento);

/** «lunes», «domingos»: siempre detrás de «los». */
const nombreDelDia = (dia: number) => diasDeLaSemana[dia - 1]!.toLowerCase().replace(/o$/, "os");

/** Por qué el horario no ha bastado para decidir. */
export function explicarHorario(encaje: Encaje, momento: MomentoDelMaterial | null): string {
  const cuando = momento ? `los ${nombreDelDia(momento.dia)}${momento.hora ? ` a las ${momento.hora}` : ""}` : "";
  switch (encaje.clase) {
    case "sin_horario":
      return "Este curso no tiene horario puesto, así que no hay con qué cruzar la fecha. Se pone en Calendario → Horario.";
    case "sin_fecha":
      return "Este material no trae fecha, así que no hay nada que cruzar con tu horario. Puedes ponerle la fecha de la clase en su ficha.";
    case "fuera_de_hora":
      return `Tu horario no tiene clase ${cuando}, así que no dice de qué asignatura es esto.`;
    case "ambiguo":
      return `Tu horario no lo decide: ${cuando} tienes ${enumerar(encaje.candidatas)}.`;
    case "acierto":
      return `Tu horario dice que ${cuando} tienes ${encaje.asignatura}, pero la fecha de este material es la del fichero y no la de la clase, así que no basta para colocarlo.`;
  }
}

/** El estudiante ha dicho que el material es de la clase de ese día. */
export const fechaEsDeLaClase = (metadatos: string | null): boolean => leerObjeto(metadatos).fecha_de_ella === true;

interface LoQueSeSabe {
  readonly tipo: string;
  readonly momento: MomentoDelMaterial | null;
  readonly esFechaDeClase: boolean;
  readonly hayModelo: boolean;
}

/** Con la hora basta. Con el día solo, sólo si es de una clase y no hay quien la lea para saberlo mejor. */
export function momentoFiable({ tipo, momento, esFechaDeClase, hayModelo }: LoQueSeSabe): boolean {
  if (!momento) return false;
  if (momento.hora !== null) return true;
  return !hayModelo && (esFechaDeClase || tipo === "audio" || tipo === "plaud");
}

/** Las únicas asignaturas posibles a esa hora, o nada si el horario no descarta ninguna. */
export function asignaturasDelEncaje(encaje: Encaje, momento: MomentoDelMaterial | null): readonly number[] | null {
  if (!momento?.hora) return null;
  if (encaje.clase === "acierto") return [encaje.asignaturaId];
  return encaje.clase === "ambiguo" ? encaje.asignaturaIds : null;
}
