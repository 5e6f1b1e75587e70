import { useEffect } from "react";
import { quitarElFallo, usarPeticion } from "../../almacenes/index.ts";

const ASUNTO = "empezar un juego";

/** Pide empezar un juego. Si no se puede, lo dice, y al irse a otro se deja de decir. */
export function usarComienzo() {
  const [empezando, pedir] = usarPeticion();
  useEffect(() => () => quitarElFallo(ASUNTO), []);
  return [empezando, <T>(empezar: () => Promise<T>) => pedir(empezar, undefined, ASUNTO)] as const;
}
