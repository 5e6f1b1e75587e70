import { expect, test } from "vitest";
import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { ordenarAgenda } from "./agendaDeHoy.ts";

test("la agenda de hoy empieza por lo que ya estaba al amanecer, y lo que acabó a medianoche no sale", () => {
  const evento = (id: number, inicio: string, fin: string | null = null, todo_el_dia: 0 | 1 = 0) =>
    ({ id, inicio, fin, todo_el_dia }) as Evento;
  const apuntados = [
    evento(7, "2026-12-31T09:00:00"),
    evento(6, "2026-12-31T09:00:00"),
    evento(5, "2026-12-31T00:00:00", "2026-12-31T00:00:00"),
    evento(4, "2026-12-31", null, 1),
    evento(3, "2026-12-30", "2026-12-31", 1),
    evento(2, "2026-12-30T22:00:00", "2026-12-31T02:00:00"),
    evento(1, "2026-12-30T22:00:00", "2026-12-31T00:00:00"),
  ];
  expect(ordenarAgenda(apuntados, "2026-12-31").map(({ id }) => id)).toEqual([2, 3, 4, 5, 6, 7]);
});
