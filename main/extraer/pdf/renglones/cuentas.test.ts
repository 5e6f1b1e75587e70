import { expect, test } from "vitest";
import { situar, type Trozo } from "../pagina/leerDePrueba.ts";
import { paginaPdfAMarkdown } from "../pagina/pagina.ts";
import { separarCuentas, tumbarCuentas } from "./cuentas.ts";

test("lo que hay sobre la raya de una suma, y lo que da, no son una sola cuenta", () => {
  type Sitio = readonly [x: number, fin: number, y: number];
  const leerCon = (sitios: readonly Sitio[], ...trozos: readonly Trozo[]) => {
    const rayas = sitios.map(([x, fin, y]) => ({ x, fin, abajo: y, arriba: y + 0.4 }));
    const lineas = separarCuentas(situar(trozos), rayas);
    return paginaPdfAMarkdown(lineas, new Map(), null).markdown;
  };
  const leer = (raya: Sitio, ...trozos: readonly Trozo[]) => leerCon([raya], ...trozos);
  const division: readonly Trozo[] = [
    ["14x + 4", 65, 42],
    ["− 14x − 28", 50, 28],
    ["− 24", 80, 14],
  ];
  expect(leer([48, 102, 24], ...division)).toBe("14x + 4\n\n− 14x − 28\n\n− 24");
  const reacciones: readonly Trozo[] = [
    ["Oxidación:", 50, 42],
    ["Zn → Zn2+ + 2e", 120, 42],
    ["Reducción:", 50, 28],
    ["Cu2+ + 2e → Cu", 120, 28],
    ["Zn + Cu2+ → Zn2+ + Cu", 120, 14],
  ];
  expect(leer([20, 240, 24], ...reacciones)).toContain("| Cu2+ + 2e → Cu |\n\nZn + Cu2+ → Zn2+ + Cu");
  // Tres sumas, una al lado de otra, no son una tabla.
  const letras = ["a)", "b)", "c)"];
  const sumas = letras.flatMap((letra, i): readonly Trozo[] => [
    [letra, 50 + 80 * i, 24],
    ["3456", 77 + 80 * i, 24],
    ["+ 789", 72 + 80 * i, 12],
    ["4245", 77 + 80 * i, 0],
  ]);
  const rayas = letras.map((_, i): Sitio => [70 + 80 * i, 100 + 80 * i, 9]);
  expect(leerCon(rayas, ...sumas)).toBe(letras.map((letra) => `${letra} 3456\n\n\\+ 789\n\n4245`).join("\n\n"));
  // Un subrayado no corta su frase.
  const frase: readonly Trozo[] = [
    ["Calcula todo lo que vale 12", 50, 28],
    ["veces 3 sin usar el lápiz", 50, 14],
  ];
  expect(leer([50, 185, 26], ...frase)).toBe("Calcula todo lo que vale 12 veces 3 sin usar el lápiz");
});

test("una cuenta en columna con su signo entre los dos números no es un quebrado: se lee seguida", () => {
  type Escrito = readonly [str: string, x: number, y: number, tam?: number];
  const leer = (rayas: readonly number[], ...trozos: readonly Escrito[]) =>
    tumbarCuentas(
      trozos.map(([str, x, y, tam = 10]) => ({ str, width: 5, transform: [tam, 0, 0, tam, x, y] })),
      rayas.map((abajo) => ({ x: 50, fin: 95, abajo, arriba: abajo + 0.4 })),
    ).map(({ str, transform }) => [str, transform[5]]);
  const numeros = [
    ["1 2 3.4", 61, 24],
    ["7 8.5", 70, 12],
  ] as const;
  // Lo que se lleva va más pequeño, y detrás de lo que da puede seguir la frase.
  expect(leer([9], ["Y otra", 20, 0], ["+", 50, 18], ["1", 70, 36, 7], ...numeros, ["2 0 1.9 seguida", 61, 0])).toEqual(
    [
      ["Y otra", 0],
      ["123.4 + 78.5 = 201.9 seguida", 0],
    ],
  );
  expect(leer([9], ["−", 50, 18], ...numeros, ["2 de mayo", 50, -40])).toEqual([
    ["123.4 − 78.5 =", 12],
    ["2 de mayo", -40],
  ]);
  // La raya de un quebrado va entre los dos, y debajo puede llevar la de otro.
  expect(leer([21], ["−", 50, 18], ...numeros)).toHaveLength(3);
  expect(leer([21, 9], ["−", 50, 18], ...numeros)).toHaveLength(3);
});
