import { expect, test } from "vitest";
import {
  aplicarCambio,
  type CambioDeTexto,
  leerTrozos,
  type Marca,
  marcarSeleccion,
  marcaDeTecla,
  quitarLaRepetida,
  quitarMarcas,
  seguirLaLinea,
} from "./marcas.ts";

/** «[» y «]» son los dos extremos de lo seleccionado; «|», un cursor. */
function leer(dibujo: string) {
  const desde = dibujo.search(/[[|]/);
  const hasta = dibujo.includes("|") ? desde : dibujo.indexOf("]") - 1;
  return { texto: dibujo.replace(/[[\]|]/g, ""), desde, hasta };
}
function dibujar(antes: string, cambio: CambioDeTexto): string {
  const { texto, desde, hasta } = aplicarCambio(antes, cambio);
  if (desde === hasta) return `${texto.slice(0, desde)}|${texto.slice(desde)}`;
  return `${texto.slice(0, desde)}[${texto.slice(desde, hasta)}]${texto.slice(hasta)}`;
}

test("cada marca se pone y se quita donde toca", () => {
  const casos: readonly (readonly [marca: Marca, antes: string, despues: string])[] = [
    ["negrita", "hoy [mucho] sueño", "hoy **[mucho]** sueño"],
    ["negrita", "hoy **[mucho]** sueño", "hoy [mucho] sueño"],
    ["negrita", "[**mucho**]", "[mucho]"],
    ["negrita", "a|", "a**|**"],
    ["negrita", "a**|**", "a|"],
    ["negrita", "a **b|**", "a **b**|"],
    ["cursiva", "***b|***", "***b*|**"],
    ["cursiva", "**b|**", "**b*|***"],
    ["negrita", "**a** b|**c**", "**a** b**|****c**"],
    ["cursiva", "**[hola]**", "***[hola]***"],
    ["cursiva", "***[hola]***", "**[hola]**"],
    ["cursiva", "[***hola***]", "[**hola**]"],
    ["negrita", "***[hola]***", "*[hola]*"],
    ["cursiva", "**|**", "***|***"],
    ["cita", "[una\n\ndos]", "[> una\n\n> dos]"],
    ["cita", "[> una\n\n> dos]", "[una\n\ndos]"],
    ["titulo", "[### uno\ndos]", "[### uno\n## dos]"],
    ["titulo", "[### uno\n## dos]", "[uno\ndos]"],
    ["lista", "|\nalgo", "|\nalgo"],
    ["lista", "antes\nal|go", "antes\n- al|go"],
    ["lista", "-| algo", "|algo"],
  ];
  for (const [marca, antes, despues] of casos) {
    const { texto, desde, hasta } = leer(antes);
    expect(dibujar(texto, marcarSeleccion(texto, hasta, desde, marca)), `${marca}: ${antes}`).toBe(despues);
  }
  expect([marcaDeTecla("B", false), marcaDeTecla("B", true), marcaDeTecla("Q", true)]).toEqual([
    "negrita",
    null,
    "cita",
  ]);
});

test("Intro sigue la lista, y la termina cuando no se ha escrito nada en ella", () => {
  const casos = [
    ["  - pan|", "  - pan\n  - |"],
    ["3. tres|", "3. tres\n4. |"],
    ["> di|cho", "> di\n> |cho"],
    ["una\n- |", "una\n|"],
  ] as const;
  for (const [antes, despues] of casos) {
    const { texto, desde } = leer(antes);
    expect(dibujar(texto, seguirLaLinea(texto, desde)!), antes).toBe(despues);
  }
  expect([seguirLaLinea("nada", 4), seguirLaLinea("-nada", 5), seguirLaLinea("12:30", 5)]).toEqual([null, null, null]);

  for (const linea of ["- -", "pan\n  * *", "1. pan\n2. 2."]) {
    expect(dibujar(linea, quitarLaRepetida(linea, linea.length)!)).toBe(`${linea.replace(/[^ ]+$/, "")}|`);
  }
  expect(["-", "- a -", "2. 3."].map((linea) => quitarLaRepetida(linea, linea.length))).toEqual([null, null, null]);
});

test("lo marcado se lee como queda, y un asterisco suelto es un asterisco", () => {
  const como = (linea: string) =>
    leerTrozos(linea).map(({ texto, negrita, cursiva }) => `${negrita ? "N" : ""}${cursiva ? "C" : ""}:${texto}`);
  expect(como("*uno* dos **tres**")).toEqual(["C:uno", ": dos ", "N:tres"]);
  expect(como("***las dos***")).toEqual(["NC:las dos"]);
  expect([como("5 ** 3"), como("un 7*")]).toEqual([[":5 ** 3"], [":un 7*"]]);
  expect(quitarMarcas("## Lunes\n> **bien**\n- pan\n1. uno")).toBe("Lunes\nbien\npan\n1. uno");
});
