import { canal, consulta } from "../canal.ts";

export interface EstadoDelSistema {
  readonly version: string;
  readonly plataforma: string;
  /** Versiones del navegador que hace de ventana, de su motor y de Node. */
  readonly navegador: string;
  readonly motor: string;
  readonly node: string;
  readonly bd: {
    readonly ruta: string;
    readonly abierta: boolean;
    readonly version_esquema: number;
    readonly tablas: number;
  };
  readonly rutaDatos: string;
  /** La copia de cada semana: el día de la última que salió bien, y por qué no ha salido la que toca. */
  readonly copia: CopiaDeLaSemana & { /** Con el trabajo de noche apagado no se hace. */ readonly apagada: boolean };
}

interface CopiaDeLaSemana {
  readonly ultima: string | null;
  readonly fallo: string | null;
}

export interface TrabajoEnCola {
  readonly id: number;
  readonly que: string;
  readonly estado: "corriendo" | "pendiente";
  readonly intentos: number;
  readonly cuando: string;
}

export interface TrabajoFallido {
  readonly id: number;
  readonly que: string;
  readonly error: string;
  readonly intentos: number;
  readonly cuando: string | null;
}

export interface LlamadaDeIa {
  /** El nombre que se lee, no el identificador. */
  readonly funcion: string;
  readonly modelo: string;
  readonly bien: boolean;
  /** Las de antes de que se midiera no lo tienen. */
  readonly ms: number | null;
  readonly centimos: number;
  readonly cuando: string;
}

interface RecuentoDelIndice {
  readonly fuentes: number;
  readonly apuntes: number;
  readonly preguntas: number;
}

export interface NocheHecha {
  readonly dia: string;
  readonly hora: string;
  /** Trabajos que puso en la cola. */
  readonly encolados: number;
  /** Por qué no puso más. */
  readonly nota: string | null;
}

/** El trabajo que se hace cuando nadie usa el ordenador. */
export interface EstadoDeLaNoche {
  readonly encendido: boolean;
  readonly ultima: NocheHecha | null;
  readonly fallo: { readonly dia: string; readonly hora: string; readonly que: string } | null;
  readonly copia: CopiaDeLaSemana;
}

/** Lo que el programa hace por su cuenta, de todos los cursos. */
export interface EstadoAvanzado {
  readonly cola: readonly TrabajoEnCola[];
  readonly fallos: readonly TrabajoFallido[];
  /** Las últimas veces que se ha llamado a la inteligencia. */
  readonly llamadas: readonly LlamadaDeIa[];
  readonly indice: RecuentoDelIndice;
  readonly noche: EstadoDeLaNoche;
}

export const sistema = {
  estado: consulta<() => EstadoDelSistema>("sistema:estado"),
  abrirCarpetaDatos: canal<() => void>("sistema:abrir-carpeta"),
  avanzado: consulta<() => EstadoAvanzado>("sistema:avanzado"),
  rehacerElIndice: canal<() => RecuentoDelIndice>("sistema:rehacer-indice"),
};
