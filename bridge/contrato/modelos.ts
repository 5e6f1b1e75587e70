import { canal, consulta, type Lector } from "../canal.ts";
import {
  exigirEntero,
  exigirId,
  exigirTexto,
  leerCambios,
  leerCambiosConId,
  leerFicha,
  leerIdOpcional,
  leerNumeroOpcional,
  leerTextoOpcional,
  unoDe,
} from "../comprobadores.ts";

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

interface ModeloNuevo {
  readonly nombre: string;
  readonly formato: FormatoDeModelo;
  readonly cuantas?: number | null;
  readonly opciones?: number | null;
  readonly minutos?: number | null;
  readonly penaliza?: number | null;
  readonly nota_corte?: number | null;
  readonly instrucciones?: string | null;
  readonly bloques?: readonly BloqueDeModelo[];
}

const BLOQUES_COMO_MUCHO = 12;

const leerCamposDeBloque = leerCambios("Bloque", {
  pide: exigirTexto(600, "Qué pide"),
  puntos: exigirEntero(0, 100, "Puntos"),
  cuantas: exigirEntero(0, 200, "Preguntas"),
  minutos: exigirEntero(0, 600, "Minutos"),
  penaliza: (valor) => leerNumeroOpcional(0, 5, "Penalización")(valor) ?? 0,
});

/** Sin título no es un bloque, y un formato desconocido no consta. */
function leerBloque(valor: unknown): BloqueDeModelo[] {
  const { titulo, formato } = (valor ?? {}) as Readonly<Record<string, unknown>>;
  if (typeof titulo !== "string" || titulo.trim() === "") return [];
  const conocido = FORMATOS_DE_MODELO.find((uno) => uno === formato);
  return [
    {
      titulo: exigirTexto(160, "Bloque")(titulo),
      ...leerCamposDeBloque(valor),
      ...(conocido && { formato: conocido }),
    },
  ];
}

const leerBloques: Lector<BloqueDeModelo[]> = (valor) =>
  Array.isArray(valor) ? valor.flatMap(leerBloque).slice(0, BLOQUES_COMO_MUCHO) : [];

const CAMPOS_DE_MODELO = {
  nombre: exigirTexto(160, "Nombre"),
  formato: unoDe(FORMATOS_DE_MODELO, "Ese formato de examen no existe."),
  cuantas: leerNumeroOpcional(1, 500, "Preguntas"),
  opciones: leerNumeroOpcional(2, 10, "Opciones"),
  minutos: leerNumeroOpcional(1, 600, "Minutos"),
  penaliza: leerNumeroOpcional(0, 5, "Penalización"),
  nota_corte: leerNumeroOpcional(0, 10, "Nota de corte"),
  instrucciones: leerTextoOpcional(2000, "Instrucciones"),
  bloques: leerBloques,
};

export const modelos = {
  /** Los del curso abierto: primero los de todo el curso. */
  listar: consulta<() => ModeloDeExamen[]>("modelos:listar"),
  /** Sin asignatura, es de todo el curso. */
  crear: canal<(modelo: ModeloNuevo & { readonly asignatura_id?: number | null }) => number>(
    "modelos:crear",
    leerFicha("Modelo", { asignatura_id: leerIdOpcional("Asignatura"), ...CAMPOS_DE_MODELO }),
  ),
  editar: canal<(cambios: Partial<ModeloNuevo> & { readonly id: number }) => void>(
    "modelos:editar",
    leerCambiosConId("Modelo", CAMPOS_DE_MODELO),
  ),
  borrar: canal<(modelo: number) => void>("modelos:borrar", exigirId("Modelo")),
};
