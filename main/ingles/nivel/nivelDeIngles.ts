import { leerNivelMcer, moverNivel, type NivelMcer } from "../../../comun/idioma.ts";
import { leerAjuste } from "../../datos/index.ts";

/** El que ha salido de medirlo; nada hasta entonces. */
export const nivelMedido = (): NivelMcer | null => leerNivelMcer(leerAjuste("ingles_nivel_actual"));

/** Sin medir se supone B1, o menos si es menos lo que quiere alcanzar. */
export function nivelDeIngles(): NivelMcer {
  const objetivo = leerNivelMcer(leerAjuste("ingles_objetivo"));
  return nivelMedido() ?? (objetivo === "A1" || objetivo === "A2" ? objetivo : "B1");
}

/** Lo más difícil que se le escribe en inglés: un nivel por encima del suyo. */
export const techoDeIngles = (nivel = nivelDeIngles()): NivelMcer => moverNivel(nivel, 1);

export const subidaAutomaticaEncendida = (): boolean => leerAjuste("ingles_subida_automatica")?.trim() !== "0";
