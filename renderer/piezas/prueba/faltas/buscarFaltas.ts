import { recordando } from "../../../../comun/recordar.ts";
import type { FaltaComun } from "./faltaComun.ts";

interface FaltaEncontrada {
  readonly forma: FaltaComun;
  readonly escrito: string;
  readonly indice: number;
}

const DE_PALABRA = String.raw`[\p{L}\p{N}·-]`;

/** Se busca con cada tecla: cada patrón se prepara una vez. */
const prepararPatron = recordando(
  (patron: string) => new RegExp(`(?<!${DE_PALABRA})(?:${patron})(?!${DE_PALABRA})`, "giu"),
);

/** Las formas de la lista que hay en un texto, por orden. Es una ayuda: lo que no está en la lista también puede ser falta. */
export function buscarFaltas(texto: string, formas: readonly FaltaComun[]): FaltaEncontrada[] {
  const recto = texto.replaceAll("’", "'");
  return formas
    .flatMap((forma) =>
      [...recto.matchAll(prepararPatron(forma.patron))].map(({ 0: escrito, index: indice }) => ({
        forma,
        escrito,
        indice,
      })),
    )
    .toSorted((una, otra) => una.indice - otra.indice);
}
