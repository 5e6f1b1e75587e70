import { expect, test } from "vitest";
import { situar } from "./leerDePrueba.ts";
import { conLosDeDentro } from "./marcadores.ts";

test("los apartados «1.1.1» en negrita son títulos aunque el índice se quede en «1.1», y si están en él no salen dos veces", () => {
  const pagina = situar([
    ["1.1 Letras", 50, 90, 12, "negrita"],
    ["1.1.1", 50, 70, 10, "negrita"],
    ["Vocales", 90, 70, 10, "negrita"],
    ["1.1.2 Consonantes", 50, 50, 10, "negrita"],
    ["1.1.3 Se cita en una frase cualquiera", 50, 30],
  ]);
  const titulosCon = (...indice: readonly string[]) => {
    const suyos = indice.map((titulo, i) => ({ titulo, nivel: Math.min(2, i + 1) }));
    return [...conLosDeDentro(new Map([[0, suyos]]), [pagina])].flatMap(([, todos]) =>
      todos.slice(indice.length).map(({ titulo, nivel }) => `${nivel} ${titulo}`),
    );
  };
  expect(titulosCon("Lengua", "Letras")).toEqual(["3 1.1.1 Vocales", "3 1.1.2 Consonantes"]);
  expect(titulosCon("Lengua", "Letras", "Vocales", "Consonantes")).toEqual([]);
  expect(titulosCon("Lengua")).toEqual([]);
});
