import {
  ESTADO_DE_AUDIO_VACIO,
  type EstadoDelAudioRepaso,
  moverTramo,
  type OrdenDeAudio,
  partirGuion,
  VELOCIDAD_POR_DEFECTO,
  type VelocidadDeVoz,
} from "../../comun/sonido/vozAlta.ts";
import { ErrorDeUso } from "../../comun/errores.ts";

interface PiezasDelLector {
  /** Dice si ha podido acabar o lo han callado. */
  readonly decir: (texto: string, velocidad: VelocidadDeVoz) => Promise<boolean>;
  readonly callar: () => void;
  readonly avisar: (estado: EstadoDelAudioRepaso) => void;
  readonly suena: (suena: boolean) => void;
}

/** Lee un guion tramo a tramo. Al seguir, al cambiar de velocidad y al saltar, se empieza por el principio del tramo. */
export class LectorEnVoz {
  readonly #piezas: PiezasDelLector;
  #tema = "";
  #tramos: ReturnType<typeof partirGuion> = [];
  #indice = 0;
  #sonando = false;
  #terminado = false;
  #fallo: string | null = null;
  #velocidad: VelocidadDeVoz = VELOCIDAD_POR_DEFECTO;
  /** Sube cada vez que se calla: una lectura de antes sabe así que ya no le toca. */
  #vuelta = 0;

  constructor(piezas: PiezasDelLector) {
    this.#piezas = piezas;
  }

  estado(): EstadoDelAudioRepaso {
    if (this.#tramos.length === 0) return { ...ESTADO_DE_AUDIO_VACIO, velocidad: this.#velocidad };
    return {
      puesto: true,
      tema: this.#tema,
      tramos: this.#tramos.map(({ titulo }, i) => titulo || `Parte ${i + 1}`),
      tramo: this.#indice,
      sonando: this.#sonando,
      velocidad: this.#velocidad,
      terminado: this.#terminado,
      fallo: this.#fallo,
    };
  }

  /** Sustituye al que hubiera y empieza a leerlo. */
  poner(texto: string, tema: string): EstadoDelAudioRepaso {
    this.#quitar();
    this.#tramos = partirGuion(texto);
    this.#tema = tema;
    return this.#empezarEn(0);
  }

  mandar(orden: OrdenDeAudio): EstadoDelAudioRepaso {
    if (this.#tramos.length === 0 || (orden === "seguir" && this.#sonando)) return this.estado();
    if (orden === "parar") {
      this.#quitar();
      return this.#avisar();
    }
    if (orden === "pausa") {
      this.#callar();
      return this.#avisar();
    }
    const destino = moverTramo(this.#indice, orden, this.#tramos.length);
    const nadaMas = orden !== "seguir" && destino === this.#indice && this.#terminado;
    return nadaMas ? this.#avisar() : this.#empezarEn(destino);
  }

  irAlTramo(tramo: number): EstadoDelAudioRepaso {
    return this.#tramos.length === 0 ? this.estado() : this.#empezarEn(Math.min(tramo, this.#tramos.length - 1));
  }

  ponerVelocidad(velocidad: VelocidadDeVoz): EstadoDelAudioRepaso {
    this.#velocidad = velocidad;
    return this.#sonando ? this.#empezarEn(this.#indice) : this.#avisar();
  }

  /** Deja sitio a otro sonido; lo puesto se queda donde iba. */
  callarse(): void {
    if (!this.#sonando) return;
    this.#callar();
    this.#avisar();
  }

  #avisar(): EstadoDelAudioRepaso {
    const estado = this.estado();
    this.#piezas.avisar(estado);
    return estado;
  }

  #quitar(): void {
    this.#callar();
    this.#tramos = [];
    this.#tema = "";
    this.#indice = 0;
    this.#terminado = false;
  }

  #callar(): void {
    this.#vuelta += 1;
    this.#fallo = null;
    if (!this.#sonando) return;
    this.#sonando = false;
    this.#piezas.callar();
    this.#piezas.suena(false);
  }

  #empezarEn(indice: number): EstadoDelAudioRepaso {
    this.#callar();
    this.#indice = indice;
    this.#terminado = false;
    this.#sonando = true;
    void this.#leer(this.#vuelta);
    return this.#avisar();
  }

  async #leer(vuelta: number): Promise<void> {
    while (vuelta === this.#vuelta) {
      this.#piezas.suena(true);
      const dicho = await this.#decirTramo();
      if (vuelta !== this.#vuelta) return;
      if (dicho && this.#indice < this.#tramos.length - 1) this.#indice += 1;
      else this.#pararse(dicho);
      this.#avisar();
    }
  }

  async #decirTramo(): Promise<boolean> {
    try {
      return await this.#piezas.decir(this.#tramos[this.#indice]!.texto, this.#velocidad);
    } catch (fallo) {
      console.error("[audio-repaso] la voz ha fallado:", fallo);
      this.#fallo = fallo instanceof ErrorDeUso ? fallo.message : "La voz del ordenador ha fallado.";
      return false;
    }
  }

  /** Ha llegado al final, o le han quitado la voz. */
  #pararse(terminado: boolean): void {
    this.#vuelta += 1;
    this.#sonando = false;
    this.#terminado = terminado;
    this.#piezas.suena(false);
  }
}
