import { expect, test } from "vitest";
import { buscadorDeCitas, buscarApariciones } from "./citasLiterales.ts";

const TEXTO = `## La insulina
- La **insulina** baja la glucosa — dijo «ella»: la mete
  en las células.
1. El páncreas <u>la</u> fabrica. A, y o si.
| for x in lista:<br>print(x) |`;

test("una cita vale si sus palabras están tal cual, se escriban como se escriban", () => {
  const casos = [
    ["La insulina baja la glucosa", true],
    ['INSULINA baja la glucosa - dijo "ella": la mete en las células', true],
    ["La insulina La insulina baja", true],
    ["células. El páncreas la fabrica", true],
    ["for x in lista: print(x)", true],
    ["La insulina sube la glucosa", false],
    ["la mete en las celulas", false],
    ["la fabrica. a, ", false],
    ["fabrica. A, y o", true],
    ["La insulina baja la glucosa.", true],
    ["La insulina. baja la glucosa", false],
    ["", false],
  ] as const;
  const esta = buscadorDeCitas(TEXTO);
  for (const [cita, vale] of casos) expect(esta(cita), cita).toBe(vale);
  expect(buscadorDeCitas("a, y o si. a, y o si.")("a, y o si. a, y o si.")).toBe(false);
});

test("las apariciones dan el sitio exacto en el texto original", () => {
  const hallar = (cita: string) => buscarApariciones(TEXTO, cita).map(({ desde, hasta }) => TEXTO.slice(desde, hasta));
  expect(hallar("LA INSULINA")).toEqual(["La insulina", "La **insulina"]);
  expect(hallar("mete en las células")).toEqual(["mete\n  en las células"]);
  expect(hallar("páncreas la fabrica")).toEqual(["páncreas <u>la</u> fabrica"]);
  expect(hallar("lista print")).toEqual(["lista:<br>print"]);
  expect([hallar("…"), hallar("la ".repeat(201))]).toEqual([[], []]);
  expect(buscarApariciones("sí ".repeat(1500), "sí")).toHaveLength(1000);
});
