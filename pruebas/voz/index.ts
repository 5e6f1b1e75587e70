import { resolve } from "node:path";

export { COMO_EL_PEQUENO, escribirModeloDeVoz, FRASE_DEL_MODELO } from "./modeloDeVoz.ts";
export { programaDeVoz } from "./programaDeVoz.ts";

/** La misma frase, de dos segundos, grabada con los codificadores de verdad de cada formato. */
export const grabacion = (formato: "wav" | "mp3" | "flac" | "ogg" | "opus" | "m4a" | "aac"): string =>
  resolve(import.meta.dirname, "grabaciones", `frase.${formato}`);
