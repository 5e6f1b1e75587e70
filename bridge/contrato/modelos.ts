import { porConstruir } from "../canal.ts";

export const FORMATOS_DE_MODELO = ["test", "desarrollo", "mixto", "practico"] as const;
export type FormatoDeModelo = (typeof FORMATOS_DE_MODELO)[number];

/** Una parte del examen; sólo lleva lo que se sabe de ella. */
export interface BloqueDeModelo {
  readonly titulo: string;
  readonly pide?: string;
  readonly puntos?: number;
  readonly cuantas?: number;
  readonly minutos?: number;
  readonly penaliza?: number;
  readonly formato?: FormatoDeModelo;
}

/** Cómo es el examen de verdad de un curso o, si dice cuál, de una de sus asignaturas. */
export interface ModeloDeExamen {
  readonly id: number;
  readonly estudio_id: number | null;
  readonly asignatura_id: number | null;
  readonly nombre: string;
  readonly formato: FormatoDeModelo;
  readonly cuantas: number | null;
  readonly opciones: number | null;
  readonly minutos: number | null;
  /** Lo que resta un fallo: hasta 1, en aciertos; más, no se sabe en qué. */
  readonly penaliza: number | null;
  readonly nota_corte: number | null;
  readonly instrucciones: string | null;
  readonly bloques: readonly BloqueDeModelo[];
  readonly fuente: string | null;
  readonly verificado_en: string | null;
  readonly creado_en: string;
  readonly actualizado_en: string | null;
}

export const modelos = {
  listar: porConstruir<() => ModeloDeExamen[]>("modelos:listar"),
  crear: porConstruir("modelos:crear"),
  editar: porConstruir("modelos:editar"),
  borrar: porConstruir("modelos:borrar"),
};
