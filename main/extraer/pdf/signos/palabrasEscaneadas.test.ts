import { expect, test } from "vitest";
import { ensancharPalabras } from "./palabrasEscaneadas.ts";

test("en un libro escaneado, cada palabra ocupa lo que ocupa en la imagen, y las columnas siguen separadas", () => {
  const renglon = (y: number) =>
    ["unas", "palabras", "con", "su", "sitio", "columna"].map((str, i) => ({
      str,
      width: 3.5 * str.length,
      transform: [10, 0, 0, 10, [0, 23, 66, 84, 97, 200][i]!, y],
    }));
  const pagina = [100, 88, 76, 64, 52].flatMap(renglon);
  const huecos = ensancharPalabras(pagina)
    .slice(0, 6)
    .map(({ transform, width }, i, todos) => (todos[i + 1]?.transform[4] ?? Infinity) - transform[4]! - width);
  expect(huecos.slice(0, 4).every((hueco) => hueco >= 3 && hueco < 5)).toBe(true);
  expect(huecos[4]).toBeGreaterThan(50);
  const titulo = { str: "Título", width: 30, transform: [16, 0, 0, 16, 0, 200] };
  const letras = ensancharPalabras([titulo, ...pagina]).map((trozo) => "cuerpo" in trozo && trozo.cuerpo);
  expect(letras.slice(0, 2)).toEqual([16, 10]);
});
