import { expect, test } from "vitest";
import { leer, type Trozo } from "../pagina/leerDePrueba.ts";

const opcion = (y: number, nombres: readonly string[], queHace: string, ...ejemplo: readonly string[]): Trozo[] => [
  ...nombres.map((nombre, i): Trozo => [nombre, 50, y + 12 * (nombres.length - 1 - i), 10, "f"]),
  [queHace, 110, y],
  ...ejemplo.map((orden, i): Trozo => [orden, 140, y - 16 - 12 * i, 10, "f"]),
];
const bloque = (...renglones: readonly string[]) => ["```", ...renglones, "```"].join("\n");

test("una lista de opciones con dos nombres cada una, o con un ejemplo dentro, no es una tabla", () => {
  const conDosNombres = [
    ...opcion(100, ["--ayuda", "-a"], "Dice cómo se usa el programa"),
    ...opcion(70, ["--cuenta", "-c"], "Cuenta las palabras que hay"),
    ...opcion(52, ["-n"], "No dice nada de lo que hace"),
  ];
  expect(leer(...conDosNombres).split("\n\n")).toEqual([
    bloque("--ayuda", "-a"),
    "Dice cómo se usa el programa",
    bloque("--cuenta", "-c"),
    "Cuenta las palabras que hay",
    bloque("-n"),
    "No dice nada de lo que hace",
  ]);
  const entreComillas = conDosNombres.flatMap((trozo): Trozo[] => {
    const [nombre, x, y, , letra] = trozo;
    return letra
      ? [
          ["‘", x, y],
          [nombre, x + 5, y, 10, letra],
          ["’", x + 5 + 5 * nombre.length, y],
        ]
      : [trozo];
  });
  expect(leer(...entreComillas)).not.toContain("```");
  const conEjemplo = [
    ...opcion(100, ["-a"], "Dice cómo se usa el programa"),
    ...opcion(82, ["-c"], "Cuenta las palabras que hay:", "prog -c uno", "prog -c dos"),
    ...opcion(22, ["--nada", "-n"], "No dice nada de lo que hace"),
  ];
  expect(leer(...conEjemplo).split("\n\n")).toEqual([
    bloque("-a"),
    "Dice cómo se usa el programa",
    bloque("-c"),
    "Cuenta las palabras que hay:",
    bloque("prog -c uno", "prog -c dos"),
    bloque("--nada", "-n"),
    "No dice nada de lo que hace",
  ]);
  const sinHueco = [
    ...opcion(100, ["-c"], "Cuenta las palabras que hay:", "prog -c uno"),
    ...opcion(72, [".-"], "No dice nada de lo que hace"),
  ];
  expect(leer(...sinHueco)).toContain([bloque("prog -c uno"), bloque(".-"), "No dice nada"].join("\n\n"));
  const unaConCadaNombre = ["-a", "-c"].flatMap((nombre, i) => opcion(100 - 18 * i, [nombre], "Cuenta las palabras"));
  expect(leer(...unaConCadaNombre)).toBe("| -a | Cuenta las palabras |\n| --- | --- |\n| -c | Cuenta las palabras |");
});
