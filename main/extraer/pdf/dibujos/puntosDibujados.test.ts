import { expect, test } from "vitest";
import { acercarLlamadas, ponerPuntosDibujados } from "./puntosDibujados.ts";
import type { PuntoDeLista } from "./puntosDeLista.ts";

test("el punto dibujado delante de un sumatorio va con él, que se pinta desde lo más alto", () => {
  const puntos = [101, 81].map((y) => ({ x: 40, y, ancho: 3, alto: 3 }));
  const trozos = [
    { str: "p ≥ 0", width: 25, transform: [10, 0, 0, 10, 50, 100] },
    { str: "∑", width: 12, transform: [10, 0, 0, 10, 50, 90], alto: { arriba: 90, abajo: 76 } },
    { str: "p = 1", width: 25, transform: [10, 0, 0, 10, 64, 80] },
  ];
  const leidos = ponerPuntosDibujados(trozos, puntos, []);
  expect(leidos.map(({ str }) => str).join(" ")).toBe("• p ≥ 0 • ∑ p = 1");
});

test("los puntos dibujados de una lista se leen, y los cuadrados sueltos de un esquema no son de ninguna", () => {
  const leer = (puntos: readonly (readonly [x: number, y: number])[], ...trozos: readonly [string, number, number][]) =>
    ponerPuntosDibujados(
      trozos.map(([str, x, y]) => ({ str, width: 5 * str.length, transform: [10, 0, 0, 10, x, y] })),
      puntos.map(([x, y]) => ({ x, y, ancho: 4, alto: 4 })),
      [{ x: 30, fin: 48, abajo: 22.9, arriba: 23.1 }],
    )
      .map(({ str }) => str)
      .join(" ");
  const lista = leer(
    [
      [40, 101],
      [40, 81],
    ],
    ["Mitosis", 50, 100],
    ["y sigue", 50, 90],
    ["G1", 50, 80],
    ["es la primera fase", 65, 80],
  );
  expect(lista).toBe("• Mitosis y sigue • G1 es la primera fase");
  expect(leer([[40, 101]], ["Una frase que es larga y va sola", 50, 100])).toMatch(/^• Una/);
  // La tilde de una mayúscula se pinta más alta, y antes que ella.
  expect(leer([[40, 101]], ["´", 51, 104], ["Estas son las de continuidad", 50, 100])).toMatch(/^• ´ Estas/);
  const cortos = leer(
    [
      [40, 101],
      [40, 81],
    ],
    ["x = 2", 50, 100],
    ["C++", 50, 80],
  );
  expect(cortos).toBe("• x = 2 • C++");
  const conUnAno = leer(
    [101, 81, 61].map((y) => [40, y] as const),
    ["1833-1868", 50, 100],
    ["Renacimiento", 50, 80],
    ["Guerra", 50, 60],
  );
  expect(conUnAno).toBe("• 1833-1868 • Renacimiento • Guerra");
  const deColores = leer(
    [101, 81, 61].map((y) => [40, y] as const),
    ["2", 50, 100],
    ["Renacimiento", 50, 80],
    ["Guerra", 50, 60],
  );
  expect(deColores).toMatch(/^2/);
  const fondo = Array.from({ length: 20 }, (_, i) => [300 + 7 * i, 300 + 11 * i] as const);
  expect(leer([[40, 101], ...fondo], ["Una frase que es larga y va sola", 50, 100])).toMatch(/^Una/);
  expect(leer([[40, 101]], ["PV1:", 50, 100], ["la tensión que se programa", 72, 100])).toMatch(/^• PV1/);
  const lejos = leer(
    [
      [40, 101],
      [40, 81],
    ],
    ["La mitosis es una división celular", 68, 100],
    ["Profase", 68, 80],
  );
  expect(lejos).toBe("• La mitosis es una división celular • Profase");
  expect(leer([[40, 101]], ["La mitosis es una división celular", 68, 100])).toMatch(/^La/);
  expect(leer([[40, 101]], ["Primaria", 50, 100], ["Secundaria y bachillerato", 120, 100])).toMatch(/^Primaria/);
  expect(leer([[37, 21]], ["Lo que mide cada serie del gráfico", 50, 20])).toMatch(/^Lo/);
  // Lo de la celda de al lado llega a los dos puntos de «Pesa», que son como los de otra lista.
  const tapados = leer(
    [
      [240, 101],
      [240, 81],
      [340, 101],
      [340, 81],
    ],
    ["No cambia nunca", 163, 100],
    ["Pesa", 250, 100],
    ["Coches", 350, 100],
    ["ni se estropea", 168, 80],
    ["Contamina", 250, 80],
    ["Barcos", 350, 80],
  );
  expect(tapados).toBe("No cambia nunca • Pesa • Coches ni se estropea • Contamina • Barcos");
  // Y uno de varios renglones baja más hasta el siguiente.
  const enUnaCelda = leer(
    [
      [240, 101],
      [240, 61],
    ],
    ["Respiratoria", 50, 100],
    ["Aguda: sube poco el bicarbonato", 250, 100],
    ["porque no da tiempo a compensarla", 65, 60],
    ["Crónica: sube más", 250, 60],
  );
  expect(enUnaCelda).toMatch(/• Aguda.* • Crónica/);
  const anidados = leer(
    [
      [40, 101],
      [54, 87],
      [40, 73],
    ],
    ["Abierto", 50, 100],
    ["Una olla", 64, 86],
    ["Cerrado", 50, 72],
  );
  expect(anidados).toBe("• Abierto • Una olla • Cerrado");
  const bolita = (y: number) => ({ x: 40, y, ancho: 4, alto: 4, contorno: true });
  const numerada = [
    { str: "2.", width: 9, transform: [10, 0, 0, 10, 20, 116] },
    { str: "Cambios:", width: 40, transform: [10, 0, 0, 10, 32, 116] },
    { str: "rotación", width: 40, transform: [10, 0, 0, 10, 52, 100] },
  ];
  expect(ponerPuntosDibujados(numerada, [bolita(101)], []).map(({ str }) => str)).toContain("•");
  const conBolitas = (...textos: readonly string[]) =>
    ponerPuntosDibujados(
      textos.map((str, i) => ({ str, width: 50, transform: [10, 0, 0, 10, 50, 100 - 20 * i] })),
      [bolita(101), bolita(81)],
      [],
    ).map(({ str }) => str);
  expect(conBolitas("entrada", "salida")).toEqual(["entrada", "salida"]);
  // En una página web, el punto de fuera va relleno y los de dentro no.
  const deWeb = ponerPuntosDibujados(
    ["Grupos", "Iónicos", "Otros"].map((str, i) => ({
      str,
      width: 40,
      transform: [10, 0, 0, 10, i ? 64 : 50, 100 - 20 * i],
    })),
    [
      { x: 40, y: 101, ancho: 4, alto: 4 },
      { ...bolita(81), x: 54 },
      { ...bolita(61), x: 54 },
    ],
    [],
  );
  expect(deWeb.map(({ str }) => str).join(" ")).toBe("• Grupos • Iónicos • Otros");
  expect(conBolitas("La mitosis es una división celular", "Meiosis")).toHaveLength(4);
  const esquema = leer(
    [
      [40, 101],
      [90, 81],
      [40, 61],
    ],
    ["Núcleo", 50, 100],
    ["ADN", 70, 80],
    ["ARN", 99, 80],
    ["12", 50, 60],
  );
  expect(esquema).toBe("Núcleo ADN ARN 12");
});

test("en la letra grande de una diapositiva, el punto de una lista puede ser una imagen tan alta como en otra su letra", () => {
  const leer = (tam: number) =>
    ponerPuntosDibujados(
      ["Perfil", "Tablas", "..."].map((str, i) => ({ str, width: 60, transform: [tam, 0, 0, tam, 60, 100 - 30 * i] })),
      [101, 71, 41].map((y) => ({ x: 42, y, ancho: 9, alto: 9 })),
      [],
    )
      .map(({ str }) => str)
      .join(" ");
  expect(leer(20)).toBe("• Perfil • Tablas • ...");
  expect(leer(12)).toBe("Perfil Tablas ...");
});

test("el número que va dentro de un punto numera su frase; el de un nodo de un grafo, no", () => {
  const leer = (tam: number, hueco: number) =>
    ponerPuntosDibujados(
      [
        { str: "1", width: 4, transform: [tam, 0, 0, tam, 42, 101] },
        { str: "Leer el enunciado", width: 80, transform: [10, 0, 0, 10, 46 + hueco, 100] },
      ],
      [{ x: 40, y: 99, ancho: 9, alto: 9 }],
      [],
    );
  expect(leer(7, 7)[0]).toMatchObject({ str: "1. ", transform: [10, 0, 0, 10, 42, 100] });
  expect(leer(10, 7)[0]!.str).toBe("1");
  expect(leer(7, 30)[0]!.str).toBe("1");
  // En letra pequeña mide lo mismo que su frase, y el «10» se sale de su punto.
  const lista = ["9", "10"].flatMap((str, i) => [
    { str, width: 5 * str.length, transform: [8, 0, 0, 8, 44.5 - 2.5 * str.length, 100 - 12 * i] },
    { str: "Repasar", width: 40, transform: [8, 0, 0, 8, 54, 100 - 12 * i] },
  ]);
  const cuadrados = [98, 86].map((y) => ({ x: 40, y, ancho: 9, alto: 9 }));
  expect(ponerPuntosDibujados(lista, cuadrados, []).map(({ str }) => str)).toEqual([
    "9. ",
    "Repasar",
    "10. ",
    "Repasar",
  ]);
});

test("en una página web, el fondo de una orden no es el punto de una lista, y la aparta del suyo", () => {
  const leer = (texto: string, x: number, punto: PuntoDeLista) =>
    ponerPuntosDibujados(
      [100, 80].flatMap((y) => [
        { str: texto, width: 5, transform: [8, 0, 0, 8, x, y], fontName: "fija" },
        { str: "quita el límite de lo que ocupa", width: 90, transform: [10, 0, 0, 10, x + 12, y], fontName: "g" },
      ]),
      [100, 80].map((y) => ({ ...punto, y: y + punto.y })),
      [],
      (letra) => letra === "fija",
    ).map(({ str }) => str);
  expect(leer("0", 42, { x: 40, y: -1, ancho: 9, alto: 9 })).toContain("0");
  expect(leer("-n", 55, { x: 40, y: 1, ancho: 4, alto: 4 })).toContain("•");
});

test("la llamada a una nota que va detrás del recuadro de un punto se pone detrás de su frase", () => {
  const leer = (...trozos: readonly [str: string, x: number, y: number, tam?: number][]) =>
    acercarLlamadas(
      trozos.map(([str, x, y, tam = 10]) => ({ str, width: 5 * str.length, transform: [tam, 0, 0, tam, x, y] })),
      [{ x: 200, fin: 230, abajo: 102, arriba: 102 }],
    )
      .at(-1)!
      .transform.slice(4);
  expect(leer(["•", 40, 100], ["Profase y meta-", 50, 100], ["fase", 50, 88], ["9", 300, 104, 7])).toEqual([70, 92]);
  // Una frase resaltada, que no es más que su recuadro, la deja a un espacio.
  expect(leer(["•", 40, 100], ["Profase", 50, 100], ["9", 93, 104, 7])).toEqual([85, 104]);
  // A la altura de su renglón, es un número.
  expect(leer(["•", 40, 100], ["Profase", 50, 100], ["9", 300, 100, 7])).toEqual([300, 100]);
  // Ni lo es el numerador de un quebrado.
  expect(leer(["•", 40, 100], ["A =", 50, 100], ["1", 212, 104, 7])).toEqual([212, 104]);
});
