import { expect, test } from "vitest";
import type { CuentaAtras } from "../../../bridge/contrato/estudios.ts";
import { decirDias, describirRitmo } from "./cuentaAtras.ts";

test("los días y el ritmo se dicen sólo cuando significan algo", () => {
  expect([-2, -1, 0, 1, 9].map(decirDias)).toEqual([
    "días desde que pasó",
    "día desde que pasó",
    "es hoy",
    "día",
    "días",
  ]);
  const cuenta = { dias: 20, temas: 10, temasDados: 4, ritmo: 1.5, hacenFalta: 2 } as CuentaAtras;
  const casos: readonly (readonly [Partial<CuentaAtras>, string | undefined])[] = [
    [{}, "Llevas 1,5 temas por semana"],
    [{ hacenFalta: null }, "Quedan 6 temas por dar"],
    [{ hacenFalta: null, temasDados: 9 }, "Queda 1 tema por dar"],
    [{ ritmo: null }, "Todavía no hay bastante recorrido para calcular a qué ritmo vas"],
    [{ ritmo: null, temasDados: 10 }, undefined],
    [{ dias: -1 }, undefined],
  ];
  for (const [cambios, empieza] of casos) {
    expect(describirRitmo({ ...cuenta, ...cambios })?.split(". ")[0]).toBe(empieza);
  }
});
