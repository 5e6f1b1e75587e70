import { globSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { expect, test } from "vitest";

const NOMBRES = /[\p{L}_$][\p{L}\p{N}_$]*/gu;
const EXPORTADO = /^export (?:async )?(?:const|function|class) ([\p{L}_$][\p{L}\p{N}_$]*)/gmu;
const ANUNCIADO = /^export (?:type )?\{([^}]*)\} from .*$/gm;

const textos = globSync("{bridge,comun,main,renderer,pruebas,tools}/**/*.{ts,tsx}").map(
  (fichero) => [fichero, readFileSync(fichero, "utf8")] as const,
);

test("nadie exporta lo que ningún otro fichero nombra", () => {
  const enCuantos = new Map<string, number>();
  for (const [, texto] of textos) {
    const suyo = texto.replace(ANUNCIADO, ""); // anunciarlo no es usarlo
    for (const nombre of new Set(suyo.match(NOMBRES))) enCuantos.set(nombre, (enCuantos.get(nombre) ?? 0) + 1);
  }
  const deSobra = textos.flatMap(([fichero, texto]) =>
    Array.from(texto.matchAll(EXPORTADO), ([, nombre]) => nombre!)
      .filter((nombre) => enCuantos.get(nombre) === 1)
      .map((nombre) => `${fichero}: ${nombre}`),
  );
  expect(deSobra).toEqual([]);
});

test("por el index.ts de una carpeta sólo sale lo que alguien toma de él", () => {
  const leerNombres = (lista = "", cual: 0 | -1 = 0) =>
    lista.split(",").flatMap(
      (uno) =>
        uno
          .trim()
          .replace(/^type /, "")
          .split(" as ")
          .at(cual) || [],
    );
  const tomado = new Set(
    textos.flatMap(([fichero, texto]) =>
      Array.from(texto.matchAll(/\{([^{}]*)\} (?:from |= await import\()"(\.[^"]*\/index\.ts)"/g), ([, lista, ruta]) =>
        leerNombres(lista).map((nombre) => `${join(dirname(fichero), ruta!)}: ${nombre}`),
      ).flat(),
    ),
  );
  const anunciado = textos
    .filter(([fichero]) => fichero.endsWith("index.ts"))
    .flatMap(([fichero, texto]) =>
      Array.from(texto.matchAll(ANUNCIADO), ([, lista]) =>
        leerNombres(lista, -1).map((nombre) => `${fichero}: ${nombre}`),
      ).flat(),
    );
  expect(anunciado.filter((nombre) => !tomado.has(nombre))).toEqual([]);
});
