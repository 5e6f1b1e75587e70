/*
 * Places words, key boxes and slanted strokes on a line, and checks which words are read as one
 * sentence once ponerTeclas has widened the text inside the keys. The result then goes through
 * lineasDePaginaPdf, where a wide gap left between words splits the line. The number beside the
 * texts counts the strokes still taken for a drawing.
 */
import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { lineasDePaginaPdf } from "./lineas.ts";
import { ponerTeclas } from "./teclas.ts";

/**
 * It is 14 points high, within the 7 to 24 accepted for a key.
 */
const recuadro = (x: number, fin: number, y = 100): Raya => ({ x, fin, abajo: y - 4, arriba: y + 10 });

/** Un recuadro hecho con una raya por cada lado, como los de LaTeX. */
const deRayas = ({ x, fin, abajo, arriba }: Raya): readonly Raya[] => [
  { x, fin, abajo: arriba, arriba },
  { x, fin: x, abajo, arriba },
  { x: fin, fin, abajo, arriba },
  { x, fin, abajo, arriba: abajo },
];

/** Lo escrito, con el sitio de cada cosa en su renglón, y lo que se lee de él. */
const leer = (
  escritos: readonly (readonly [x: number, str: string, y?: number])[],
  { cajas = [], rayas = [], torcidos = [] }: Partial<Parameters<typeof ponerTeclas>[1]>,
) => {
  const trozos = escritos.map(([x, str, y = 100]) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  }));
  const [conTeclas, sueltos] = ponerTeclas(trozos, { cajas, rayas, torcidos });
  return [lineasDePaginaPdf(conTeclas).map(({ texto }) => texto), sueltos.length] as const;
};

test("una tecla en su recuadro es de la frase en la que va, y sus trazos no son un dibujo", () => {
  const frase = [
    [0, "Pulsa"],
    [40, "g"],
    [60, "para salir"],
  ] as const;
  // The box starts 4 points after «Pulsa», under the 8.5 allowed at size 10. Widened to 29–57, «g»
  // leaves gaps of 4 and 3 points instead of 15.
  const tecla = recuadro(29, 57);
  const esquina = { x: 29, y: 96, ancho: 3, alto: 3 };
  expect(leer(frase, {})).toEqual([["Pulsa", "g", "para salir"], 0]);
  expect(leer(frase, { cajas: [tecla], torcidos: [esquina] })).toEqual([["Pulsa g para salir"], 0]);
  expect(leer(frase, { rayas: deRayas(tecla), torcidos: [{ ...esquina, x: 300 }] })).toEqual([
    ["Pulsa g para salir"],
    1,
  ]);
  const seguidas = [
    [0, "Con"],
    [30, "A"],
    [56, "B"],
    [80, "."],
  ] as const;
  // The second key is measured from the edge of the first, 1 point away. The full stop stays 10
  // points from the last box, so it is split off.
  expect(leer(seguidas, { cajas: [recuadro(18, 45), recuadro(46, 70)] })[0]).toEqual(["Con A B", "."]);
});

test("sin el dibujo que lleva una tecla, el atajo parecería otro", () => {
  const atajo = [
    [0, "Con"],
    [45, "T"],
  ] as const;
  // At 7 points it exceeds 0.4 of the box's height, so it counts as the key's content.
  const dibujo = { x: 22, y: 100, ancho: 7, alto: 7 };
  expect(leer(atajo, { cajas: [recuadro(18, 33), recuadro(38, 55)], torcidos: [dibujo] })[0]).toEqual([
    "Con [imagen] T",
  ]);
  expect(leer(atajo, { torcidos: [dibujo] })[0]).toEqual(["Con", "T"]);
});

test("las celdas de una tabla no son teclas, aunque la columna de al lado no lleve recuadro", () => {
  const filas = [
    [0, "Notas"],
    [45, "5"],
    [0, "Media", 85],
    [45, "7", 85],
  ] as const;
  expect(leer(filas, { cajas: [recuadro(30, 60), recuadro(30, 60, 85)] })[0]).toEqual(["Notas", "5", "Media", "7"]);
  // Con un hueco entre las de dos filas, la que está vacía tiene que seguir en su columna.
  const horario = [
    [0, "Lunes"],
    [45, "Arte"],
    [0, "Jueves", 80],
    [85, "Arte", 80],
  ] as const;
  // Rows are 6 points apart, too far to count as touching; two stacked boxes side by side show
  // that these are cells.
  const celdas = [100, 80].flatMap((y) => [recuadro(32, 70, y), recuadro(74, 112, y)]);
  expect(leer(horario, { cajas: celdas })[0]).toEqual(["Lunes", "Arte", "Jueves", "Arte"]);
});
