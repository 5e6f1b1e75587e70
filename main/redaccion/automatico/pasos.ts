import type { FuncionIa } from "../../../comun/inteligencia/funciones.ts";
import { MINIMO_PARA_PREGUNTAS } from "../preguntas/escribirPreguntas.ts";

/** Lo que se hace solo con cada clase que entra. */
export type PasoDeApunte = "apuntes" | "esquema" | "preguntas";

interface Paso {
  readonly tipo: "apuntes_solos" | "esquema_solo" | "preguntas_solas";
  readonly sobre: "fuente_id" | "apunte_id";
  readonly funciones: readonly FuncionIa[];
  readonly nombre: string;
  /** Caracteres sin los que no merece la pena. */
  readonly minimo: number;
}

export const PASOS: Readonly<Record<PasoDeApunte, Paso>> = {
  apuntes: {
    tipo: "apuntes_solos",
    sobre: "fuente_id",
    funciones: ["transcripcion_a_apuntes"],
    nombre: "Apuntes",
    minimo: 1,
  },
  esquema: {
    tipo: "esquema_solo",
    sobre: "apunte_id",
    funciones: ["generar_esquema"],
    nombre: "Esquema",
    minimo: 1500,
  },
  preguntas: {
    tipo: "preguntas_solas",
    sobre: "apunte_id",
    funciones: ["generar_preguntas", "revisar_preguntas"],
    nombre: "Preguntas",
    minimo: MINIMO_PARA_PREGUNTAS,
  },
};

/** De los trabajos de la cola que se hacen solos van detrás de los que ha pedido alguien. */
export const PRIORIDAD_AUTOMATICA = 8;
export const PREGUNTAS_SOLAS = 10;
