import { expect, test } from "vitest";
import { contestar } from "../../../../pruebas/puenteDePrueba.ts";
import { type PlanDeEstudioDelDia, plan as canales } from "../../../../bridge/contrato/plan.ts";

const { AlmacenDelPlan, claveDelPlan, decirCuantoTengo, pedirElPlan, SIN_PLAN } = await import("./planDelDia.ts");

test("el plan es del curso y del día en que se pidió, y que falle otro no se lo lleva", async () => {
  const plan: PlanDeEstudioDelDia = { resumen: "", minutos: 20, bloques: [], costeCentimos: 1, degradado: false };
  const [uno, otro] = [claveDelPlan(1, "2026-05-11"), claveDelPlan(2, "2026-05-11")];
  let pedidos: number | undefined;
  const alContestar = Promise.withResolvers<PlanDeEstudioDelDia>();
  contestar(canales.delDia, (minutos) => {
    pedidos = minutos;
    return alContestar.promise;
  });
  decirCuantoTengo(uno, 90);
  const pedido = pedirElPlan(uno);
  decirCuantoTengo(otro, 30); // se cambia de curso mientras se monta
  expect(AlmacenDelPlan.getState()[uno]).toEqual({ ...SIN_PLAN, minutos: 90, pidiendo: true });
  alContestar.resolve(plan);
  await pedido;
  expect(pedidos).toBe(90);
  expect(AlmacenDelPlan.getState()[otro]).toEqual({ ...SIN_PLAN, minutos: 30 });

  contestar(canales.delDia, () => Promise.reject(new Error("No se ha podido montar el plan.")));
  await pedirElPlan(uno);
  const quedaElDeAntes = { minutos: 90, plan, pidiendo: false, fallo: "No se ha podido montar el plan." };
  expect(AlmacenDelPlan.getState()[uno]).toEqual(quedaElDeAntes);
});
