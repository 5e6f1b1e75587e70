import type { AppDeMusica, OrdenDeMusica, Pista } from "../../../comun/sonido/musica.ts";

export interface PistaOida extends Pista {
  readonly sonando: boolean;
  readonly duracion: number | null;
  readonly posicion: number | null;
}

/** El sistema no deja a ORVELA manejar ese reproductor; sólo el estudiante puede cambiarlo. */
export class SinPermiso extends Error {
  readonly app: AppDeMusica;

  constructor(app: AppDeMusica) {
    super("Sin permiso para controlar la música");
    this.name = "SinPermiso";
    this.app = app;
  }
}

/** Los reproductores del ordenador, vistos desde el núcleo. */
export interface AdaptadorDeMusica {
  readonly disponible: boolean;
  leer(): Promise<PistaOida | null>;
  orden(app: AppDeMusica, orden: OrdenDeMusica): Promise<void>;
  listas(): Promise<string[]>;
  ponerLista(nombre: string): Promise<void>;
  caratulaDeMusica(): Promise<Uint8Array | null>;
  direccionDeCaratulaDeSpotify(): Promise<string | null>;
  /** Devuelve cómo dejar de oír. */
  alCambiar(oyente: () => void): () => void;
  abrirPermisos(): Promise<void>;
  /** El estudiante dice que ya ha dado permiso: se vuelve a intentar con todos. */
  olvidarLosNo(): void;
  apagar(): void;
}

/** Donde no se puede manejar la música, todo se queda en silencio. */
export const musicaNula: AdaptadorDeMusica = {
  disponible: false,
  leer: async () => null,
  orden: async () => {},
  listas: async () => [],
  ponerLista: async () => {},
  caratulaDeMusica: async () => null,
  direccionDeCaratulaDeSpotify: async () => null,
  alCambiar: () => () => {},
  abrirPermisos: async () => {},
  olvidarLosNo: () => {},
  apagar: () => {},
};
