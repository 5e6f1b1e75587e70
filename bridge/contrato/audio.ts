import { ErrorDeUso } from "../../comun/errores.ts";
import {
  type EstadoDelAudioRepaso,
  esOrdenDeAudio,
  esVelocidadValida,
  type OrdenDeAudio,
  type VelocidadDeVoz,
} from "../../comun/sonido/vozAlta.ts";
import { aviso, porConstruir, type Lector } from "../canal.ts";
import { exigirEntero, exigirTexto, leerFicha } from "../comprobadores.ts";

export type { EstadoDelAudioRepaso };

export interface GuionDeAudio {
  readonly texto: string;
  readonly tema: string;
}

const leerGuion: Lector<GuionDeAudio> = leerFicha("Guion", {
  texto: exigirTexto(40_000, "Guion"),
  tema: exigirTexto(300, "Tema"),
});

const leerOrden: Lector<OrdenDeAudio> = (valor) => {
  if (!esOrdenDeAudio(valor)) throw new ErrorDeUso("Esa orden no existe.");
  return valor;
};

const leerVelocidadElegida: Lector<VelocidadDeVoz> = (valor) => {
  if (!esVelocidadValida(valor)) throw new ErrorDeUso("Esa velocidad no es una de las que hay (0.8, 1, 1.25, 1.5).");
  return valor;
};

export const audio = {
  guion: porConstruir("audio:guion"),
  estado: porConstruir<() => EstadoDelAudioRepaso>("audio:estado"),
  poner: porConstruir<(guion: GuionDeAudio) => EstadoDelAudioRepaso>("audio:poner", leerGuion),
  mandar: porConstruir<(orden: OrdenDeAudio) => EstadoDelAudioRepaso>("audio:mandar", leerOrden),
  irAlTramo: porConstruir<(tramo: number) => EstadoDelAudioRepaso>("audio:tramo", exigirEntero(0, 10_000, "Tramo")),
  ponerVelocidad: porConstruir<(velocidad: VelocidadDeVoz) => EstadoDelAudioRepaso>(
    "audio:velocidad",
    leerVelocidadElegida,
  ),
  guardar: porConstruir("audio:guardar"),
  alCambiar: aviso<EstadoDelAudioRepaso>("audio:cambia"),
};
