import { createHash } from "node:crypto";
import { leerObjeto } from "../../comun/objetos.ts";
import { borrarAjuste, escribirAjuste, leerAjuste } from "../datos/index.ts";
import type { PeticionIa, RespuestaIa } from "./peticion.ts";

// Lo ya contestado de lo último que no ha acabado, cuando hacen falta varias llamadas para tener algo que guardar. Si se
// corta la línea o se cierra el programa, al pedirlo otra vez no se vuelve a pagar.

type DeQue = "correccion" | "prevision" | "preguntas";
const ajusteDe = (que: DeQue) => `${que}.respuestas_pagadas`;

/** Con el material, el temario o las instrucciones cambiados ya es otra petición. */
const huellaDe = (peticion: PeticionIa): string =>
  createHash("sha256").update(JSON.stringify(peticion)).digest("base64url");

export function respuestasPagadas(que: DeQue, peticiones: readonly PeticionIa[]): Map<PeticionIa, RespuestaIa> {
  const guardadas = leerObjeto(leerAjuste(ajusteDe(que))) as Readonly<Record<string, RespuestaIa>>;
  return new Map(
    peticiones.flatMap((peticion) => {
      const respuesta = guardadas[huellaDe(peticion)];
      return respuesta ? [[peticion, respuesta]] : [];
    }),
  );
}

export const guardarRespuestasPagadas = (que: DeQue, respuestas: ReadonlyMap<PeticionIa, RespuestaIa>): void =>
  escribirAjuste(
    ajusteDe(que),
    JSON.stringify(Object.fromEntries(Array.from(respuestas, ([peticion, una]) => [huellaDe(peticion), una]))),
  );

export const olvidarRespuestasPagadas = (que: DeQue): void => borrarAjuste(ajusteDe(que));
