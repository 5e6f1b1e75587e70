/*
 * Checks which pieces quitarTransparentes drops, using pieces and letters built from the same
 * positions so that their keys match.
 */
import { expect, test } from "vitest";
import { quitarTransparentes } from "./transparentes.ts";

test("la letra transparente en la que se apoya la carga de un ion no se lee, y el texto de un escaneo, sí", () => {
  const leer = (...escritos: readonly (readonly [string, x: number, noSeVe?: boolean, tam?: number])[]) => {
    const trozos = escritos.map(([str, x, , tam = 10]) => ({ str, width: 5, transform: [tam, 0, 0, tam, x, 0] }));
    const letras = trozos.map((trozo, i) => {
      const noSeVe = escritos[i]![2] === true;
      return { ...trozo, noSeVe, enColor: "", fontName: "", escritas: i, hueco: 0 };
    });
    return quitarTransparentes(trozos, letras)
      .map(({ str }) => str)
      .join("");
  };
  expect(leer(["Na", 50], ["X", 60, true], ["+", 60.2])).toBe("Na+");
  // Two of three letters are invisible, more than half, so the page counts as a scan and stays
  // whole.
  expect(leer(["N", 50, true], ["a", 60, true], ["+", 70])).toBe("Na+");
  // A visible «Na» at the same place and size cancels the removal, so both copies remain.
  expect(leer(["Na", 50, true], ["Na", 50], ["+", 70])).toContain("Na+");
  // La prima de «R′» empieza justo donde ella.
  expect(leer(["R", 50], ["X", 60, true], ["′", 60, false, 7], ["OH", 70])).toBe("R′OH");
});
