import { aviso, canal, consulta } from "../canal.ts";
import { exigirEntero, exigirTexto, exigirUnoDe, leerFicha } from "../comprobadores.ts";
import type { ResultadoDeApuntes, ResultadoDeEsquema } from "./apuntes.ts";
import type { Prevision } from "./prevision.ts";
import type { LecturaEnIngles } from "./ingles.ts";
import type { PasadasAlIngles } from "./preguntas.ts";
import type { ResultadoDePreguntas } from "./lotesDePreguntas.ts";

/** Lo que la inteligencia escribe durante minutos, con lo que sale de cada cosa. */
export interface Escritos {
  readonly apuntes: ResultadoDeApuntes;
  readonly esquema: ResultadoDeEsquema;
  readonly lectura: LecturaEnIngles;
  readonly preguntas: ResultadoDePreguntas;
  readonly preguntas_en_ingles: PasadasAlIngles;
  readonly prevision: Prevision;
}
export type QueSeEscribe = keyof Escritos;

export interface ClaveDeEscrito {
  readonly que: QueSeEscribe;
  /** El material, el apunte o la asignatura de la que sale. El número de uno borrado pasa a otro: la fecha los distingue. */
  readonly id: number;
  readonly creado_en: string;
}

export interface EscritoEnMarcha extends ClaveDeEscrito {
  readonly titulo: string;
  /** Por qué parte va, contando desde 1. */
  readonly parte: number;
  readonly partes: number;
}

/** Unos que se estaban escribiendo por partes cuando se cerró el programa. */
export interface ApuntesInterrumpidos {
  readonly apunte: number;
  readonly titulo: string;
}

const leerClaveDeEscrito = leerFicha("Escrito", {
  que: exigirUnoDe<QueSeEscribe>(
    ["apuntes", "esquema", "lectura", "preguntas", "preguntas_en_ingles", "prevision"],
    "Qué se escribe",
  ),
  id: exigirEntero(1, Number.MAX_SAFE_INTEGER, "Origen"),
  creado_en: exigirTexto(40, "Fecha del origen"),
});

/** Lo pedido sigue aunque la ventana que lo pidió se recargue o se bloquee: con esto lo encuentra otra vez. */
export const redaccion = {
  /** Lo que se está escribiendo, y lo que terminó sin que ninguna ventana haya dicho que lo sabe. */
  pendientes: consulta<() => EscritoEnMarcha[]>("redaccion:pendientes"),
  /** Contesta o falla como lo que se pidió, cuando termine. */
  esperar: consulta<(escrito: ClaveDeEscrito) => Escritos[QueSeEscribe]>("redaccion:esperar", leerClaveDeEscrito),
  /** Deja de escribirlo. Lo que ya estaba hecho se queda, y termina con eso o diciendo que se ha parado. */
  parar: canal<(escrito: ClaveDeEscrito) => void>("redaccion:parar", leerClaveDeEscrito),
  /** Los que se quedaron a medias la última vez, si no se ha dicho ya. */
  interrumpidos: canal<() => ApuntesInterrumpidos | null>("redaccion:interrumpidos"),
  /** La ventana ya sabe cómo ha terminado. */
  enterada: canal<(escrito: ClaveDeEscrito) => void>("redaccion:enterada", leerClaveDeEscrito),
  alAvanzar: aviso<EscritoEnMarcha>("redaccion:avance"),
};
