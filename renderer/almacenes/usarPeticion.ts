import { useState } from "react";
import { limpiarError, pedirConAviso } from "./avisos.ts";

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

/** Lo mismo, con el fallo para decirlo en su sitio en vez de en un aviso. */
export function usarPeticionConFallo() {
  const [pidiendo, ponerPidiendo] = useState(false);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const pedir = async <T>(accion: () => Promise<T>): Promise<T | undefined> => {
    if (pidiendo) return undefined;
    ponerPidiendo(true);
    ponerFallo(null);
    const respuesta = await accion().catch((error: unknown) => {
      ponerFallo(limpiarError(error));
      return undefined;
    });
    ponerPidiendo(false);
    return respuesta;
  };
  return [pidiendo, pedir, fallo] as const;
}
