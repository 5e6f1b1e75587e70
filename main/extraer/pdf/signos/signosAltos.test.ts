import { expect, test } from "vitest";
import { escribir, plumaDe } from "./plumaDePrueba.ts";
import { adelantarLosQueAbren, encogerEstirados, separarAltos } from "./signosAltos.ts";

test("la barra que una página web estira y recorta ocupa lo que se ve de ella, y no media hoja", () => {
  const barra = { str: "∣", width: 3, transform: [12, 0, 0, 6000, 164, 120] };
  const letra = { str: "x", width: 6, transform: [12, 0, 0, 12, 170, 555] };
  const alto = { arriba: 570, abajo: 542 };
  expect(encogerEstirados([barra, letra], [alto])).toEqual([
    { ...barra, alto, transform: [12, 0, 0, 12, 164, 553] },
    letra,
  ]);
});

test("en «P(X = k) = (», el paréntesis alto es el segundo", () => {
  const trozo = { str: "𝑃(𝑋 = 𝑘) = (", width: 60, transform: [10, 0, 0, 10, 100, 500] };
  const parentesis = { str: "(", x: 155, fin: 160, y: 500, arriba: 515, abajo: 485 };
  expect(separarAltos([trozo], [parentesis]).map(({ str, alto }) => [str, alto !== undefined])).toEqual([
    ["𝑃(𝑋 = 𝑘) = ", false],
    ["(", true],
  ]);
});

test("la llave que se pinta detrás de sus casos se lee delante, y la que ya lo está no se mueve", () => {
  const trozo = (str: string, x: number, y: number) => ({ str, width: 5, transform: [9, 0, 0, 9, x, y] });
  const llave = { ...trozo("{", 110, 200), alto: { arriba: 200, abajo: 179 } };
  const [max, uno, cero] = [trozo("max", 100, 187), trozo("x", 117, 193), trozo("0", 117, 182)];
  for (const pintados of [
    [max, uno, cero, llave, trozo("(1)", 300, 187)],
    [max, llave, uno, cero, trozo("(1)", 300, 187)],
  ]) {
    expect(adelantarLosQueAbren(pintados).map(({ str }) => str)).toEqual(["max", "{", "x", "0", "(1)"]);
  }
});

test("las raíces de una letra hecha de dibujos miden cada una lo suyo, y los trozos de una muy alta también", () => {
  const raiz = (abajo: number, arriba: number) => ({ argsArray: [[833, 0, 0, abajo, 853, arriba]] });
  const charProcOperatorList = new Map([
    ["baja", raiz(-200, 800)],
    ["alta", raiz(-960, 40)],
    ["media", raiz(-100, 1100)],
    ["trozo", raiz(0, 600)],
  ]);
  const pluma = plumaDe(
    new Map([["letra", { isType3Font: true, fontMatrix: [0.001, 0, 0, 0.001, 0, 0], charProcOperatorList }]]),
  );
  for (const operatorListId of charProcOperatorList.keys()) {
    escribir(pluma, "letra", [{ unicode: "√", operatorListId, width: 833 }]);
  }
  expect(pluma.altos.map(({ abajo, arriba }) => [Math.round(abajo), Math.round(arriba)])).toEqual([
    [-10, 0],
    [-1, 11],
    [0, 6],
  ]);
});
