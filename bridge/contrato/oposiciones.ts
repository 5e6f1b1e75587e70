import { porConstruir } from "../canal.ts";
import type { Asignatura } from "./asignaturas.ts";

type AsignaturaAtada = Pick<Asignatura, "id" | "nombre">;

export interface EstadoDeOposiciones {
  readonly oposiciones: readonly {
    readonly clave: string;
    readonly nombre: { readonly es: string; readonly ca: string };
    readonly activa: boolean;
    /** Lo que hay dentro del paquete; nada si no se ha podido leer. */
    readonly trae: object | null;
    readonly aviso: string | null;
    readonly detalles: readonly string[];
    readonly asignatura: AsignaturaAtada | null;
    /** Por qué la asignatura elegida ha dejado de valer. */
    readonly atadaFuera: string | null;
    readonly idioma: "es" | "ca";
  }[];
  readonly asignaturas: readonly AsignaturaAtada[];
  readonly hayCurso: boolean;
  readonly curso: string | null;
  readonly viendoElEjemplo: boolean;
  readonly tope: number;
}

export const oposiciones = {
  estado: porConstruir<() => EstadoDeOposiciones>("oposiciones:estado"),
  elegir: porConstruir("oposiciones:elegir"),
  instalar: porConstruir("oposiciones:instalar"),
  quitar: porConstruir("oposiciones:quitar"),
  interruptor: porConstruir("oposiciones:interruptor"),
  atar: porConstruir("oposiciones:atar"),
  tope: porConstruir("oposiciones:tope"),
  idioma: porConstruir("oposiciones:idioma"),
  indice: porConstruir("oposiciones:indice"),
  tema: porConstruir("oposiciones:tema"),
  test: porConstruir("oposiciones:test"),
  tarjeta: porConstruir("oposiciones:tarjeta"),
  intento: porConstruir("oposiciones:intento"),
  terminar: porConstruir("oposiciones:terminar"),
  examenes: porConstruir("oposiciones:examenes"),
  examen: porConstruir("oposiciones:examen"),
  formatos: porConstruir("oposiciones:formatos"),
  simulacro: porConstruir("oposiciones:simulacro"),
  supuestos: porConstruir("oposiciones:supuestos"),
  supuesto: porConstruir("oposiciones:supuesto"),
  entregar: porConstruir("oposiciones:entregar"),
  enCurso: porConstruir("oposiciones:en-curso"),
  borrador: porConstruir("oposiciones:borrador"),
};
