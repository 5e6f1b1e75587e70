import { expect, test } from "vitest";
import { situar } from "../pagina/leerDePrueba.ts";
import { seguidas } from "./frases.ts";

test("la letra grande de un apartado no hace grande lo que dice", () => {
  const [letra, texto] = situar([
    ["f", 50, 700, 14],
    ["Halla el valor", 70, 700],
  ]);
  expect(seguidas(letra!, texto!).tam).toBe(10);
});

test("un título que acaba en un nombre con otra letra va en negrita, y la frase que sigue a «1.1. El anillo.», no", () => {
  const juntas = (titulo: string, resto: string) => {
    const [linea, otra] = situar([
      [titulo, 50, 700, 10, "negrita"],
      [resto, 300, 700],
    ]);
    return seguidas(linea!, otra!).enNegrita;
  };
  expect([juntas("2.7 Simple delay", "mem"), juntas("1.1. El anillo.", "Para cada n")]).toEqual([true, false]);
});
