/*
 * Builds text fragments with made-up positions and checks the order in which subirCifras returns
 * them, joined into one string, or that it hands back the very same array when nothing should
 * move.
 */
import { expect, test } from "vitest";
import { subirCifras } from "./cifrasDetras.ts";

const trozo = (str: string, x: number, y: number) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] });
const leer = (trozos: readonly ReturnType<typeof trozo>[]) =>
  subirCifras(trozos)
    .map(({ str }) => str)
    .join(" ");

test("las cifras de una tabla escaneada van con su nombre, aunque se pinten detrás de todos; las de unas cuentas en columnas, no", () => {
  // Entries drop 12 units each, so three of them sit at y 80, 68 and 56, level with the same entry
  // of any other column.
  const columna = (x: number, ...escritos: readonly string[]) => escritos.map((str, i) => trozo(str, x, 80 - 12 * i));
  const nombres = columna(0, "Pesca", "Minas", "Turismo");
  const cifras = [columna(100, "18", "66", "7"), columna(140, "0,7", "1,5", "0,2")];
  const porFilas = [0, 1, 2].flatMap((i) => cifras.map((una) => una[i]!));
  const leido = "Pesca 18 0,7 Minas 66 1,5 Turismo 7 0,2";
  expect(leer([...nombres, ...porFilas])).toBe(leido);
  expect(leer([...nombres, ...cifras.flat()])).toBe(leido);
  // The legend is level with the rows too, but the names end further right, so the figures go to
  // them.
  const leyenda = columna(-60, "Norte", "Sur", "Este");
  expect(leer([...leyenda, ...nombres, ...porFilas])).toBe(`Norte Sur Este ${leido}`);
  // 11:00 and 12:00 fall below the last name, so the column is not taken as figures of these rows.
  const horario = [...nombres, ...columna(100, "8:00", "9:00", "10:00", "11:00", "12:00")];
  expect(subirCifras(horario)).toBe(horario);
  // No run of three letters here, so these cannot act as row names.
  const cuentas = [...columna(0, "a) 3+5", "b) 4+6", "c) 5+7"), ...columna(100, "12", "13", "14")];
  expect(subirCifras(cuentas)).toBe(cuentas);
});
