import { expect, test } from "vitest";
import { letrasDeCodigo } from "./codigo.ts";

test("una letra de ancho fijo que no dice serlo se conoce porque las letras estrechas ocupan lo que las demás", () => {
  const escritos = ["lilium il tilt", "WWW mmm", "data(lm)", "summary = MWM"];
  const trozos = (fontName: string, ancho: (texto: string) => number) =>
    escritos.map((str) => ({ str, fontName, width: 10 * ancho(str), transform: [10, 0, 0, 10, 50, 700] }));
  const estrechas = (texto: string) => texto.replace(/[^il t]/g, "").length;
  const todos = [
    ...trozos("fija", (texto) => 0.525 * texto.length),
    ...trozos("normal", (texto) => 0.6 * texto.length - 0.3 * estrechas(texto)),
  ];
  const esDeCodigo = letrasDeCodigo(
    todos,
    { fija: { fontFamily: "serif" }, normal: { fontFamily: "serif" } },
    new Set(),
  );
  expect([esDeCodigo("fija"), esDeCodigo("normal")]).toEqual([true, false]);
});
