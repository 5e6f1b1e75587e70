import { expect, test } from "vitest";
import { hayHueco } from "./huecoEntreRenglones.ts";
import { renglonEn, situar } from "./leerDePrueba.ts";

test("en un recuadro, la frase que llena su renglón sigue en el de debajo aunque esté lejos; la que no, se acaba en él", () => {
  const anterior = renglonEn("la célula es la parte más pequeña de un ser", 50, 100);
  const linea = renglonEn("vivo que está viva", 50, 78);
  // With letter size 10 the usual limit is 18, but a line that fills its box raises it to 26, so
  // 22 is no gap.
  expect(hayHueco({ ...anterior, borde: anterior.fin + 10 }, linea, 12)).toBe(false);
  expect(hayHueco({ ...anterior, borde: anterior.fin + 100 }, linea, 12)).toBe(true);
  // «ancho» es el nombre de otra opción.
  const opcion = situar([
    ["ancho", 50, 78, 10, "f"],
    ["lo que mide", 80, 78],
  ])[0]!;
  expect(hayHueco({ ...anterior, borde: anterior.fin + 10 }, opcion, 12)).toBe(true);
  expect(hayHueco(anterior, linea, 12)).toBe(true);
});
