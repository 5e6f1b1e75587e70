import { canal } from "../canal.ts";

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

export interface LlamadaALaIa {
  readonly funcion: string;
  readonly modelo: string;
  readonly bien: boolean;
  readonly ms: number | null;
  readonly centimos: number;
  readonly cuando: string;
}

export interface RecuentoDelIndice {
  readonly fuentes: number;
  readonly apuntes: number;
  readonly preguntas: number;
}

export interface EstadoAvanzado {
  readonly cola: readonly TrabajoEnCola[];
  readonly fallos: readonly TrabajoFallido[];
  readonly llamadas: readonly LlamadaALaIa[];
  readonly indice: RecuentoDelIndice;
  readonly noche: {
    readonly encendido: boolean;
    readonly ultima: string | null;
    readonly fallo: string | null;
    readonly copia: { readonly ultima: string | null; readonly fallo: string | null };
  };
}

export const sistema = {
  estado: canal<() => EstadoDelSistema>("sistema:estado"),
  abrirCarpetaDatos: canal<() => void>("sistema:abrir-carpeta"),
  avanzado: canal<() => EstadoAvanzado>("sistema:avanzado"),
  rehacerElIndice: canal<() => RecuentoDelIndice>("sistema:rehacer-indice"),
};
