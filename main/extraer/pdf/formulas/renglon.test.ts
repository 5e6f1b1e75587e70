import { expect, test } from "vitest";
import { escribirRenglon } from "./renglon.ts";

test("lo de abajo de un número combinatorio, que va centrado, puede empezar antes que lo de arriba, y no se eleva", () => {
  const pieza = (texto: string, x: number, y: number, tam: number) => ({
    texto,
    x,
    fin: x + tam / 2,
    y,
    tam,
    fija: false,
  });
  const piezas = [
    pieza("(", 84.4, 394.8, 12),
    pieza("k", 91.1, 389.3, 10.2),
    pieza("5", 91.4, 400.5, 10.2),
    pieza(")", 96.7, 394.8, 12),
  ];
  const alto = { arriba: 405, abajo: 388 };
  expect(
    escribirRenglon(
      piezas.map((una) => (una.tam === 12 ? { ...una, alto } : una)),
      393.8,
      12,
    ),
  ).toBe("(5; k)");
});
