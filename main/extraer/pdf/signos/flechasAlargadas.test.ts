import { expect, test } from "vitest";
import { ALARGA, alargarFlechas } from "./flechasAlargadas.ts";

test("la flecha de «u_OP», en una página web, llega hasta la «u», y la de otra fórmula se queda como está", () => {
  const trozo = (str: string, x: number, y: number, width: number) => ({ str, width, transform: [13, 0, 0, 13, x, y] });
  const escritos = [trozo("u", 98, 461, 8), trozo("→", 108, 470, 13), trozo("→", 108, 400, 13)];
  expect(alargarFlechas(escritos, [trozo(ALARGA, 98, 470, 12), trozo("√", 150, 461, 8)])).toEqual([
    escritos[0],
    trozo("→", 98, 470, 23),
    escritos[2],
    trozo("√", 150, 461, 8),
  ]);
});
