import type { ComprobacionDeCuota, GrupoDeRefuerzo, NivelBloom } from "../../comun/examen/cuotaBloom.ts";

/** Una pregunta que no llegó a guardarse, con el porqué. */
export interface PreguntaTirada {
  readonly enunciado: string;
  readonly motivo: string;
}

/** Una tanda de preguntas escritas de un apunte. */
export interface LoteDePreguntas {
  readonly id: number;
  readonly apunte_id: number | null;
  readonly asignatura_id: number | null;
  readonly pedidas: number;
  readonly escritas: number;
  readonly aceptadas: number;
  readonly corregidas: number;
  readonly descartadas: number;
  readonly sin_revisar: number;
  readonly tiradas: readonly PreguntaTirada[];
  /** De 0 a 1. */
  readonly parte_recordar: number | null;
  readonly cuota: ComprobacionDeCuota | null;
  readonly nota_del_lote: string | null;
  readonly error_del_lote: string | null;
  readonly modelo_a4: string | null;
  readonly modelo_a5: string | null;
  readonly creado_en: string;
  readonly asignatura_nombre: string | null;
}

/** De un apunte largo, una de sus partes, desde 0; o un poco de cada apartado. */
export type ParteParaPreguntar = number | "todas";

export interface PeticionDePreguntas {
  readonly apunteId: number;
  readonly cuantas: number;
  /** Sólo las de estos niveles, porque faltaron en un lote anterior. */
  readonly refuerzo?: readonly GrupoDeRefuerzo[] | null;
  /** Sin ella, la que menos preguntas tiene. */
  readonly parte?: ParteParaPreguntar | null;
}

/** Lo que ha salido de pedir preguntas de un apunte. */
export interface ResultadoDePreguntas {
  readonly loteId: number;
  readonly pedidas: number;
  readonly escritas: number;
  readonly aceptadas: number;
  readonly corregidas: number;
  /** Están en cuarentena, con su motivo. */
  readonly descartadas: number;
  readonly tiradas: readonly PreguntaTirada[];
  readonly parteRecordar: number;
  /** El lote no cumple su cuota por niveles. */
  readonly cuotaPasada: boolean;
  readonly cuota: ComprobacionDeCuota;
  readonly notaDelLote: string;
  /** Las ha escrito o revisado el modelo barato, por el tope del mes. */
  readonly degradado: boolean;
}

export interface EstimacionDePreguntas {
  /** Los que se mandan. */
  readonly caracteres: number;
  readonly centimos: number;
  /** Las de un apunte que no cabe en una petición, con las preguntas que ya hay de cada una; una sola si cabe. */
  readonly partes: readonly { readonly titulo: string; readonly preguntas: number }[];
  /** De cuál saldrían. */
  readonly parte: ParteParaPreguntar;
}

/** De qué temas conviene escribir más, según lo que se falla en los exámenes. */
export interface PlanDeRefuerzo {
  /** El que más pesa, primero. */
  readonly temas: readonly {
    readonly tema_id: number;
    readonly titulo: string;
    readonly respuestas: number;
    readonly dominio: number | null;
    readonly peso: number;
    /** Cuántas de las pedidas le tocan. */
    readonly salen: number;
    readonly dificultad: number;
    readonly nivel: NivelBloom;
    readonly dominado: boolean;
  }[];
  readonly respuestas: number;
  readonly conBase: number;
  readonly cuantas: number;
}

/** Lo que se le va a decir a quien escribe las preguntas, además del apunte. */
export interface LoQueSeLePide {
  readonly perfil: PlanDeRefuerzo | null;
  /** Las que ya hay de ese apunte, para que no las repita. */
  readonly yaEnElBanco: number;
  /** Las que de ésas son del estudiante. */
  readonly tuyos: number;
}
