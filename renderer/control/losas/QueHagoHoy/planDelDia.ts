import { create } from "zustand";
import type { PlanDeEstudioDelDia } from "../../../../bridge/contrato/plan.ts";
import { limpiarError } from "../../../almacenes/index.ts";
import { orvela } from "../../../puente.ts";

export const MINUTOS_POSIBLES = [30, 60, 90, 120, 180] as const;

interface PlanDeHoy {
  /** El rato que se dice tener. */
  readonly minutos: number;
  readonly plan: PlanDeEstudioDelDia | null;
  readonly pidiendo: boolean;
  readonly fallo: string | null;
}

export const SIN_PLAN: PlanDeHoy = { minutos: 60, plan: null, pidiendo: false, fallo: null };

/** El plan se paga: quien se va a hacer el primer bloque lo encuentra al volver. Cada uno es de un curso y de un día. */
export const AlmacenDelPlan = create<Readonly<Record<string, PlanDeHoy>>>()(() => ({}));

export const claveDelPlan = (curso: number | null, dia: string) => `${curso}|${dia}`;

const poner = (clave: string, cambios: Partial<PlanDeHoy>) =>
  AlmacenDelPlan.setState((planes) => ({ [clave]: { ...(planes[clave] ?? SIN_PLAN), ...cambios } }));

export const decirCuantoTengo = (clave: string, minutos: number): void => poner(clave, { minutos });

export async function pedirElPlan(clave: string): Promise<void> {
  const { minutos } = AlmacenDelPlan.getState()[clave] ?? SIN_PLAN;
  poner(clave, { pidiendo: true, fallo: null });
  await orvela.plan.delDia(minutos).then(
    (plan) => poner(clave, { plan, pidiendo: false }),
    (fallo: unknown) => poner(clave, { fallo: limpiarError(fallo), pidiendo: false }),
  );
}
