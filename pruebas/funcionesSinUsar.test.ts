import { globSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { FUNCIONES_IA } from "../comun/inteligencia/funciones.ts";
import { FUNCIONES_SIN_USAR } from "../renderer/Ajustes/funcionesSinUsar.ts";

test("se dice que aún no se usa lo que el núcleo no le pide todavía a la inteligencia, y sólo eso", () => {
  const ficheros = globSync("main/**/*.ts", { exclude: ["main/ia/funciones.ts", "main/datos/**", "**/*.test.ts"] });
  const nucleo = ficheros.map((fichero) => readFileSync(fichero, "utf8")).join("\n");
  const sinPedir = FUNCIONES_IA.filter((una) => !nucleo.includes(`"${una}"`));
  expect(new Set(sinPedir)).toEqual(FUNCIONES_SIN_USAR);
});
