import { create } from "zustand";
import type { EstadoDelAudioRepaso, GuionDeAudio } from "../../bridge/contrato/audio.ts";
import { ESTADO_DE_AUDIO_VACIO, type OrdenDeAudio, type VelocidadDeVoz } from "../../comun/sonido/vozAlta.ts";
import { orvela } from "../puente.ts";
import { pedirConAviso } from "./avisos.ts";

interface AudioRepaso {
  readonly estado: EstadoDelAudioRepaso;
  /** Hay una orden de camino al núcleo. */
  readonly ocupada: boolean;
  readonly cargar: () => Promise<void>;
  readonly poner: (guion: GuionDeAudio) => Promise<void>;
  readonly mandar: (orden: OrdenDeAudio) => Promise<void>;
  readonly irAlTramo: (tramo: number) => Promise<void>;
  readonly ponerVelocidad: (velocidad: VelocidadDeVoz) => Promise<void>;
}

export const AlmacenDelAudioRepaso = create<AudioRepaso>()((set) => {
  async function ordenar(pedir: () => Promise<EstadoDelAudioRepaso>): Promise<void> {
    set({ ocupada: true });
    const estado = await pedirConAviso(pedir);
    set({ ...(estado && { estado }), ocupada: false });
  }

  return {
    estado: ESTADO_DE_AUDIO_VACIO,
    ocupada: false,
    async cargar() {
      const estado = await orvela.audio.estado().catch(() => null);
      if (estado) set({ estado });
    },
    poner: (guion) => ordenar(() => orvela.audio.poner(guion)),
    mandar: (orden) => ordenar(() => orvela.audio.mandar(orden)),
    irAlTramo: (tramo) => ordenar(() => orvela.audio.irAlTramo(tramo)),
    ponerVelocidad: (velocidad) => ordenar(() => orvela.audio.ponerVelocidad(velocidad)),
  };
});
