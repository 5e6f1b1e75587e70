import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { recortarLoPisado } from "./apretadas.ts";

test("un apellido que llega debajo del nombre de al lado no se pega a él; dos letras que se tocan, sí", () => {
  const escribir = (str: string, x: number, y: number) => ({
    str,
    width: 5 * str.length,
    transform: [10, 0, 0, 10, x, y],
  });
  const leer = (...trozos: readonly ReturnType<typeof escribir>[]) => {
    const filas = [0, 12, 24].flatMap((y) => [escribir("Pérez", 0, y), escribir("Ana", 80, y)]);
    return lineasDePaginaPdf(recortarLoPisado([...trozos, ...filas]))
      .slice(0, -6)
      .map(({ texto }) => texto);
  };
  expect(leer(escribir("Apellidomuylargo Gil", 0, 36), escribir("Luis", 80, 36))).toEqual([
    "Apellidomuylargo Gil",
    "Luis",
  ]);
  expect(leer(escribir("La palabra entera", 0, 36), escribir("s", 84, 36))).toEqual(["La palabra enteras"]);
  const montada = { ...escribir("Los valores s˜", 0, 36), width: 84 };
  expect(leer(montada, escribir("ao", 80, 36)), "la tilde está encima de su letra").toEqual(["Los valores são"]);
});
