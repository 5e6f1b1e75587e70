import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { ponerEnSuCelda } from "./enSuCelda.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { lineasDentro } from "./rejas.ts";
import { rejasDePagina } from "./rejasDePagina.ts";

const FILAS = [
  ["p", "q", "p y q", "p o q"],
  ["V", "F", "F", "V"],
  ["F", "F", "F", "F"],
  ["V", "V", "V", "V"],
] as const;

test("si una raya de pie separa sólo la primera columna, o los dos lados, las demás las separan los huecos", () => {
  const trozos = FILAS.flatMap((fila, i) =>
    fila.map((str, j) => {
      const width = 5 * str.length;
      return {
        str,
        width,
        transform: [10, 0, 0, 10, [25, 65, 105, 145][j]! - width / 2, 87 - 14 * i - 3 * Math.sign(i)],
      };
    }),
  );
  const leer = (alturas: readonly number[], dePie: readonly number[]) => {
    const rayas = [
      ...alturas.map((y) => ({ x: 7, fin: 163, abajo: y, arriba: y })),
      ...dePie.map((x) => ({ x, fin: x, abajo: 36, arriba: 98 })),
    ];
    const enLineas = (rejas: Parameters<typeof ponerEnSuCelda>[1]) =>
      lineasDePaginaPdf(ponerEnSuCelda(trozos, rejas), undefined, rayas);
    const { rejas, lineas } = rejasDePagina(rayas, trozos, enLineas);
    return rejas.map((reja) => filasConRayas(reja, lineasDentro(reja, lineas)));
  };
  expect(leer([81], [45]), "bajo la cabecera y tras la primera").toEqual([FILAS]);
  expect(leer([98, 81, 36], [7, 85, 163]), "con marco, y una en medio").toEqual([FILAS]);
});
