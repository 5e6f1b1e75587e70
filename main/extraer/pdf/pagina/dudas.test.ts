import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { estaDesordenada, estaMalReconocida, hayFormulasDudosas, tieneLetrasDibujadas } from "./dudas.ts";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { renglonEn } from "./leerDePrueba.ts";

type Trozo = readonly [texto: string, x: number, y: number, tam?: number];

const esDudosa = (trozos: readonly Trozo[], rayas: readonly Raya[] = []) => {
  const situados = trozos.map(([str, x, y, tam = 10]) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  }));
  return hayFormulasDudosas(lineasDePaginaPdf(situados, undefined, rayas), rayas);
};
const raya = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: y, arriba: y });

test("ni un total bajo su raya, ni «Nº», ni el nombre de una columna en dos renglones son fórmulas", () => {
  const suma = [raya(48, 110, 6)];
  const total = (encima: string, debajo: string): Trozo[] => [
    [encima, 55, 10],
    [debajo, 50, -4],
  ];
  expect(esDudosa(total("5.939,38", "13.550,61"), suma)).toBe(false);
  expect(esDudosa(total("0,3939393", "0,6161616"), suma)).toBe(true);
  const enDos = (uno: string, otro: string): Trozo[] => [
    [uno, 50, 20],
    [otro, 50, 8],
  ];
  expect(esDudosa(enDos("(in", "INR)"))).toBe(false);
  expect(esDudosa(enDos("(ln", "abc)"))).toBe(true);
  const volada = (letra: string, suya: string): Trozo[] => [
    [suya, 55, 6, 5],
    [letra, 50, 0],
  ];
  expect(esDudosa(volada("N", "o"))).toBe(false);
  expect(esDudosa(volada("N", "k"))).toBe(true);
});

test("una página es dudosa si de una fórmula queda algo sin colocar", () => {
  expect(
    esDudosa([
      ["= (N", 50, 0],
      ["xi", 50, -30],
      [")", 90, -60],
    ]),
  ).toBe(true);
  expect(
    esDudosa([
      ["∑ ∑", 50, 0],
      ["ωx", 50, -30],
    ]),
  ).toBe(true);
  expect(
    esDudosa(
      [
        ["a + b", 50, 7],
        ["c", 52, -7],
      ],
      [raya(50, 75, 2.5)],
    ),
  ).toBe(true);
  // En la cabecera de una tabla, bajo su raya.
  const celda: Trozo[] = [
    ["a + b", 50, 7],
    ["c", 52, -7],
    ["Error", 150, 0],
  ];
  expect(esDudosa(celda, [raya(50, 75, 2.5), raya(40, 300, 18)])).toBe(true);
  expect(esDudosa([["↘ 3/2 ↗", 50, 0]])).toBe(true);
  // Lo que vale la función está encima y debajo de sus flechas.
  const variacion: Trozo[] = [
    ["3", 140, 12],
    ["f(x)", 50, 0],
    ["↗", 110, 0],
    ["↘", 170, 0],
  ];
  expect(esDudosa(variacion)).toBe(true);
  const arbol: Trozo[] = [
    ["∃xA", 50, 0],
    ["A → B", 100, 17],
    ["A", 150, 17],
    ["B → C", 115, 0],
  ];
  expect(esDudosa(arbol, [raya(100, 155, 12), raya(40, 140, -5)])).toBe(true);
  const dosReglas: Trozo[] = [
    ["A → B", 100, 24],
    ["A", 150, 24],
    ["B", 125, 12],
    ["B → C", 170, 12],
    ["C", 160, 0],
  ];
  expect(esDudosa(dosReglas, [raya(100, 155, 21), raya(125, 195, 9)])).toBe(true);
  expect(esDudosa([12, 8, 4, 0].map((y): Trozo => ["•", 50, y]))).toBe(true);
  const matriz = ["-R/L 0 1/C1", "0 -R/L -1/C1", "-1/L 1/L 0", "0 -1/L 0"].flatMap((columna, i) =>
    columna.split(" ").map((texto, j) => {
      const x = 50 + 50 * i;
      return { texto, tam: 10, x, fin: x + 20, y: 700 - 15 * j, alLado: false, paso: 5 };
    }),
  );
  expect(hayFormulasDudosas(matriz, [])).toBe(true);
});

test("un quebrado entero, una tabla, una frase entre paréntesis y una demostración no son dudosos", () => {
  const puntos = [18, 9, 0].map((y): Trozo => ["•", 50, y]);
  expect(esDudosa(puntos, [{ x: 50, fin: 55, abajo: 2, arriba: 6.9 }])).toBe(false);
  expect(
    esDudosa(
      [
        ["x =", 50, 0],
        ["a + b", 70, 7],
        ["c", 80, -7],
      ],
      [raya(70, 95, 2.5)],
    ),
  ).toBe(false);
  expect(
    esDudosa(
      [
        ["7,5", 50, 7],
        ["8,2", 50, -7],
      ],
      [raya(50, 65, 2.5), raya(50, 65, -12)],
    ),
  ).toBe(false);
  expect(
    esDudosa([
      ["como se vio antes (en el tema", 50, 0],
      ["dos) y en el tres", 50, -14],
    ]),
  ).toBe(false);
  expect(
    esDudosa([
      ["con la notación de siempre (donde x = a,", 50, 0],
      ["y = b):", 50, -14],
    ]),
  ).toBe(false);
  expect(esDudosa([["shop :(", 50, 0]])).toBe(false);
  const aTrozos: Trozo[] = [
    [",", 50, 0],
    ["s", 80, 0],
  ];
  expect(esDudosa(aTrozos)).toBe(true);
  const conRaya: Trozo[] = [
    ["S", 50, 12.2],
    ["E", 50, 0],
  ];
  expect(esDudosa(conRaya, [{ ...raya(50, 55, 8), cubre: true }])).toBe(false);
  // La casilla de Punnett de un cruce.
  const cruce: Trozo[] = [
    ["×", 6, 4],
    ["A", 25, 4],
    ["a", 44, 4],
    ["a", 6, -10],
    ["Aa", 23, -10],
    ["aa", 42, -10],
  ];
  const dePie = { x: 16, fin: 16, abajo: -14, arriba: 1 };
  expect([[], [dePie]].map((suya) => esDudosa(cruce, [raya(0, 57, 1), ...suya]))).toEqual([true, false]);
  const tabla = (["a", "b", "c"] as const).flatMap((letra, i): Trozo[] => [
    [`${letra}${letra}${letra}`, 50 + 27 * i, 4],
    ["1", 55 + 27 * i, -8],
  ]);
  expect(
    esDudosa(
      tabla.toSorted((una, otra) => otra[2] - una[2]),
      [raya(45, 124, 1)],
    ),
  ).toBe(false);
  const subrayado: Trozo[] = [
    ["RGB", 50, 4],
    ["HSV", 50, -8],
  ];
  expect(esDudosa(subrayado, [raya(50, 65, 3)])).toBe(false);
  expect(
    esDudosa(
      [
        ["Γ, A ⊢ C", 50, 7],
        ["Γ ⊢ A → C", 47, -9],
      ],
      [raya(47, 97, 2.5)],
    ),
  ).toBe(false);
});

test("un formulario con las respuestas lejos de sus preguntas está desordenado, y un texto a tres columnas no", () => {
  const lineas = (sitios: readonly (readonly [x: number, y: number])[]) =>
    lineasDePaginaPdf(sitios.map(([x, y]) => ({ str: "Vivienda", width: 40, transform: [10, 0, 0, 10, x, y] })));
  const columna = (x: number) => [700, 600, 500].map((y) => [x, y] as const);
  expect(estaDesordenada(lineas([50, 200, 350].flatMap(columna)))).toBe(false);
  const formulario = lineas([50, 70, 60, 80, 55].flatMap(columna));
  expect(estaDesordenada(formulario)).toBe(true);
  const conNumeros = formulario.flatMap((una) => [
    { ...una, texto: "2.3", x: una.x - 30, fin: una.x - 15 },
    { ...una, alLado: true },
  ]);
  expect(estaDesordenada(conNumeros), "aunque sus preguntas vayan numeradas").toBe(true);
  const eje = [400, 430, 460, 490, 520, 550, 580].map((y) => [50, y] as const);
  expect(estaDesordenada(lineas(eje)), "los nombres de un eje llegan de abajo arriba").toBe(false);
});

test("una tabla de letras en trazos tiene huecos, y una gráfica de puntos sobre su cuadrícula no", () => {
  const celda = { fila: 0, columna: 0, ancho: 1, alto: 1, x: 0, fin: 9, abajo: 0, arriba: 9 };
  const rejas = [{ celdas: Array(260).fill(celda) }];
  const punto = { x: 0, y: 0, ancho: 2, alto: 2 };
  const tiene = (trazos: number, puntos: number, escritas = 33) =>
    tieneLetrasDibujadas(rejas, Array(escritas).fill({ str: "12" }), {
      trazos,
      puntos: Array(puntos).fill(punto),
      rayas: Array(35).fill(raya(0, 9, 0)),
    });
  expect([tiene(290, 40), tiene(290, 250), tiene(35, 0), tiene(290, 40, 260)]).toEqual([true, false, false, false]);
});

test("una página es dudosa si sus exponentes acaban en otro renglón que sus letras", () => {
  const [x, y, detras]: Trozo[] = [
    ["Se sabe que x", 50, 100],
    ["+ y", 120, 100],
    ["= 1, y con eso basta.", 140, 100],
  ];
  const cuadrados: Trozo[] = [
    ["2", 115, 104, 7],
    ["2", 135, 104, 7],
  ];
  const debajo: Trozo = ["Todo lo demás se deduce de ahí.", 50, 80];
  expect(esDudosa([x!, y!, detras!, debajo, ...cuadrados])).toBe(true);
  expect(esDudosa([x!, cuadrados[0]!, y!, cuadrados[1]!, detras!, debajo])).toBe(false);
});

test("en una página escaneada se nota si las palabras se reconocieron mal, y no por unas fórmulas ni por una errata", () => {
  const estaMal = (...textos: readonly string[]) =>
    estaMalReconocida(textos.map((texto, i) => renglonEn(texto, 50, 700 - 12 * i)));
  expect(
    estaMal(
      "les c6tes camerounaises (5o00-500), il est abondant partout,incontestablement. De meme,les dessins",
      "le periple d'Hannon,texte bi'tt1e qui a fourni des elementscamerounaisessurtoutabondants",
    ),
  ).toBe(true);
  const buena = "En el siglo XIX, C12H22O11 y H2O eran ya conocidos; véase www.ejemplo.org (cap. III).";
  expect(estaMal(...Array.from({ length: 30 }, () => buena), "Las c6tes y las plazas,todas.")).toBe(false);
});
