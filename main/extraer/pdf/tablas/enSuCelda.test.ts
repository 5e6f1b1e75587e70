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
  const escribir = (str: string, x = 2, letra = 5) => ({
    str,
    width: letra * str.length,
    transform: [10, 0, 0, 10, x, 4],
  });
  const partir = (...trozos: readonly (string | ReturnType<typeof escribir>)[]) =>
    ponerEnSuCelda(
      trozos.map((uno) => (typeof uno === "string" ? escribir(uno) : uno)),
      [{ x: 0, fin: 160, abajo: 0, arriba: 15, celdas }],
    ).map((trozo) => trozo.str);
  expect(partir("Matías y Elisab2165")).toEqual(["Matías y Elisab", "2165"]);
  expect(partir("Marta ver kill(2)")).toEqual(["Marta ver kill(2)"]);
  expect(partir("ver interdiff(1)muestra")).toEqual(["ver interdiff(1)", "muestra"]);
  expect(partir(escribir("U2F", 74, 6))).toEqual(["U2F"]);
  const pisado = ["mgt_io_core_ab (QSFP1)", escribir("4001_02c8", 82)] as const;
  expect(partir(...pisado), "encima de lo de al lado").toEqual(["mgt_io_core_ab (QSFP1)", "4001_02c8"]);
  const marca = { str: "ESTO NO", width: 126, transform: [24, 0, 0, 24, 2, 0] };
  expect(partir(marca, escribir("4001_02c8", 82)), "una marca de agua").toEqual(["ESTO", "NO", "4001_02c8"]);
});
