import { expect, test } from "vitest";
import { nombrarColor } from "./nombrarColor.ts";

test("cada color de asignatura se llama como lo que se ve, en los temas claros y en los oscuros", () => {
  const casos = [
    ["#ba5774", "#f796ae", "Magenta"],
    ["#0a886a", "#5ad0ac", "Verde azulado"],
    ["#a16d0a", "#e4ac59", "Ámbar"],
    ["#5974c6", "#99b5fe", "Azul"],
    ["#5e8221", "#a1c670", "Verde"],
    ["#9563b3", "#d1a1ef", "Violeta"],
    ["#bb5d3b", "#f99c7c", "Tierra"],
    ["#0a82a4", "#51c7f1", "Azul claro"],
  ] as const;
  for (const [claro, oscuro, nombre] of casos) {
    expect([nombrarColor(claro), nombrarColor(oscuro)], nombre).toEqual([nombre, nombre]);
  }
});
