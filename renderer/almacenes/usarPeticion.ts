import { useState } from "react";
import { pedirConAviso } from "./avisos.ts";

/** Una petición que se espera: mientras tanto lo dice su botón, y no se hace otra vez. */
export function usarPeticion() {
  const [pidiendo, ponerPidiendo] = useState(false);
  const pedir: typeof pedirConAviso = async (...peticion) => {
    if (pidiendo) return undefined;
    ponerPidiendo(true);
    const respuesta = await pedirConAviso(...peticion);
    ponerPidiendo(false);
    return respuesta;
  };
  return [pidiendo, pedir] as const;
}
