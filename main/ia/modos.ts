import type { NivelYEsfuerzo } from "../../bridge/contrato/ia.ts";
import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";
import { ESFUERZOS_IA, type ModoIa } from "../../comun/inteligencia/niveles.ts";
import { FICHAS_DE_FUNCIONES } from "./funciones.ts";

/** Lo que deja un modo para una función; «Sólo local» no toca la tabla. Se cuenta siempre desde lo de fábrica. */
export function rutaSegunModo(modo: ModoIa, funcion: FuncionIa): NivelYEsfuerzo | null {
  const { nivel, esfuerzo } = FICHAS_DE_FUNCIONES[funcion];
  switch (modo) {
    case "ahorro":
      return { nivel: nivel === "potente" ? "medio" : "rapido", esfuerzo: "low" };
    case "equilibrado":
      return { nivel, esfuerzo };
    case "calidad":
      return nivel === "rapido" ? { nivel, esfuerzo } : { nivel: "potente", esfuerzo: unEscalonMas(esfuerzo) };
    case "solo_local":
      return null;
  }
}

const unEscalonMas = (esfuerzo: NivelYEsfuerzo["esfuerzo"]) =>
  ESFUERZOS_IA[ESFUERZOS_IA.indexOf(esfuerzo) + 1] ?? esfuerzo;

export const esLaMismaRuta = (una: NivelYEsfuerzo, otra: NivelYEsfuerzo): boolean =>
  una.nivel === otra.nivel && una.esfuerzo === otra.esfuerzo;
