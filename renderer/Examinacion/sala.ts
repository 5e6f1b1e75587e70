import type { Examen, ResultadoDeExamen } from "../../bridge/contrato/examenes.ts";
import type { EstadisticaDeTema } from "../../bridge/contrato/progreso.ts";
import { orvela } from "../puente.ts";

/** Lo que la sala lee una vez para todas sus pestañas. */
export interface DatosDeLaSala {
  /** El último primero. */
  readonly examenes: readonly Examen[];
  /** Con un examen a medias, estas dos cuentas son 0: el banco está cerrado. */
  readonly enElBanco: number;
  readonly paraExamenes: number;
  readonly enCurso: Examen | null;
}

export interface AccionesDeLaSala {
  /** Vuelve a leerlo todo. Hay que llamarla después de cambiar algo del banco o de los exámenes. */
  readonly recargar: () => Promise<void>;
  /** Sigue con él o, si ya está corregido, enseña su corrección. */
  readonly abrir: (examen: Examen) => void;
  /** Prepara uno nuevo; con un tema, sólo de él. */
  readonly montar: (tema?: Pick<EstadisticaDeTema, "tema_id" | "asignatura_id">) => void;
  /** Lo deja sin terminar: se podrá corregir, pero no seguir. */
  readonly dejar: (examen: Examen) => Promise<void>;
}

/** Cada pestaña recibe esto y nada más: ninguna sabe lo que hay en otra. */
export interface PropsDePestana {
  readonly datos: DatosDeLaSala;
  readonly acciones: AccionesDeLaSala;
}

export async function leerSala(): Promise<DatosDeLaSala> {
  const [examenes, enElBanco, paraExamenes, enCurso] = await Promise.all([
    orvela.examenes.listar(),
    orvela.preguntas.cuantas(),
    orvela.preguntas.cuantasEnTemas({ temas: [] }),
    orvela.examenes.enCurso(),
  ]);
  return { examenes, enElBanco, paraExamenes, enCurso };
}

/** Lo que se ve en lugar de las pestañas mientras hay algo abierto. */
export type VistaDeLaSala =
  | { readonly que: "inicio" }
  | { readonly que: "haciendo"; readonly examen: Examen }
  | { readonly que: "corregido"; readonly resultado: ResultadoDeExamen };

export const INICIO: VistaDeLaSala = { que: "inicio" };

/** La clave de lo que abre un examen de la lista, para volver a ella con el foco en su sitio. */
export const sitioDelExamen = ({ id, estado }: Examen): string =>
  `${estado === "corregido" ? "corregido" : "haciendo"}:${id}`;

export function sitioDeLaVista(vista: VistaDeLaSala): string {
  switch (vista.que) {
    case "inicio":
      return "";
    case "haciendo":
      return `haciendo:${vista.examen.id}`;
    case "corregido":
      return `corregido:${vista.resultado.examen.id}`;
    default:
      return vista satisfies never;
  }
}
