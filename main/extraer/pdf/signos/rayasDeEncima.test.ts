import { expect, test } from "vitest";
import { escribir, plumaDe } from "./plumaDePrueba.ts";

test("la raya de «Ā» es suya si lo último que se pintó no es su numerador, sino otra celda", () => {
  const cubre = (hueco: number) => {
    const pluma = plumaDe();
    const raya = { x: 50, fin: 57, abajo: 708, arriba: 708, hueco };
    pluma.recientes.push(raya);
    escribir(pluma, "letra", [{ unicode: "A", width: 700 }], [50, 700]);
    return raya;
  };
  expect([3, -7, -60].map(cubre)).toMatchObject([{ cubre: true }, { cubre: false }, { cubre: true }]);
});

test("las rayas de una doble negación cubren las dos lo suyo, y cada una acaba donde acaba: «A̅ + B», negado todo, «+ C»", () => {
  const pluma = plumaDe();
  const [deTodo, deLaPrimera] = [
    { x: 50, fin: 65, abajo: 710, hueco: 3 },
    { x: 50, fin: 55, abajo: 708, hueco: 3 },
  ];
  pluma.recientes.push(deTodo, deLaPrimera);
  escribir(
    pluma,
    "letra",
    Array.from("A+B+C", (unicode) => ({ unicode, width: 500 })),
    [50, 700],
  );
  expect([deTodo, deLaPrimera]).toMatchObject([{ cubre: true }, { cubre: true }]);
  expect(pluma.elevados.map(({ escritas }) => escritas)).toEqual([0, 1, 3]);
});

test("el gorro de lo último que hay debajo de una raya no se aparta de su letra: «∂e/∂ŷ»", () => {
  const pluma = plumaDe();
  pluma.recientes.push({ x: 50, fin: 60, abajo: 708, hueco: -10 });
  const [derivada, gorro, letra] = Array.from("∂\u0302y", (unicode) => ({
    unicode,
    width: unicode === "\u0302" ? 0 : 500,
  }));
  // El gorro se pinta hacia atrás, desde donde acaba la letra.
  escribir(pluma, "letra", [derivada, -500, gorro, 500, letra], [50, 700]);
  expect(pluma.elevados.map(({ escritas }) => escritas)).toEqual([0]);
});
