import { porConstruir } from "../canal.ts";
import type { Asignatura } from "./asignaturas.ts";

type AsignaturaAtada = Pick<Asignatura, "id" | "nombre">;

export interface EstadoDeMaterias {
  readonly materias: readonly {
    readonly clave: string;
    readonly nombre: string;
    readonly fase: "general" | "especifica";
    readonly activa: boolean;
    readonly asignatura: AsignaturaAtada | null;
    /** Por qué la asignatura elegida ha dejado de valer. */
    readonly atadaFuera: string | null;
  }[];
  readonly asignaturas: readonly AsignaturaAtada[];
  readonly hayCurso: boolean;
  readonly curso: string | null;
  readonly viendoElEjemplo: boolean;
  readonly tope: number;
}

export const materias = {
  estado: porConstruir<() => EstadoDeMaterias>("materias:estado"),
  interruptor: porConstruir("materias:interruptor"),
  atar: porConstruir("materias:atar"),
  tope: porConstruir("materias:tope"),
  temario: porConstruir("materias:temario"),
  examenes: porConstruir("materias:examenes"),
  corregir: porConstruir("materias:corregir"),
  puntuar: porConstruir("materias:puntuar"),
  terminar: porConstruir("materias:terminar"),
  tarjetas: porConstruir("materias:tarjetas"),
  alRepaso: porConstruir("materias:al-repaso"),
  reverso: porConstruir("materias:reverso"),
  iaCuesta: porConstruir("materias:ia-cuesta"),
  iaCorregir: porConstruir("materias:ia-corregir"),
};
