import { createHash } from "node:crypto";
import { leerObjeto } from "../../../comun/objetos.ts";
import { borrarAjuste, escribirAjuste, leerAjuste } from "../../datos/index.ts";
import type { PeticionIa, RespuestaIa } from "../../ia/index.ts";

// Lo ya contestado de la última previsión que no ha acabado. Si se corta la línea o se cierra el programa, al pedirla
// otra vez no se vuelve a pagar.

const AJUSTE = "prevision.respuestas_pagadas";

/** Con el material, el temario o las instrucciones cambiados ya es otra petición. */
const huellaDe = (peticion: PeticionIa): string =>
  createHash("sha256").update(JSON.stringify(peticion)).digest("base64url");

export function respuestasPagadas(peticiones: readonly PeticionIa[]): Map<PeticionIa, RespuestaIa> {
  const guardadas = leerObjeto(leerAjuste(AJUSTE)) as Readonly<Record<string, RespuestaIa>>;
  return new Map(
    peticiones.flatMap((peticion) => {
      const respuesta = guardadas[huellaDe(peticion)];
      return respuesta ? [[peticion, respuesta]] : [];
    }),
  );
}

export const guardarRespuestasPagadas = (respuestas: ReadonlyMap<PeticionIa, RespuestaIa>): void =>
  escribirAjuste(
    AJUSTE,
    JSON.stringify(Object.fromEntries(Array.from(respuestas, ([peticion, una]) => [huellaDe(peticion), una]))),
  );

export const olvidarRespuestasPagadas = (): void => borrarAjuste(AJUSTE);
