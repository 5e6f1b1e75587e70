import { expect, test } from "vitest";
import type { Contestada } from "./partidaEnMarcha.ts";
import { agruparApartados, estadoPorApartado, fraseDelResumen } from "./resumenDelExamen.ts";

const apartados = ["1.1", "1.2", "2", "3.1"].map((numero) => ({ numero, titulo: numero, capitulo: numero[0]! }));
const contestada = (apartado: string, resultado: Contestada["resultado"]): Contestada => ({
  apartado,
  resultado,
  alRepaso: "no",
  corrige: resultado === "a_medias" ? "tu" : "motor",
});

test("el resumen dice qué apartados estudiar, y en qué orden", () => {
  const casos: [contestadas: Contestada[], frase: string][] = [
    [[], "No llegaste a contestar ninguna: esta pasada no dice nada de ningún apartado."],
    [
      [contestada("2", "mal"), contestada("1.1", "bien")],
      "Para repasar primero: el apartado 2. Lo que no llegó a salir no cuenta ni a favor ni en contra.",
    ],
    [
      [contestada("1.1", "a_medias"), contestada("3.1", "mal"), contestada("2", "mal"), contestada("1.2", "bien")],
      "Para repasar primero: los apartados 2 y 3.1. Después, lo que salió a medias: el apartado 1.1.",
    ],
    [apartados.map(({ numero }) => contestada(numero, "bien")), "En esta pasada acertaste lo que salió."],
  ];
  for (const [contestadas, frase] of casos) {
    expect(fraseDelResumen(estadoPorApartado(apartados, contestadas))).toBe(frase);
  }
  const { paraRepasar, sinPreguntar } = agruparApartados(estadoPorApartado(apartados, casos[2]![0]));
  expect(paraRepasar.map(({ numero, juzgadoPorTi }) => [numero, juzgadoPorTi])).toEqual([
    ["2", false],
    ["3.1", false],
    ["1.1", true],
  ]);
  expect(sinPreguntar).toEqual([]);
});
