/*
 * Checks the order in which comoSeEscribio returns a page's pieces when painting order, block path
 * and position disagree; each case lists them as painted and compares only the strings.
 */
import { expect, test } from "vitest";
import { comoSeEscribio } from "./comoSeEscribio.ts";

type Escrito = readonly [bloques: readonly number[], x: number, y: number, texto: string];

/**
 * The turn joins the first two block indexes: [1, 1, 0] gives 11 and [2, 0, 0] gives 20, so the
 * second index must stay below 10. Lines of one block share a turn, and the stable sort keeps them
 * as painted.
 */
const leer = (...escritos: readonly Escrito[]) =>
  comoSeEscribio(
    escritos.map(([bloques, x, y, str]) => ({
      str,
      width: 5 * str.length,
      transform: [10, 0, 0, 10, x, y],
      bloques,
      turno: 10 * bloques[0]! + bloques[1]!,
    })),
  ).map(({ str }) => str);

test("lo de un recuadro que flota al lado de un párrafo no se mete en él, y los puntos de una pregunta van detrás de ella", () => {
  // The longest paragraph line ends at 76 + 5 * 52 = 336, just short of the box at 338, while
  // their heights interleave.
  expect(
    leer(
      [[1, 0], 338, 713, "¿Sabías que...?"],
      [[2, 0, 0], 338, 701, "El hígado es el órgano interno"],
      [[2, 0, 0], 338, 688, "más grande del cuerpo humano y"],
      [[2, 0, 0], 338, 675, "pesa un kilo y medio."],
      [[0, 0, 0], 76, 750, "El aparato digestivo"],
      [[3, 0, 0], 76, 723, "El aparato digestivo transforma los alimentos en"],
      [[3, 0, 0], 76, 711, "sustancias más sencillas que la sangre puede"],
      [[3, 0, 0], 76, 698, "llevar a todas las células del cuerpo. Empieza en la"],
    ),
  ).toEqual([
    "El aparato digestivo",
    "¿Sabías que...?",
    "El hígado es el órgano interno",
    "más grande del cuerpo humano y",
    "pesa un kilo y medio.",
    "El aparato digestivo transforma los alimentos en",
    "sustancias más sencillas que la sangre puede",
    "llevar a todas las células del cuerpo. Empieza en la",
  ]);
  // By turn, "3 puntos" (10) precedes its question (11). Inside block 1, at nivel 1, the paths
  // have length 3 <= 1 + 2, so enteros keeps the order seen.
  expect(
    leer(
      [[0, 0, 0], 28, 733, "Control de Historia"],
      [[1, 0, 0], 538, 703, "3 puntos"],
      [[1, 1, 0], 28, 703, "1. Explica las causas de la Revolución francesa y quiénes formaban el tercer"],
      [[1, 1, 0], 28, 689, "estado en aquella sociedad, con algún ejemplo."],
      [[2, 0, 0], 538, 664, "2 puntos"],
      [[2, 1, 0], 28, 664, "2. ¿Qué fue la toma de la Bastilla?"],
    ),
  ).toEqual([
    "Control de Historia",
    "1. Explica las causas de la Revolución francesa y quiénes formaban el tercer",
    "estado en aquella sociedad, con algún ejemplo.",
    "3 puntos",
    "2. ¿Qué fue la toma de la Bastilla?",
    "2 puntos",
  ]);
});
