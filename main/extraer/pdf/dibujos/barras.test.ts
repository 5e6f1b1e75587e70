import { expect, test } from "vitest";
import { ponerValoresDeBarras } from "./barras.ts";

test("cada barra de un gráfico se lee con su valor, aunque estén pintados de atrás adelante", () => {
  const leer = (...trozos: readonly (readonly [string, number, number])[]) =>
    ponerValoresDeBarras(trozos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] })))
      .map(({ str }) => str)
      .join(" | ");
  const tumbadas = leer(
    ["Uso", 35, 90],
    ["Coste", 25, 60],
    ["Moda", 30, 30],
    ["2%", 60, 31],
    ["9%", 80, 60],
    ["46%", 99, 90],
  );
  expect(tumbadas).toBe("Uso: 46% | Coste: 9% | Moda: 2%");
  const conEje = leer(
    ...([
      ["Uso", 35, 90],
      ["Coste", 25, 60],
      ["Moda", 30, 30],
      ["0%", 50, 9],
      ["25%", 75, 9],
      ["50%", 99, 9],
    ] as const),
    ...([
      ["2%", 60, 31],
      ["9%", 80, 60],
      ["46%", 99, 90],
    ] as const),
  );
  expect(conEje).toBe("Uso: 46% | Coste: 9% | Moda: 2% | 0% | 25% | 50%");
  const dePie = leer(["1", 10, 10], ["2", 40, 10], ["3", 70, 10], ["0,5", 65, 25], ["7,0", 35, 60], ["2,5", 5, 40]);
  expect(dePie).toBe("1: 2,5 | 2: 7,0 | 3: 0,5");
  const fila = leer(["Total", 10, 10], ["a", 40, 10], ["b", 50, 10], ["3", 60, 10], ["4", 70, 10], ["5", 80, 10]);
  expect(fila).toBe("Total | a | b | 3 | 4 | 5");
  const sistema = [
    ["x", 10, 90],
    ["y", 10, 60],
    ["z", 10, 30],
    ["= 1", 20, 30],
    ["= 5", 20, 60],
    ["= 3", 20, 90],
  ] as const;
  expect(leer(...sistema)).toBe(sistema.map(([texto]) => texto).join(" | "));
});
