import { expect, test } from "vitest";
import { calcularSitio } from "./colocar.ts";

test("el panel va debajo si cabe, encima si no, y nunca se sale de la ventana", () => {
  const ventana = { ancho: 1000, alto: 700 };
  const casos = [
    ["debajo y a ras por la derecha", { top: 100, bottom: 140, right: 900 }, 300, [148, 560, true]],
    ["justo cabe", { top: 100, bottom: 140, right: 900 }, 540, [148, 560, true]],
    ["no cabe por un píxel", { top: 600, bottom: 640, right: 900 }, 541, [51, 560, false]],
    ["tampoco cabe encima", { top: 300, bottom: 340, right: 900 }, 600, [12, 560, false]],
    ["ancla pegada a la izquierda", { top: 100, bottom: 140, right: 60 }, 300, [148, 12, true]],
    ["ancla fuera por la derecha", { top: 100, bottom: 140, right: 1200 }, 300, [148, 648, true]],
  ] as const;
  for (const [nombre, ancla, alto, [arriba, izquierda, debajo]] of casos) {
    expect(calcularSitio(ancla, alto, 340, ventana), nombre).toEqual({ arriba, izquierda, ancho: 340, debajo });
  }
  const estrecha = calcularSitio({ top: 0, bottom: 20, right: 290 }, 100, 340, { ancho: 300, alto: 700 });
  expect(estrecha).toMatchObject({ ancho: 276, izquierda: 12 });
});
