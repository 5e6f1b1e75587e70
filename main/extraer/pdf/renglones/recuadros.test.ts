/*
 * Feeds positioned lines plus hand-made strokes or boxes to both functions and reads the marks
 * they leave: esDeIndice where a line is cut from the next, and a null paso where a caption leaves
 * the program.
 */
import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { situar } from "../pagina/leerDePrueba.ts";
import { apartarRotulos, cortarPorRayas } from "./recuadros.ts";

test("la raya que cruza un recuadro separa dos párrafos, y la que subraya un renglón no", () => {
  const lineas = situar([
    ["Ver la tabla", 60, 100],
    ["select nombre", 60, 86],
    ["from empleados", 60, 74],
  ]);
  const tumbada = (x: number, fin: number, y: number) => ({ x, fin, abajo: y, arriba: y + 0.4 });
  const dePie = [50, 200].map((x) => ({ x, fin: x + 0.4, abajo: 70, arriba: 112 }));
  // Both strokes lie between two lines, but only the one at 96 runs from upright to upright, 50 to
  // 200; the one at 84 spans 58 to 130 and touches neither.
  const cortadas = cortarPorRayas(lineas, [tumbada(50, 200, 96), tumbada(58, 130, 84), ...dePie]);
  expect(cortadas.map(({ esDeIndice }) => esDeIndice === true)).toEqual([true, false, false]);
});

test("el rótulo del recuadro de un programa no es su primer renglón, ni sigue en la frase de encima", () => {
  const conRotulo = (tam: number) =>
    situar([
      ["Se carga así", 60, 120],
      ["Ejemplo", 100, 100, tam, "f"],
      ["carga(notas)", 60, 84, 10, "f"],
      ["pinta(notas)", 60, 72, 10, "f"],
    ]);
  const deProgramaEn = (tam: number, rayas: readonly Raya[], cajas: readonly Raya[]) =>
    apartarRotulos(conRotulo(tam), { rayas, cajas }).map(({ paso }) => paso !== null);
  const sitio = (x: number, fin: number, abajo: number, arriba: number) => ({ x, fin, abajo, arriba });
  // The left stretch ends at 97 and the caption starts at 100, a gap of 3, under one letter size.
  const rayas = [sitio(50, 97, 102, 102.4), sitio(138, 200, 102, 102.4)];
  const [banda, caja] = [sitio(50, 200, 96, 110), sitio(50, 200, 68, 96)];
  const [fuera, dentro] = [
    [false, false, true, true],
    [false, true, true, true],
  ];
  expect(deProgramaEn(10, rayas, [])).toEqual(fuera);
  expect(deProgramaEn(8, [], [banda, caja])).toEqual(fuera);
  // Con una raya sólo a un lado, o un fondo por renglón, no es un rótulo.
  expect(deProgramaEn(10, rayas.slice(1), [])).toEqual(dentro);
  // The band is 14 high, so the box below must exceed 1.4 × 14 = 19.6: 28 passed above, 14 does
  // not.
  expect(deProgramaEn(8, [], [banda, sitio(50, 200, 82, 96), sitio(50, 200, 68, 82)])).toEqual(dentro);
  expect(apartarRotulos(conRotulo(10), { rayas, cajas: [] })[0]!.esDeIndice).toBe(true);
});
