import { NIVELES_MCER, type NivelMcer } from "../../comun/idioma.ts";
import { leerAjuste } from "../datos/index.ts";

const leerNivel = (clave: string): NivelMcer | null => {
  const guardado = leerAjuste(clave)?.trim().toUpperCase();
  return NIVELES_MCER.find((nivel) => nivel === guardado) ?? null;
};

/** El que ha salido de medirlo; nada hasta entonces. */
export const nivelMedido = (): NivelMcer | null => leerNivel("ingles_nivel_actual");

/** Sin medir se supone B1, o menos si es menos lo que quiere alcanzar. */
export function nivelDeIngles(): NivelMcer {
  const objetivo = leerNivel("ingles_objetivo");
  return nivelMedido() ?? (objetivo === "A1" || objetivo === "A2" ? objetivo : "B1");
}

/** Lo más difícil que se le escribe en inglés: un nivel por encima del suyo. */
export const techoDeIngles = (nivel = nivelDeIngles()): NivelMcer =>
  NIVELES_MCER[NIVELES_MCER.indexOf(nivel) + 1] ?? "C2";
