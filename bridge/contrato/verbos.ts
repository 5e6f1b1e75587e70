import { porConstruir } from "../canal.ts";
import type { Asignatura } from "./asignaturas.ts";

type AsignaturaAtada = Pick<Asignatura, "id" | "nombre">;

export interface EstadoDeVerbos {
  readonly activo: boolean;
  readonly lenguas: readonly {
    readonly lengua: "es" | "ca" | "en";
    readonly nombre: string;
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

export const verbos = {
  estado: porConstruir<() => EstadoDeVerbos>("verbos:estado"),
  interruptor: porConstruir("verbos:interruptor"),
  atar: porConstruir("verbos:atar"),
  tope: porConstruir("verbos:tope"),
  conjugar: porConstruir("verbos:conjugar"),
  buscar: porConstruir("verbos:buscar"),
  teoria: porConstruir("verbos:teoria"),
  teoriaDeLaLengua: porConstruir("verbos:teoria-de-la-lengua"),
  practicar: porConstruir("verbos:practicar"),
  corregir: porConstruir("verbos:corregir"),
  terminar: porConstruir("verbos:terminar"),
  alRepaso: porConstruir("verbos:al-repaso"),
  deLaTarjeta: porConstruir("verbos:de-la-tarjeta"),
  apuntes: porConstruir("verbos:apuntes"),
  iaCuesta: porConstruir("verbos:ia-cuesta"),
  iaExplicar: porConstruir("verbos:ia-explicar"),
  iaCorregirTexto: porConstruir("verbos:ia-corregir-texto"),
  iaHuecos: porConstruir("verbos:ia-huecos"),
};
