import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { claveDeTabla, lecturasDeLoEscrito, respuestasSueltas, sinContracciones } from "../formas/escrito.ts";
import { SOLO_LA_TILDE } from "../formas/verificarForma.ts";
import { normalizar, sinAcentos, sinSignosAlrededor } from "../motor/letras.ts";

/** Sin los signos que abren y cierran frases, estén donde estén. Las comas de dentro cuentan. */
const claveDeRespuesta = (texto: string): string => sinSignosAlrededor(normalizar(texto).replace(/[.!?¡¿]/g, ""));

/** Si lo escrito es una de esas formas, con pronombre o sin él. */
export const esUnaDe = (
  lengua: LenguaDeVerbos,
  formas: readonly string[],
  persona: number | null,
  escrito: string,
): boolean =>
  respuestasSueltas(lengua, persona, claveDeRespuesta(escrito)).every((una) => {
    const maneras = lecturasDeLoEscrito(lengua, persona, una);
    return formas.some((forma) => maneras.includes(claveDeTabla(lengua, forma)));
  });

/** Si las dos frases dicen lo mismo: «he'd help» es «he would help». */
export function esLaMismaFrase(lengua: LenguaDeVerbos, una: string, otra: string): boolean {
  const maneras = sinContracciones(lengua, claveDeRespuesta(una));
  return sinContracciones(lengua, claveDeRespuesta(otra)).some((frase) => maneras.includes(frase));
}

/** Si alguna de las formas está en la frase, entera. */
export const llevaLaForma = (lengua: LenguaDeVerbos, frase: string, formas: readonly string[]): boolean =>
  sinContracciones(lengua, claveDeRespuesta(frase)).some((entera) =>
    formas.some((forma) => ` ${entera} `.includes(` ${claveDeTabla(lengua, forma)} `)),
  );

export const pistaDeTilde = (formas: readonly string[], escrito: string): string | null =>
  formas.some((forma) => sinAcentos(claveDeRespuesta(forma)) === sinAcentos(claveDeRespuesta(escrito)))
    ? SOLO_LA_TILDE
    : null;
