import { expect, test } from "vitest";
import { situar } from "../pagina/leerDePrueba.ts";
import { seguidas } from "./frases.ts";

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
