import { expect, test } from "vitest";
import type { CasillaNumerica } from "./casilla.ts";
import { compararConLaOficial, type Veredicto } from "./compararConLaOficial.ts";
import { escribirCifra } from "./escribirCifra.ts";
import { leerNumero } from "./leerNumero.ts";

test("un número se lee como lo escribe la gente", () => {
  const casos: [escrito: string, valor: number | null, decimales?: number][] = [
    ["1/3", 1 / 3, Infinity],
    ["33,3 %", 0.333, 3],
    ["0'25", 0.25, 2],
    ["1.234,5", 1234.5, 1],
    ["12.", 12, 0],
    ["-,5", -0.5, 1],
    ["+ 3", 3, 0],
    ["≈ 0,17", 0.17, 2],
    ["= −4", -4, 0],
    [" 4 %", 0.04, 2],
    ["1 000 000", 1_000_000, 0],
    ["5\u202f554,51", 5554.51, 2],
    ["−0,52", -0.52, 2],
    ["x=2", 2, 0],
    ["P(A) = 0.3", 0.3, 1],
    ["1/4 = 0,25.", 0.25, 2],
    ["0,333...", 0.333, 3],
    ["50 por ciento", 0.5, 2],
    ["1 de cada 4", 0.25, Infinity],
    ["12,5 cm", 12.5, 1],
    ["3 €", 3, 0],
    ["½", 0.5, Infinity],
    ["12 mil", null],
    ["3x", null],
    ["2 y 3", null],
    ["x=2, y=3", null],
    ["1/0", null],
    ["1 1/2", null],
    ["1 200/7", 1200 / 7, Infinity],
    ["0/0", null],
    ["1,234.5", null],
    ["1.23,4", null],
    ["doce", null],
    ["", null],
  ];
  for (const [escrito, valor, decimales] of casos) {
    const leido = leerNumero(escrito);
    expect(leido && [Number(leido.valor.toFixed(12)), leido.decimales], escrito).toEqual(
      valor === null ? null : [Number(valor.toFixed(12)), decimales],
    );
  }
});

test("una cifra se escribe con sus decimales, sus miles y su signo", () => {
  const casos = [
    [5554.51, 2, "5 554,51"],
    [-0.004, 2, "0,00"],
    [1234567.891, 1, "1 234 567,9"],
    [-999.5, 0, "−1 000"],
    [-0.125, 2, "−0,13"],
  ] as const;
  for (const [numero, decimales, cifra] of casos) expect(escribirCifra(numero, decimales)).toBe(cifra);
});

const casilla = (oficial: string, exacto: number, resto: Partial<CasillaNumerica> = {}): CasillaNumerica => ({
  etiqueta: "",
  oficial,
  exacto,
  aviso: null,
  ...resto,
});

const CASOS: readonly [casilla: CasillaNumerica, escritos: Partial<Record<Veredicto, readonly string[]>>][] = [
  [
    casilla("156,67", 470 / 3),
    { oficial: ["156,67", "156,667", "156,666", "156,6667", "156.67"], decimales: ["156,7", "157"], no: ["1.234"] },
  ],
  [
    casilla("5 554,51", 50_000 / 9, { aviso: "redondeo" }),
    { oficial: ["5554,51", "5.554,51"], exacto: ["5555,56"], decimales: ["5555,6"] },
  ],
  [casilla("1,29903", 1.299038105676658, { aviso: "truncado" }), { oficial: ["1,299", "1,30"], decimales: ["1,3"] }],
  [
    casilla("66,67 %", 2 / 3),
    { oficial: ["66,67", "0,6667", "66,666 %"], decimales: ["66,7 %", "66,7"], exacto: ["2/3"] },
  ],
  [casilla("60 %", 0.6), { oficial: ["60", "0,6", "3/5"], no: ["6"] }],
  [casilla("3/7", 3 / 7), { oficial: ["0,43", "0,4286", "42,86 %"], decimales: ["0,4"] }],
  [
    casilla("−0,05692", -3 / 52, { aviso: "errata" }),
    { errata: ["-0,05692"], exacto: ["-0,05769", "-0,0577"], oficial: ["-0,06"] },
  ],
  [casilla("34,44", 310 / 9, { alternativa: 240 / 7 }), { alternativa: ["34,29"], no: ["34,3"] }],
  [casilla("16,66 %", 1 / 6, { aviso: "truncado" }), { exacto: ["16,67 %", "16,666"] }],
  [casilla("0,8760", 0.8783619185371357, { aviso: "redondeo" }), { oficial: ["0,88", "0,876"], exacto: ["0,8784"] }],
  [casilla("12 345 678", 12_345_678), { oficial: ["12.345.678"], ilegible: ["12.34.5"], vacio: [" "] }],
  [casilla("1,35", 1.3437, { aviso: "redondeo", equivocaciones: [1.354] }), { oficial: ["1,35"], no: ["1,354"] }],
];

test("un resultado vale si es el de la corrección o el exacto, y si no, se dice qué le pasa", () => {
  for (const [cual, escritos] of CASOS) {
    for (const [veredicto, textos] of Object.entries(escritos)) {
      for (const texto of textos) {
        expect(compararConLaOficial(texto, cual).veredicto, `${texto} ante ${cual.oficial}`).toBe(veredicto);
      }
    }
  }
  const frase = (escrito: string, cual: CasillaNumerica) => compararConLaOficial(escrito, cual, "practica").frase;
  expect(frase("66,7", casilla("66,67 %", 2 / 3))).toBe(
    "Escríbelo con 2 decimales, como la solución, para poder compararlo.",
  );
  expect(frase("60", casilla("60 %", 0.6))).toBe("Coincide con la solución (60 %).");
});
