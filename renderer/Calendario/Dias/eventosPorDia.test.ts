import { expect, test } from "vitest";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { ahoraLocalIso } from "../../../comun/tiempo/fechas.ts";
import { repartirPorDias } from "./eventosPorDia.ts";

const diasDe = (inicio: string, fin: string | null, todo_el_dia: 0 | 1 = 0) => [
  ...repartirPorDias([{ inicio, fin, todo_el_dia } as Evento]).keys(),
];
const aqui = (hora: string) => ahoraLocalIso(new Date(hora));

test("un evento sale en los días que toca, y en ninguno más", () => {
  const casos = [
    [diasDe("2026-03-30", "2026-04-02", 1), ["2026-03-30", "2026-03-31", "2026-04-01", "2026-04-02"]],
    [diasDe(aqui("2026-03-30T22:00"), aqui("2026-03-31T01:00")), ["2026-03-30", "2026-03-31"]],
    [diasDe(aqui("2026-03-30T22:00"), aqui("2026-03-31T00:00")), ["2026-03-30"]], // hasta las doce de la noche
    [diasDe(aqui("2026-03-30T23:30"), null), ["2026-03-30"]],
    [diasDe("2026-03-30", "2026-03-28", 1), ["2026-03-30"]], // acaba antes de empezar
  ];
  for (const [dias, esperados] of casos) expect(dias).toEqual(esperados);
  expect(diasDe("2026-01-01", "2027-06-30", 1)).toHaveLength(400);
});

test("en un día van primero los de todo el día y luego por su hora de aquí, se escribieran donde se escribieran", () => {
  const eventos = [
    ["tarde", "2026-03-12T11:00:00Z", 0], // en texto va antes que el de las diez y media
    ["manana", "2026-03-12T20:30:00+10:00", 0],
    ["entero", "2026-03-12", 1],
  ].map(([titulo, inicio, todo_el_dia]) => ({ titulo, inicio, todo_el_dia, fin: null }) as Evento);
  const enOrden = [...repartirPorDias(eventos).values()].flat().map(({ titulo }) => titulo);
  expect(enOrden).toEqual(["entero", "manana", "tarde"]);
});
