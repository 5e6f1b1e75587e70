import { expect, test } from "vitest";
import type { HuecosDeUnDia } from "../../../../bridge/contrato/eventos.ts";
import { avisarSiNoCabe, decirLosHuecos } from "./huecosDeHoy.ts";

const UNO = { desde: "10:00", hasta: "11:35", minutos: 95 };
const HOY: HuecosDeUnDia = {
  dia: "2026-05-11",
  ventana: { desde: "09:00", hasta: "22:00" },
  huecos: [UNO],
  minutos: 95,
  ocupado: [],
  todoElDia: [],
  minimo: 15,
  cerrado: false,
};

test("lo que queda libre hoy se dice con sus horas, y si no hay sitio, por qué", () => {
  const casos: readonly (readonly [Partial<HuecosDeUnDia>, string])[] = [
    [{}, "De 09:00 a 22:00 te quedan 10:00–11:35 — 1 h 35 min en total."],
    [
      { huecos: [UNO, { desde: "20:00", hasta: "20:25", minutos: 25 }], minutos: 120 },
      "De 09:00 a 22:00 te quedan 10:00–11:35 · 20:00–20:25 — 2 h en total.",
    ],
    [
      { huecos: [{ desde: "09:00", hasta: "22:00", minutos: 780 }], minutos: 780 },
      "De 09:00 a 22:00 lo tienes todo libre: 13 h.",
    ],
    [{ huecos: [], minutos: 0 }, "De 09:00 a 22:00 no te queda ningún hueco de 15 minutos o más. Lo tienes ocupado."],
    [
      { huecos: [], minutos: 0, cerrado: true, todoElDia: ["Feria"] },
      "Hoy ya no quedan huecos: el día que mira ORVELA acaba a las 22:00. Hoy tienes además Feria, que dura todo el día: " +
        "no sé cuánto te ocupa.",
    ],
    [
      { todoElDia: ["Feria", "Examen"] },
      "De 09:00 a 22:00 te quedan 10:00–11:35 — 1 h 35 min en total. Hoy tienes además Feria y Examen, que duran todo el " +
        "día: no sé cuánto te ocupan.",
    ],
  ];
  for (const [cambios, dicho] of casos) expect(decirLosHuecos({ ...HOY, ...cambios })).toBe(dicho);
});

test("quien dice tener más rato del que hay libre lo sabe antes de pedir el plan", () => {
  expect(avisarSiNoCabe(95, HOY)).toBeNull();
  expect(avisarSiNoCabe(180, { ...HOY, cerrado: true })).toBeNull();
  expect(avisarSiNoCabe(180, HOY)).toContain("Has dicho 3 h y entre ahora y las 22:00 te quedan 1 h 35 min.");
  expect(avisarSiNoCabe(30, { ...HOY, minutos: 0 })).toContain("te quedan cero huecos.");
});
