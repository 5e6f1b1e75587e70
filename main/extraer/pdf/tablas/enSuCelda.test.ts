import { expect, test } from "vitest";
import { ponerEnSuCelda } from "./enSuCelda.ts";

test("lo que llega a la celda de al lado se corta en su raya, y una palabra que sólo asoma, no", () => {
  const celdas = [0, 1].map((columna) => ({
    x: 80 * columna,
    fin: 80 * (columna + 1),
    abajo: 0,
    arriba: 15,
    fila: 0,
    columna,
    ancho: 1,
    alto: 1,
  }));
  const partir = (str: string) =>
    ponerEnSuCelda(
      [{ str, width: 5 * str.length, transform: [10, 0, 0, 10, 2, 4] }],
      [{ x: 0, fin: 160, abajo: 0, arriba: 15, celdas }],
    ).map((trozo) => trozo.str);
  expect(partir("Matías y Elisab2165")).toEqual(["Matías y Elisab", "2165"]);
  expect(partir("Marta ver kill(2)")).toEqual(["Marta ver kill(2)"]);
});
