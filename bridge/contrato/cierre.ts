import { ErrorDeUso } from "../../comun/errores.ts";
import { esNotaFinalValida } from "../../comun/curso/estudios.ts";
import type { Lector } from "../canal.ts";
import { exigirId, leerFicha, type RanuraDeColor } from "../comprobadores.ts";
import type { NotaDelHistorial } from "./progreso.ts";

/** La nota con la que acaba una asignatura; nada la quita. */
export interface NotaFinal {
  readonly asignatura_id: number;
  readonly nota: number | null;
}

export interface AsignaturaDelInforme {
  readonly asignatura_id: number;
  readonly nombre: string;
  readonly color: RanuraDeColor | null;
  /** De dónde sale la nota: la final apuntada o la media de sus exámenes. */
  readonly origen: "final" | "examenes" | null;
  readonly nota: number | null;
  readonly examenes: number;
  readonly mediaDeExamenes: number | null;
  readonly minutos: number | null;
  readonly sesiones: number;
  readonly tarjetas: number;
  readonly maduras: number;
  readonly preguntas: number;
}

export interface InformeDeCierre {
  readonly version: 2;
  readonly asignaturas: readonly AsignaturaDelInforme[];
  /** Las últimas notas en modo examen, por fecha. */
  readonly evolucion: readonly NotaDelHistorial[];
  readonly examenesEnModoExamen: number;
  readonly minutos: number | null;
  readonly minutosSinAsignatura: number;
  readonly tarjetas: {
    readonly vivas: number;
    readonly maduras: number;
    readonly jovenes: number;
    readonly nuevas: number;
    readonly repasos: number;
  };
  readonly preguntas: {
    readonly banco: number;
    readonly respuestas: number;
    readonly aciertos: number;
    /** De 0 a 1; nada mientras haya muy pocas respuestas. */
    readonly porcentaje: number | null;
  };
  readonly metas: { readonly delCurso: number; readonly cumplidas: number; readonly titulos: readonly string[] };
}

export interface ResumenDelCurso {
  readonly asignaturas: number;
  readonly temas: number;
  readonly temas_dominados: number;
  readonly apuntes: number;
  readonly preguntas: number;
  readonly examenes: number;
  readonly nota_media: number | null;
  readonly dias: number;
  /** Vacío mientras el curso siga abierto. */
  readonly cerrado_en: string;
  /** Falta en los cursos cerrados antes de que hubiera informe. */
  readonly detalle?: InformeDeCierre;
}

export const leerNotaFinal: Lector<NotaFinal> = leerFicha("Nota final", {
  nota: (valor) => {
    if (valor === null) return null;
    if (typeof valor === "number" && esNotaFinalValida(valor)) return valor;
    throw new ErrorDeUso("Una nota final va de 0 a 10, con dos decimales como mucho.");
  },
  asignatura_id: exigirId("Asignatura"),
});
