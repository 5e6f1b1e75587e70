import type { EstadoDelBanco } from "../../../bridge/contrato/estudios.ts";
import { contar } from "../../../comun/texto/textos.ts";

export function describirPendientes(cuantas: number): string {
  return cuantas === 1
    ? "Una pregunta tiene una respuesta en inglés sin comprobar en una práctica abierta: no se cuenta aquí hasta que la compruebes."
    : `${cuantas} preguntas tienen una respuesta en inglés sin comprobar en una práctica abierta: no se cuentan aquí hasta que las compruebes.`;
}

const tienen = (cuantas: number) => contar(cuantas, "pregunta tiene", "preguntas tienen");

export function explicarElMinimo({ minimo, sinBase }: Pick<EstadoDelBanco, "minimo" | "sinBase">): string {
  const regla = `Sólo las que has contestado al menos ${minimo} veces en exámenes o prácticas corregidos; con menos, un porcentaje no dice nada.`;
  if (sinBase === 0) return regla;
  return `${regla} ${tienen(sinBase)} respuestas pero no ${sinBase === 1 ? "llega" : "llegan"} a ${minimo}.`;
}

/** Nada si salen todas las que tienen porcentaje, o ninguna. */
export function describirLasQueNoSalen(conBase: number, salen: number): string | null {
  if (salen === 0 || conBase <= salen) return null;
  return `${tienen(conBase)} base para el porcentaje; aquí ${salen === 1 ? "sale la que tiene" : `salen las ${salen} con`} menos aciertos.`;
}
