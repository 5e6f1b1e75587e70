import { expect, test } from "vitest";
import { marcarLaBuena } from "./respuestas.ts";

test("la única opción resaltada de una pregunta se marca, lleve letra, número o sólo un punto", () => {
  const casos: readonly (readonly [bloques: readonly string[], resaltados: readonly number[], buena: string])[] = [
    [["a.- Lyon", "b.- París", "c.- Niza"], [1], "b.- **París**"],
    [["A: Lyon", "B: París"], [0], "A: **Lyon**"],
    [["a- Lyon", "b- París"], [1], "b- **París**"],
    [["a). Lyon", "b).París"], [1], "b).**París**"],
    [["4. ¿Cuál es?", "1. Lyon", "2. París", "5. ¿Y ésta?", "1. Sena", "2. Loira"], [2, 4], "2. **París** 1. **Sena**"],
    [["¿Cuál es?", "- Lyon", "- París"], [2], "- **París**"],
    [["¿Cuál es?", "☐ Lyon", "☐ París"], [1], "☐ **Lyon**"],
    [["¿Cuál es?", "- Lyon", "- París", "- Niza"], [1, 2], ""],
    // Sin una pregunta delante es una lista cualquiera, y con otro número, otro apartado.
    [["Ciudades:", "- Lyon", "- París"], [2], ""],
    [["¿Cuál es?", "7. Lyon", "9. París"], [1], ""],
  ];
  for (const [bloques, resaltados, buena] of casos) {
    const marcadas = marcarLaBuena(bloques, new Set(resaltados)).filter((bloque) => bloque.includes("**"));
    expect(marcadas.join(" ")).toBe(buena);
  }
});
