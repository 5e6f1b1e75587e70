import { useState } from "react";
import type { PeticionDeExamen } from "../../../bridge/contrato/examenes.ts";
import { type Eleccion, ELECCION_INICIAL } from "./eleccion.ts";

/** Lo que se va eligiendo para montar un examen. Vive en la sala: ni cerrar el diálogo ni hacer un examen lo borran. */
export function usarMontaje(crear: (peticion: PeticionDeExamen) => Promise<void>) {
  const [abierto, ponerAbierto] = useState(false);
  const [montando, ponerMontando] = useState(false);
  const [eleccion, elegir] = useState(ELECCION_INICIAL);

  const montar = async (peticion: PeticionDeExamen) => {
    ponerMontando(true);
    await crear(peticion);
    ponerMontando(false);
  };
  return {
    preparar(cambios: Partial<Eleccion> = {}) {
      elegir({ ...eleccion, ...cambios });
      ponerAbierto(true);
    },
    dialogo: {
      abierto,
      montando,
      eleccion,
      alElegir: elegir,
      alCerrar: () => ponerAbierto(false),
      alMontar: (peticion: PeticionDeExamen) => void montar(peticion),
    },
  };
}
