import { expect, test } from "vitest";
import { decirLoQueHaSalido } from "./loQueHaSalido.ts";

test("lo que ha salido de una clase se dice con sus cuentas, sin nada, con una cosa y con muchas", () => {
  const casos = [
    [[0, 0, 0, 0], "Todavía sin apuntes."],
    [
      [1, 1, 1, 0],
      "Tiene un apunte. Una pregunta del banco sale de ella. Una tarjeta en tu repaso; ninguna vence hoy.",
    ],
    [
      [2, 4, 3, 1],
      "Tiene 2 apuntes. 4 preguntas del banco salen de ella. 3 tarjetas en tu repaso; una vence hoy, mezclada con las demás.",
    ],
    [[1, 0, 3, 2], "Tiene un apunte. 3 tarjetas en tu repaso; 2 vencen hoy, mezcladas con las demás."],
  ] as const;
  for (const [[apuntes, preguntas, tarjetas, tarjetasHoy], dicho] of casos) {
    expect(decirLoQueHaSalido({ apuntes, preguntas, tarjetas, tarjetasHoy })).toBe(dicho);
  }
});
