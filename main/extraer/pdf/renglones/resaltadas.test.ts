import { expect, test } from "vitest";
import type { Dibujado } from "../dibujos/dibujos.ts";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { verResaltadas } from "./resaltadas.ts";

test("de las opciones de un test se marca la única que se distingue por su letra, su raya o su color", () => {
  const leer = (dibujado: Partial<Dibujado>, ...letras: readonly string[]) => {
    const trozos = ["a) Lyon", "b) París", "c) Niza"].map((texto, i): Trozo => [
      texto,
      50,
      700 - 15 * i,
      10,
      letras[i] ?? "",
    ]);
    const lineas = verResaltadas(situar(trozos), {
      letras: [],
      rayas: [],
      fondos: [],
      ...dibujado,
    } as unknown as Dibujado);
    return /\*\*.*\*\*/.exec(paginaPdfAMarkdown(lineas, new Map(), null).markdown)?.[0];
  };
  const sitio = { x: 62, fin: 90 };
  const deColor = [65, 70, 80].map((x) => ({ enColor: true, transform: [10, 0, 0, 10, x, 670] }));
  expect([
    leer({}, "", "negrita", ""),
    leer({}, "negrita", "negrita", "negrita"),
    leer({ rayas: [{ ...sitio, abajo: 698.5, arriba: 699 }] }),
    leer({ rayas: [{ x: 30, fin: 500, abajo: 698.5, arriba: 699 }] }),
    leer({ rayas: [{ x: 48, fin: 500, abajo: 668, arriba: 668.5 }] }),
    leer({ fondos: [{ ...sitio, abajo: 682, arriba: 695 }] }),
    leer({ fondos: [{ ...sitio, abajo: 600, arriba: 720 }] }),
    leer({ letras: deColor as unknown as Dibujado["letras"] }),
  ]).toEqual(["**París**", undefined, "**Lyon**", undefined, undefined, "**París**", undefined, "**Niza**"]);
});
