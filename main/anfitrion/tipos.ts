import type { EventEmitter } from "node:events";
import type { Aviso } from "../../bridge/canal.ts";

export interface Medidas {
  readonly ancho: number;
  readonly alto: number;
}

export interface Rectangulo extends Medidas {
  readonly x: number;
  readonly y: number;
}

export interface OpcionesDePdf {
  /** Márgenes en pulgadas. */
  readonly margenes: {
    readonly arriba: number;
    readonly abajo: number;
    readonly izquierda: number;
    readonly derecha: number;
  };
  /** HTML del pie, con las clases «pageNumber» y «totalPages» del navegador. */
  readonly pie: string;
}

export interface PreguntaNativa {
  readonly titulo: string;
  readonly mensaje: string;
  readonly detalle?: string;
  readonly botones: readonly string[];
  /** Botón que toma Intro, Escape o cerrar la pregunta. */
  readonly porDefecto: number;
}

/** Una página de la interfaz, visible u oculta. Sucesos: «carga», «caida» y «cerrada». */
export interface Pagina extends EventEmitter {
  readonly viva: boolean;
  avisar<T>(aviso: Aviso<T>, carga: T): void;
  /** Cambia los testigos de ficheros por sus rutas; cada uno vale una vez y los desconocidos no dan nada. */
  gastarTestigos(testigos: readonly unknown[]): string[];
  elegirFicheros(opciones: { readonly extensiones: readonly string[]; readonly varios?: boolean }): Promise<string[]>;
  elegirCarpeta(): Promise<string | null>;
  /** El fichero elegido ya está reemplazado al volver: el contenido se prepara antes. */
  guardarComo(nombre: string, contenido: Uint8Array): Promise<string | null>;
  preguntar(pregunta: PreguntaNativa): Promise<number>;
  /** Ejecuta un guion en la página y devuelve su resultado; los datos van aparte del texto del guion. */
  ejecutar<T>(guion: string, ...datos: unknown[]): Promise<T>;
  hacerPdf(opciones: OpcionesDePdf): Promise<Uint8Array>;
  capturar(rectangulo: Rectangulo): Promise<Uint8Array>;
  recargar(): Promise<void>;
  minimizar(): Promise<void>;
  alternarMaximizada(): Promise<void>;
  traerAlFrente(): Promise<void>;
  cerrar(): Promise<void>;
}
