import { expect, test } from "vitest";
import { leer } from "../pagina/leerDePrueba.ts";

test("unos números escritos con puntos se cuentan, y los de una lista siguen siendo suyos", () => {
  expect(
    leer(
      ["•", 50, 1, 5],
      ["Uno", 60, 0],
      ["•", 100, 3, 5],
      ["•", 100, 0, 5],
      ["Dos", 110, 0],
      ["• • • • •", 150, 3, 5],
      ["•", 150, 0, 5],
      ["Seis", 180, 0],
      ["•", 50, -30],
      ["Una lista", 60, -30],
    ),
  ).toBe("∙ Uno ∙∙ Dos ∙∙∙∙∙ ∙ Seis\n\n- Una lista");
});
