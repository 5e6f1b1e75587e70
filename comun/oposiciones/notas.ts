import type { LetraDeOpcion } from "./paquete.ts";

export type ComoFue = "bien" | "mal" | "blanco";

/** Una letra o, si no la sabe, nada; sin contestar todavía, ni eso. */
export type Elegida = LetraDeOpcion | null | undefined;

export const comoFue = (correcta: LetraDeOpcion | null, elegida: Elegida): ComoFue =>
  !elegida ? "blanco" : elegida === correcta ? "bien" : "mal";

/** Hacia arriba lo que cae justo en medio: con los binarios, 0,225 se queda un pelo corto y daría 0,22. */
export const redondearACentesimas = (numero: number): number => Math.round(numero * 100 + 1e-8) / 100;

/** De un test de práctica, que no resta por fallar. */
export function notaDeRespuestas(como: readonly ComoFue[]) {
  const contar = (cual: ComoFue) => como.filter((uno) => uno === cual).length;
  const aciertos = contar("bien");
  const nota = como.length === 0 ? 0 : redondearACentesimas((aciertos / como.length) * 10);
  return { aciertos, errores: contar("mal"), blancos: contar("blanco"), nota };
}
