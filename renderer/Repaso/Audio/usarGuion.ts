import { useEffect, useRef, useState } from "react";
import type { GuionDeAudio } from "../../../bridge/contrato/audio.ts";
import { crearIdDePeticion, escucharTrozos, limpiarError, pedirConAviso } from "../../almacenes/index.ts";
import { orvela } from "../../puente.ts";

export type ElGuion = ReturnType<typeof usarGuion>;

/** El guion de un tema, que se ve según se escribe. Si uno nuevo no sale, se queda el que había. */
export function usarGuion() {
  const [guion, ponerGuion] = useState<GuionDeAudio | null>(null);
  const [peticion, ponerPeticion] = useState<string | null>(null);
  const [llegando, ponerLlegando] = useState("");
  const [fallo, ponerFallo] = useState<string | null>(null);
  const [parado, ponerParado] = useState(false);
  const dejarDeEscuchar = useRef<() => void>(undefined);
  useEffect(() => () => dejarDeEscuchar.current?.(), []);

  const escribir = async (tema: number) => {
    if (peticion !== null) return;
    const id = crearIdDePeticion();
    ponerPeticion(id);
    ponerFallo(null);
    ponerParado(false);
    dejarDeEscuchar.current = escucharTrozos(id, ponerLlegando);
    try {
      const { texto, tema: titulo } = await orvela.audio.guion(tema, id);
      ponerGuion({ texto, tema: titulo });
    } catch (error) {
      ponerFallo(limpiarError(error));
    }
    dejarDeEscuchar.current();
    ponerPeticion(null);
    ponerLlegando("");
  };

  return {
    guion,
    llegando,
    fallo,
    parado,
    escribiendo: peticion !== null,
    escribir,
    parar: async () => {
      ponerParado(true);
      if (peticion !== null) await pedirConAviso(() => orvela.ia.cancelar(peticion));
    },
  };
}
