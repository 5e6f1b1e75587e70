import type { PlanDeEstudioDelDia } from "../../../bridge/contrato/plan.ts";
import {
  ENTERO,
  fichaCon,
  leerContestacion,
  listaCon,
  listaDe,
  objetoDe,
  oNada,
  TEXTO,
  textoRecortado,
  unoDe,
} from "../../ia/index.ts";

type Plan = Pick<PlanDeEstudioDelDia, "resumen" | "minutos" | "bloques">;
type Bloque = Plan["bloques"][number];

const TIPOS_DE_BLOQUE = [
  "repaso",
  "estudio",
  "examen",
  "feynman",
  "descanso",
] as const satisfies readonly Bloque["tipo"][];
const BLOQUES_COMO_MUCHO = 8;

export const FORMA_DEL_PLAN = fichaCon({
  resumen: TEXTO,
  minutos: ENTERO,
  bloques: listaCon(
    fichaCon({ que: TEXTO, minutos: ENTERO, tipo: unoDe(TIPOS_DE_BLOQUE), porque: TEXTO, asignatura: oNada(TEXTO) }),
  ),
});

/** Del plan vale lo que cabe en los minutos que hay: en cuanto un bloque se pasa, los de detrás tampoco cuentan. */
export function leerPlanDelDia(texto: string, minutosQueHay: number): Plan {
  const respuesta = leerContestacion(texto, "planificadora", "No se ha podido montar el plan. Vuelve a intentarlo.");
  const bloques: Bloque[] = [];
  let minutos = 0;
  for (const bloque of listaDe(respuesta["bloques"]).flatMap(leerBloque)) {
    if (minutos + bloque.minutos > minutosQueHay || bloques.length === BLOQUES_COMO_MUCHO) break;
    minutos += bloque.minutos;
    bloques.push(bloque);
  }
  return { resumen: textoRecortado(respuesta["resumen"], 300), minutos, bloques };
}

/** Uno que no dice qué hacer, o cuánto dura, no es ninguno. */
function leerBloque(valor: unknown): Bloque[] {
  const bloque = objetoDe(valor);
  const que = textoRecortado(bloque["que"], 120);
  const minutos = typeof bloque["minutos"] === "number" ? Math.round(bloque["minutos"]) : 0;
  if (que === "" || minutos <= 0) return [];
  return [
    {
      que,
      minutos,
      tipo: TIPOS_DE_BLOQUE.find((tipo) => tipo === bloque["tipo"]) ?? "estudio",
      porque: textoRecortado(bloque["porque"], 200),
      asignatura: textoRecortado(bloque["asignatura"], 80) || null,
    },
  ];
}
