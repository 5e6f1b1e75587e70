import { canal, porConstruir } from "../canal.ts";

export interface TareaDeLaSemana {
  readonly id: number;
  readonly titulo: string;
  readonly estado: "pendiente" | "en_curso" | "hecha" | "descartada";
  readonly vence_en: string | null;
  readonly asignatura_nombre: string | null;
  readonly asignatura_color: string | null;
}

/** Lo estudiado con el reloj en los últimos treinta días, en minutos. */
export interface Constancia {
  readonly hoy: number;
  /** De los días en que se estudió algo. */
  readonly mediaPorDia: number;
  readonly diasConAlgo: number;
  /** Del más antiguo a hoy, también los que están a cero. */
  readonly dias: readonly { readonly dia: string; readonly minutos: number }[];
}

export const plan = {
  constancia: canal<() => Constancia>("plan:constancia"),
  ahora: porConstruir("plan:ahora"),
  mensajeDelDia: porConstruir("plan:mensaje-del-dia"),
  estado: porConstruir("plan:estado"),
  estimar: porConstruir("plan:estimar"),
  delDia: porConstruir("plan:del-dia"),
  /** Las que vencen en siete días, las vencidas, y las hechas hoy. */
  tareasDeLaSemana: canal<() => TareaDeLaSemana[]>("plan:tareas-de-la-semana"),
  evolucion: porConstruir("plan:evolucion"),
  ultimaClase: porConstruir("plan:ultima-clase"),
  semana: porConstruir("plan:semana"),
  aceptarBloque: porConstruir("plan:aceptar-bloque"),
};
