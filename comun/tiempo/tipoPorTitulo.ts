import { normalizarNombre } from "../texto/textos.ts";

type Tipo = "estudio" | "examen" | "entrega" | "tutoria" | "clase" | "evento";

/** En orden: «Repaso para el examen final» es estudiar, aunque nombre un examen. */
const LO_QUE_LO_DICE: readonly (readonly [RegExp, Tipo])[] = [
  [/\b(?:estudi|repas)|\bpreparar (?:el )?examen\b/, "estudio"],
  [/^(?!.*\b(?:repaso|preparar)\b).*\b(?:examen|parcial|final|prueba)\b/, "examen"],
  [/\b(?:entrega|trabajo|practica)\b/, "entrega"],
  [/\btutoria\b/, "tutoria"],
  [/\b(?:no hay|sin) clases?\b/, "evento"],
  [/\b(?:clase|teoria|seminario)\b/, "clase"],
];

/** De qué es un evento cuando sólo se sabe su título: el que viene de otro calendario, o el que se está apuntando. */
export function tipoPorTitulo(titulo: string): Tipo {
  const texto = normalizarNombre(titulo);
  return LO_QUE_LO_DICE.find(([patron]) => patron.test(texto))?.[1] ?? "evento";
}
