import { expect, test } from "vitest";
import { describirHuecoHecho, rotularParaCuando, rotularVencimiento } from "./frasesDeTareas.ts";

test("una fecha se dice por lo que falta, y desde la semana que viene por su día", () => {
  const casos = [
    [null, "Sin fecha", "Sin fecha"],
    ["2026-12-28", "Hace 2 días", "Para el 28/12"],
    ["2026-12-29", "Ayer", "Para el 29/12"],
    ["2026-12-30", "Hoy", "Para hoy"],
    ["2026-12-31", "Mañana", "Para el 31/12"],
    ["2027-01-05", "En 6 días", "Para el 5/1"],
    ["2027-01-06", "6 ene", "Para el 6/1"],
  ] as const;
  for (const [vence, deUnaTarea, deUnaPropuesta] of casos) {
    expect(rotularVencimiento(vence, "2026-12-30")).toBe(deUnaTarea);
    expect(rotularParaCuando(vence, "2026-12-30")).toBe(deUnaPropuesta);
  }
});

test("al hacerle hueco a una tarea se dice dónde ha quedado, o dónde estaba ya", () => {
  const hueco = { eventoId: 1, desde: "16:00", hasta: "17:30", yaEstaba: false };
  expect([
    describirHuecoHecho({ ...hueco, dia: "2026-12-30" }, "2026-12-30"),
    describirHuecoHecho({ ...hueco, dia: "2026-12-31", yaEstaba: true }, "2026-12-30"),
    describirHuecoHecho({ ...hueco, dia: "2027-01-05" }, "2026-12-30"),
  ]).toEqual([
    "Te lo he puesto hoy a las 16:00.",
    "Ya tenías un hueco para esto mañana a las 16:00.",
    "Te lo he puesto el 5 a las 16:00.",
  ]);
});
