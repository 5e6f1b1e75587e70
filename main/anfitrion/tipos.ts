import type { EventEmitter } from "node:events";
import type { Aviso } from "../../bridge/canal.ts";
import type { Pregunta } from "./preguntar.ts";

export interface Medidas {
  readonly ancho: number;
  readonly alto: number;
}

export interface Rectangulo extends Medidas {
  readonly x: number;
  readonly y: number;
}

export interface OpcionesDePdf {
  /** Márgenes en pulgadas; la hoja es siempre un A4 con sus fondos. */
  readonly margenes: {
    readonly arriba: number;
    readonly abajo: number;
    readonly izquierda: number;
    readonly derecha: number;
  };
  /** HTML del pie, con las clases «pageNumber» y «totalPages» del navegador. */
  readonly pie: string;
}

export type ContenidoEnFichero =
  | { readonly fichero: string }
  | { readonly escribir: (ruta: string) => Promise<unknown> };

export interface SucesosDePagina {
  /** Empieza un documento nuevo, también en cada recarga: lo que recordaba la página ya no está. */
  carga: [];
  /** Se ve por primera vez algo de la interfaz. */
  pintada: [];
  /** Su proceso ha muerto. La ventana principal vuelve sola; una página oculta se queda así. */
  caida: [];
  cerrada: [];
  /** Ha escrito un error en su consola. */
  queja: [texto: string];
  /** Alguien vuelve a tocar el ordenador, o lleva un minuto sin hacerlo. Sólo lo sabe la ventana principal. */
  uso: [{ readonly enUso: boolean; readonly pantallaBloqueada: boolean }];
}

/** Una página de la interfaz, visible u oculta. */
export interface Pagina extends EventEmitter<SucesosDePagina> {
  readonly viva: boolean;
  /** Carga una página de la interfaz, como «/index.html?papel=mapa&id=12», y espera a que corran sus guiones. */
  cargar(ruta: string): Promise<void>;
  avisar<T>(aviso: Aviso<T>, carga: T): void;
  /** Deja que la interfaz guarde lo que está a medio escribir. Nunca falla ni tarda más de un segundo. */
  guardarLoPendiente(): Promise<void>;
  /** Cambia los testigos de ficheros por sus rutas; cada uno vale una vez y los desconocidos no dan nada. */
  gastarTestigos(testigos: readonly unknown[]): string[];
  /** Pregunta al estudiante sin pasar por la interfaz. Que la ventana se cierre es decir que no. */
  preguntar(pregunta: Pregunta): Promise<boolean>;
  /** Abre el diálogo del sistema sobre la ventana. Cancelar, o que la ventana se cierre, es no elegir nada. */
  elegirFicheros(opciones: { readonly extensiones: readonly string[]; readonly varios?: boolean }): Promise<string[]>;
  /**
   * Pregunta dónde guardar y guarda. El contenido se da ya hecho, en memoria o en un fichero provisional que cambia de
   * sitio: así un fallo al prepararlo no puede estropear el fichero que el estudiante iba a reemplazar. Lo que puede ser
   * enorme se escribe después de preguntar, en el disco que se elija: en el de los datos quizá no quepa otra vez.
   */
  guardarComo(nombre: string, contenido: Uint8Array | ContenidoEnFichero): Promise<string | null>;
  /** Llama en la página a la función escrita en `guion`, por ejemplo "(id) => pintar(id)", y espera su resultado. */
  ejecutar<T>(guion: string, ...datos: unknown[]): Promise<T>;
  /**
   * Le da unos bytes a una función de la página y trae los del Blob que devuelve, o el texto con el que se ha negado. La
   * función recibe la dirección donde recogerlos. Por aquí cuestan menos de la mitad que dentro de `ejecutar`.
   */
  transformar(guion: string, bytes: Uint8Array, ...datos: unknown[]): Promise<Uint8Array | string>;
  hacerPdf(opciones: OpcionesDePdf): Promise<Uint8Array>;
  /** Un PNG de una zona de la página, en píxeles de la propia página. */
  capturar(rectangulo: Rectangulo): Promise<Uint8Array>;
  recargar(): Promise<void>;
  minimizar(): Promise<void>;
  alternarMaximizada(): Promise<void>;
  traerAlFrente(): Promise<void>;
  cerrar(): Promise<void>;
}
