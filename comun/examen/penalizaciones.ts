import { escribirSinCeros } from "../texto/numeros.ts";

/** Lo que puede restar cada fallo cuando se elige a mano, en aciertos. */
export const PENALIZACIONES = [
  { valor: 1 / 4, titulo: "Un cuarto" },
  { valor: 1 / 3, titulo: "Un tercio" },
  { valor: 1 / 2, titulo: "La mitad" },
  { valor: 1, titulo: "Un acierto entero" },
] as const;

const CON_NOMBRE: readonly (readonly [valor: number, nombre: string])[] = [
  [1, "lo mismo que vale un acierto"],
  [1 / 2, "la mitad del valor de un acierto"],
  [1 / 3, "un tercio del valor de un acierto"],
  [1 / 4, "un cuarto del valor de un acierto"],
  [1 / 5, "un quinto del valor de un acierto"],
];

/** Lo que resta un fallo, dicho como parte de un acierto. */
export function describirPenalizacion(valor: number): string {
  const conocida = CON_NOMBRE.find(([cuanto]) => Math.abs(cuanto - valor) < 0.005);
  return conocida?.[1] ?? `${escribirSinCeros(valor)} del valor de un acierto`;
}
