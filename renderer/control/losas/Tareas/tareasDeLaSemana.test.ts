import { expect, test } from "vitest";
import type { TareaDeLaSemana } from "../../../../bridge/contrato/plan.ts";
import { agruparPorDia, decirLasQueNoSeVen, resumirLaSemana } from "./tareasDeLaSemana.ts";

const HOY = "2026-12-31";
const tarea = (vence_en: string, estado: TareaDeLaSemana["estado"] = "pendiente") =>
  ({ id: 1, titulo: "Leer", estado, vence_en }) as TareaDeLaSemana;

test("las tareas de la semana van por días, con lo atrasado delante, y se cuentan las que quedan", () => {
  const semana = [tarea(HOY), tarea("2027-01-02T10:00"), tarea("2027-01-01"), tarea("2026-12-30"), tarea("2026-12-20")];
  expect(agruparPorDia(semana, HOY).map(({ rotulo, tareas }) => [rotulo, tareas.length])).toEqual([
    ["Atrasadas", 2],
    ["Hoy", 1],
    ["Mañana", 1],
    ["Sábado, 2 de enero", 1],
  ]);
  const casos: readonly (readonly [readonly TareaDeLaSemana[], string])[] = [
    [semana, "Quedan 5 esta semana, una para hoy, y 2 atrasadas."],
    [[tarea("2027-01-01")], "Queda una esta semana."],
    [[tarea(HOY), tarea(HOY), tarea("2026-12-30")], "Quedan 3 esta semana, 2 para hoy, y una atrasada."],
    [[tarea("2026-12-30")], "Queda una atrasada."],
    [[tarea("2026-12-30", "hecha")], "Todo lo de esta semana está hecho."],
  ];
  for (const [tareas, dicho] of casos) expect(resumirLaSemana(tareas, HOY)).toBe(dicho);
});

test("de muchas se ven doce, y de las demás se dice cuántas quedan por hacer", () => {
  const decir = (tareas: readonly TareaDeLaSemana[]) => decirLasQueNoSeVen(tareas, agruparPorDia(tareas, HOY));
  const doce = Array.from({ length: 12 }, () => tarea(HOY));
  expect(decir(doce)).toBeNull();
  expect(decir([...doce, tarea("2027-01-01")])).toBe("Queda una pendiente más en Tareas.");
  expect(decir([...doce, tarea("2027-01-01"), tarea("2027-01-01"), tarea("2027-01-01", "hecha")])).toBe(
    "Quedan 2 pendientes más en Tareas.",
  );
});
