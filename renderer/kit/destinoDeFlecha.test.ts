import { expect, test } from "vitest";
import { destinoDeFlecha } from "./destinoDeFlecha.ts";

test("las flechas recorren las pestañas en círculo y la cuadrícula de relojes sin salirse", () => {
  const casos = [
    ["ArrowRight", 2, 3, undefined, 0],
    ["ArrowLeft", 0, 3, undefined, 2],
    ["ArrowRight", -1, 3, undefined, 0], // ninguna puesta todavía
    ["ArrowDown", 0, 3, undefined, null],
    ["ArrowUp", 3, 7, 3, 0],
    ["ArrowDown", 3, 7, 3, 6],
    ["ArrowDown", 5, 7, 3, 6],
    ["ArrowRight", 6, 7, 3, 0],
    ["End", 0, 7, 3, 6],
    ["a", 0, 7, 3, null],
  ] as const;
  for (const [tecla, desde, cuantas, columnas, destino] of casos) {
    expect(destinoDeFlecha(tecla, desde, cuantas, columnas), `${tecla} desde ${desde}`).toBe(destino);
  }
});
