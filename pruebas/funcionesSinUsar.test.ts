import { globSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { FUNCIONES_IA } from "../comun/inteligencia/funciones.ts";
import { FUNCIONES_SIN_USAR } from "../comun/inteligencia/funcionesSinUsar.ts";

test("de lo que ya se le pide a la inteligencia no se dice que aún no se usa", () => {
  const ficheros = globSync("main/**/*.ts", { exclude: ["main/ia/**", "main/datos/**", "**/*.test.ts"] });
  const nucleo = ficheros.map((fichero) => readFileSync(fichero, "utf8")).join("\n");
  const mienten = FUNCIONES_IA.filter((una) => nucleo.includes(`"${una}"`) && FUNCIONES_SIN_USAR.has(una));
  expect(mienten, "quita su línea de funcionesSinUsar.ts").toEqual([]);
});
