import { useEffect } from "react";
import { orvela } from "../puente.ts";
import { AlmacenDelAudioRepaso } from "./audioRepaso.ts";

/** Mantiene el almacén al día mientras alguien enseña el reproductor. */
export function usarAudioRepaso() {
  useEffect(() => {
    void AlmacenDelAudioRepaso.getState().cargar();
    return orvela.audio.alCambiar((estado) => AlmacenDelAudioRepaso.setState({ estado }));
  }, []);
  return AlmacenDelAudioRepaso();
}
