import type { TipoDeEvento } from "../../bridge/contrato/eventos.ts";
import { normalizarNombre } from "../../comun/texto/textos.ts";

/** En orden: «Repaso para el examen final» es estudiar, aunque nombre un examen. */
const LO_QUE_LO_DICE: readonly (readonly [RegExp, TipoDeEvento])[] = [
  [/\b(?:estudi|repas)|\bpreparar (?:el )?examen\b/, "estudio"],
  [/^(?!.*\b(?:repaso|preparar)\b).*\b(?:examen|parcial|final|prueba)\b/, "examen"],
  [/\b(?:entrega|trabajo|practica)\b/, "entrega"],
  [/\btutoria\b/, "tutoria"],
  [/\b(?:clase|teoria|seminario)\b/, "clase"],
];

/** De qué es un evento que viene de otro calendario, donde sólo hay un título. */
export function tipoPorTitulo(titulo: string): TipoDeEvento {
  const texto = normalizarNombre(titulo);
  return LO_QUE_LO_DICE.find(([patron]) => patron.test(texto))?.[1] ?? "evento";
}
