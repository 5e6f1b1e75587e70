/*
 * Checks how subirCabeceras treats a second page made up of headings alone.
 */
import { expect, test } from "vitest";
import { linea, textos } from "./leerDePrueba.ts";
import { subirCabeceras } from "./subirCabeceras.ts";

test("una página en la que sólo hay cabeceras no pierde ninguna, aunque la de antes acabe en dos puntos", () => {
  const [cabecera, primera, segunda] = [linea("Manual", 750), linea("Provincia", 700), linea("Soria", 680)];
  const paginas = [
    [linea("Éstos son todos los datos:", 60), cabecera],
    [primera, segunda],
  ];
  // No text on the second page makes findIndex return -1; clamped to 0, the slice keeps both
  // lines, while slice(-1) would leave just «Soria».
  expect(textos(subirCabeceras(paginas, new Set([cabecera, primera, segunda])))[1]).toBe("Provincia / Soria");
});
