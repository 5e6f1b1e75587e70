import { expect, test } from "vitest";
import { meterLetrasDeOtra } from "./letrasDeOtra.ts";

test("las letras que LibreOffice pinta detrás de su renglón, con otra fuente, van en su hueco", () => {
  /** Como lo da el lector: un hueco mayor que el de dos palabras parte el renglón, y entre una letra y otra pone un espacio. */
  const leer = (entero: string, faltan: string) => {
    const letras = Array.from(entero, (str, i) => ({
      str,
      width: 5,
      transform: [10, 0, 0, 10, 50 + 5 * i, 700],
      fontName: faltan.includes(str) ? "otra" : "suya",
    }));
    const trozoDe = (desde: number, hasta: number, fontName: string, str: string) => {
      return { str, width: 5 * (hasta - desde), transform: [10, 0, 0, 10, 50 + 5 * desde, 700], fontName };
    };
    const sinEllas = Array.from(entero, (letra) => (faltan.includes(letra) ? " " : letra)).join("");
    const renglon = Array.from(sinEllas.matchAll(/\S+(?:  ?\S+)*/g), ({ index, 0: str }) =>
      trozoDe(index, index + str.length, "suya", str.replace("  ", " ")),
    );
    const sueltas = Array.from(entero.matchAll(new RegExp(`[${faltan}]+`, "g")), ({ index, 0: str }) => [
      trozoDe(index, index + str.length, "otra", str),
      trozoDe(index + str.length, index + str.length + 1, "otra", " "),
    ]);
    const pintadas = letras.toSorted((una, otra) => Number(una.fontName === "otra") - Number(otra.fontName === "otra"));
    return meterLetrasDeOtra([...renglon, ...sueltas.flat().slice(0, -1)], pintadas).map(({ str }) => str);
  };
  expect([
    leer("de CO₂, pérdida", "₂"),
    leer("la ῥήτωρ y la ἐμπειρία", "ῥἐ"),
    leer("hoy δοκεῖ y", "ῖ"),
    leer("L·mol⁻¹·cm⁻¹, y de P(x₀, y₀) a d₁", "⁻₀₁"),
    leer("con t ∈ ℝ, y x", "∈ℝ"), // dejan un hueco mayor que un espacio
    leer("🔧 Sección del cable", "🔧"), // la primera del renglón
    leer("2 € y 3", "3"), // al final del renglón, nada le falta
  ]).toEqual([
    ["de CO₂, pérdida"],
    ["la ῥήτωρ y la ἐμπειρία"],
    ["hoy δοκεῖ y"],
    ["L·mol⁻¹·cm⁻¹, y de P(x₀, y₀) a d", "₁"],
    ["con t", "∈", "ℝ", ", y x"],
    ["🔧", "Sección del cable"],
    ["2 € y", "3"],
  ]);
});

test("los exponentes de un número que acaba el renglón, «10⁻¹⁹», van en su orden aunque el último no tenga hueco", () => {
  const letra = (str: string, sitio: number, fontName: string) => ({
    str,
    width: 5,
    transform: [10, 0, 0, 10, 50 + 5 * sitio, 700],
    fontName,
  });
  const letras = ["1", "0", "¹"].map((str, i) => letra(str, [0, 1, 3][i]!, "suya"));
  const pintadas = [...letras, letra("⁻", 2, "otra"), letra("⁹", 4, "otra")];
  const trozos = [
    { ...letra("10 ¹", 0, "suya"), width: 20 },
    { ...letra("⁻ ⁹", 2, "otra"), width: 15 },
  ];
  expect(meterLetrasDeOtra(trozos, pintadas).map(({ str }) => str)).toEqual(["10⁻¹", "⁹"]);
});
