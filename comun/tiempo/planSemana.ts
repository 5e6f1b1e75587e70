import { leerObjeto } from "../objetos.ts";

export const rangoDeMinutosAlDia = { minimo: 15, maximo: 960 } as const;
export const rangoDeBloque = { minimo: 15, maximo: 180 } as const;

/** Cómo quiere el estudiante que se le reparta la semana. */
export interface PlanSemana {
  /** La semana se propone sin pedirla. */
  readonly sola: boolean;
  readonly minutosAlDia: number;
  readonly bloque: number;
}

export const planSemanaPorDefecto: PlanSemana = { sola: false, minutosAlDia: 120, bloque: 45 };

/** Lee el ajuste «plan_semana»; lo que no valga se queda como viene de fábrica. */
export function leerPlanSemana(texto: string | null | undefined): PlanSemana {
  const guardado = leerObjeto(texto);
  return {
    sola: guardado["sola"] === true,
    minutosAlDia: enteroEn(rangoDeMinutosAlDia, guardado["minutosAlDia"]) ?? planSemanaPorDefecto.minutosAlDia,
    bloque: enteroEn(rangoDeBloque, guardado["bloque"]) ?? planSemanaPorDefecto.bloque,
  };
}

function enteroEn({ minimo, maximo }: { minimo: number; maximo: number }, valor: unknown): number | null {
  return typeof valor === "number" && valor >= minimo && valor <= maximo ? Math.round(valor) : null;
}
