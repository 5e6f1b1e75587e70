import { expect, test } from "vitest";
import { juntarDecimales } from "./decimalesSueltos.ts";

test("los decimales que LaTeX aparta de su coma vuelven a ella, y una lista de números se queda como está", () => {
  expect(juntarDecimales("pagas R$21.589, 42, al 0, 6% al mes, o $300, 00.")).toBe(
    "pagas R$21.589,42, al 0,6% al mes, o $300,00.",
  );
  const listas = "billetes de $10, 20 y 50 o $5, 10, 20; el 0, 5% y 10%; el 10, 0, 5%; el punto (0, 6)";
  expect(juntarDecimales(listas)).toBe(listas);
  const programa = "```\nprint substr($1, 10)\n```";
  expect(juntarDecimales(`Son $1, 10:\n\n${programa}\n\nSon $1, 10.`)).toBe(`Son $1,10:\n\n${programa}\n\nSon $1,10.`);
});
