import type { EstadoDeMusica, MusicaQueSuena } from "../../../bridge/contrato/musica.ts";
import { ErrorDeUso } from "../../../comun/errores.ts";
import { claveDePista, nombreDeApp, type OrdenDeMusica } from "../../../comun/sonido/musica.ts";
import { type AdaptadorDeMusica, type PistaOida, SinPermiso } from "./adaptador.ts";
import { ErrorDelAyudante } from "./ayudante.ts";

const NO_ESTA_LA_LISTA = -1728;
/** Un cambio de canción llega en varios avisos seguidos; a la ventana le basta uno. */
const JUNTAR_AVISOS = 200;

interface PiezasDelControl {
  readonly sistema: AdaptadorDeMusica;
  readonly estaEncendido: (ajuste: "musica_conectada" | "musica_caratula_red") => boolean;
  readonly bajarCaratula: (direccion: string) => Promise<Uint8Array | null>;
  readonly rehacerCaratula: (bytes: Uint8Array) => Promise<Uint8Array | null>;
  readonly avisar: () => void;
}

export class ControlDeMusica {
  readonly #piezas: PiezasDelControl;
  #ultima: MusicaQueSuena | null = null;
  #pausadaPorLaClase = false;
  #claseSonando = false;
  #caratula: { readonly clave: string; readonly bytes: Uint8Array | null } | null = null;
  #leyendo: Promise<EstadoDeMusica> | null = null;
  #dejarDeOir: (() => void) | null = null;
  #juntando: NodeJS.Timeout | undefined;

  constructor(piezas: PiezasDelControl) {
    this.#piezas = piezas;
  }

  get #conectada(): boolean {
    return this.#piezas.sistema.disponible && this.#piezas.estaEncendido("musica_conectada");
  }

  arrancar(): void {
    this.#dejarDeOir ??= this.#piezas.sistema.alCambiar(() => {
      this.#juntando ??= setTimeout(() => {
        this.#juntando = undefined;
        this.#piezas.avisar();
      }, JUNTAR_AVISOS);
    });
  }

  apagar(): void {
    this.#dejarDeOir?.();
    this.#dejarDeOir = null;
    clearTimeout(this.#juntando);
    this.#juntando = undefined;
    this.#piezas.sistema.apagar();
  }

  /** Quienes preguntan a la vez comparten la misma lectura. */
  estado(): Promise<EstadoDeMusica> {
    return (this.#leyendo ??= this.#leerAhora().finally(() => (this.#leyendo = null)));
  }

  async #leerAhora(): Promise<EstadoDeMusica> {
    if (!this.#conectada) {
      this.#ultima = null;
      return { estado: this.#piezas.sistema.disponible ? "apagada" : "no_disponible" };
    }
    try {
      return this.#apuntar(await this.#piezas.sistema.leer());
    } catch (fallo) {
      this.#ultima = null;
      if (fallo instanceof SinPermiso) return { estado: "sin_permiso", app: fallo.app };
      console.error("[musica] no se ha podido leer qué suena:", fallo);
      return { estado: "callada" };
    }
  }

  #apuntar(oida: PistaOida | null): EstadoDeMusica {
    const esOtra = !oida || !this.#ultima || claveDePista(oida) !== claveDePista(this.#ultima);
    if (esOtra || oida.sonando) this.#pausadaPorLaClase = false;
    if (!oida) {
      this.#ultima = null;
      return { estado: "callada" };
    }
    this.#ultima = {
      estado: "suena",
      ...oida,
      medidaEn: Date.now(),
      pausadaPorLaClase: this.#pausadaPorLaClase,
      conCaratula: this.#sePuedeEnsenarCaratula(oida),
    };
    return this.#ultima;
  }

  async orden(orden: OrdenDeMusica): Promise<EstadoDeMusica> {
    const { sistema } = this.#piezas;
    if (!sistema.disponible) throw new ErrorDeUso("En este ordenador ORVELA no puede manejar la música.");
    if (!this.#conectada) throw new ErrorDeUso("Primero conecta ORVELA con Música o Spotify.");
    const actual = this.#ultima ?? (await this.estado());
    if (actual.estado !== "suena") throw new ErrorDeUso("Ahora mismo no suena nada en Música ni en Spotify.");
    try {
      await sistema.orden(actual.app, orden);
    } catch (fallo) {
      if (!(fallo instanceof SinPermiso)) throw fallo;
      throw new ErrorDeUso(
        `El Mac no deja a ORVELA manejar ${nombreDeApp(fallo.app)}. Se cambia en Ajustes del Sistema → Privacidad y seguridad → Automatización.`,
      );
    }
    if (orden !== "pausar") this.#pausadaPorLaClase = false;
    return this.#leerAhora();
  }

  async listas(): Promise<string[]> {
    if (!this.#conectada) return [];
    try {
      return await this.#piezas.sistema.listas();
    } catch (fallo) {
      callarSinPermiso("[musica] no se han podido leer las listas:", fallo);
      return [];
    }
  }

  async ponerLista(nombre: string): Promise<EstadoDeMusica> {
    if (!this.#conectada) throw new ErrorDeUso("Primero conecta ORVELA con Música.");
    try {
      await this.#piezas.sistema.ponerLista(nombre);
    } catch (fallo) {
      if (fallo instanceof SinPermiso) throw new ErrorDeUso("El Mac no deja a ORVELA manejar Música.");
      if (fallo instanceof ErrorDelAyudante && fallo.numero === NO_ESTA_LA_LISTA) {
        throw new ErrorDeUso("Esa lista ya no está en Música.");
      }
      throw fallo;
    }
    this.#pausadaPorLaClase = false;
    return this.#leerAhora();
  }

  /** La de Spotify sale de la red, y sólo si el estudiante quiere. */
  #sePuedeEnsenarCaratula({ app }: Pick<PistaOida, "app">): boolean {
    return app === "musica" || this.#piezas.estaEncendido("musica_caratula_red");
  }

  async caratula(): Promise<Uint8Array | null> {
    const pista = this.#ultima;
    if (!pista || !this.#conectada || !this.#sePuedeEnsenarCaratula(pista)) return null;
    const clave = claveDePista(pista);
    if (this.#caratula?.clave !== clave) {
      const bytes = await this.#traerCaratula(pista).catch((fallo: unknown) => {
        callarSinPermiso("[musica] carátula:", fallo);
        return null;
      });
      this.#caratula = { clave, bytes };
    }
    return this.#caratula.bytes;
  }

  async #traerCaratula({ app }: MusicaQueSuena): Promise<Uint8Array | null> {
    const { sistema, bajarCaratula, rehacerCaratula } = this.#piezas;
    const direccion = app === "spotify" && (await sistema.direccionDeCaratulaDeSpotify());
    const bytes = app === "musica" ? await sistema.caratulaDeMusica() : direccion && (await bajarCaratula(direccion));
    return bytes ? rehacerCaratula(bytes) : null;
  }

  /**
   * Al empezar una clase, la música se pausa una sola vez. Quien reproduce repite «suena» cada poco, y al terminar la
   * clase no vuelve sola: decide el estudiante.
   */
  async claseSuena(suena: boolean): Promise<boolean> {
    const yaSonaba = this.#claseSonando;
    this.#claseSonando = suena;
    if (!suena || yaSonaba || !this.#conectada) return false;
    const actual = await this.estado();
    if (actual.estado !== "suena" || !actual.sonando) return false;
    try {
      await this.#piezas.sistema.orden(actual.app, "pausar");
    } catch (fallo) {
      callarSinPermiso("[musica] no se ha podido pausar:", fallo);
      return false;
    }
    this.#pausadaPorLaClase = true;
    this.#ultima = { ...actual, sonando: false, pausadaPorLaClase: true };
    this.#piezas.avisar();
    return true;
  }

  reintentar(): Promise<EstadoDeMusica> {
    this.#piezas.sistema.olvidarLosNo();
    return this.#leerAhora();
  }
}

/** Que falte permiso ya se enseña en el estado; lo demás queda en el registro. */
function callarSinPermiso(que: string, fallo: unknown): void {
  if (!(fallo instanceof SinPermiso)) console.error(que, fallo);
}
