import { expect, test } from "vitest";
import { situar } from "../pagina/leerDePrueba.ts";
import { cortarPorRayas } from "./recuadros.ts";

test("la raya que cruza un recuadro separa dos párrafos, y la que subraya un renglón no", () => {
  const lineas = situar([
    ["Ver la tabla", 60, 100],
    ["select nombre", 60, 86],
    ["from empleados", 60, 74],
  ]);
  const tumbada = (x: number, fin: number, y: number) => ({ x, fin, abajo: y, arriba: y + 0.4 });
  const dePie = [50, 200].map((x) => ({ x, fin: x + 0.4, abajo: 70, arriba: 112 }));
  const cortadas = cortarPorRayas(lineas, [tumbada(50, 200, 96), tumbada(58, 130, 84), ...dePie]);
  expect(cortadas.map(({ esDeIndice }) => esDeIndice === true)).toEqual([true, false, false]);
});
