import { expect, test } from "vitest";
import { meterLetrasDeOtra } from "./letrasDeOtra.ts";

test("la letra que LibreOffice pinta detrás de su renglón, con otra fuente, va en su hueco", () => {
  const leer = (entero: string, ...faltan: readonly string[]) => {
    const letras = Array.from(entero, (str, i) => ({ str, width: 5, transform: [10, 0, 0, 10, 50 + 5 * i, 700] }));
    const renglon = {
      str: Array.from(entero, (letra) => (faltan.includes(letra) ? " " : letra))
        .join("")
        .replace(/ +/g, " "),
      width: 5 * letras.length,
      transform: [10, 0, 0, 10, 50, 700],
    };
    const sueltas = letras.filter(({ str }) => faltan.includes(str));
    return meterLetrasDeOtra([renglon, ...sueltas], letras).map(({ str }) => str);
  };
  expect([
    leer("de CO₂, pérdida", "₂"),
    leer("la ῥήτωρ y la ἐμπειρία", "ῥ", "ἐ"),
    leer("hoy δοκεῖ y", "ῖ"),
    leer("2 € y 3", "3"), // al final del renglón, nada le falta
  ]).toEqual([["de CO₂, pérdida"], ["la ῥήτωρ y la ἐμπειρία"], ["hoy δοκεῖ y"], ["2 € y ", "3"]]);
});
