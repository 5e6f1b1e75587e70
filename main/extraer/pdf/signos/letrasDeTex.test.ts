import type { PDFPageProxy } from "unpdf/pdfjs";
import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { separarElevados } from "./devolverSignos.ts";
import { fuenteDe, sinEspaciosFalsos } from "./fuente.ts";
import { fuenteDeTex } from "./letrasDeTex.ts";
import { signoPorSuNombre } from "./nombresDeSignos.ts";
import { plumaDe } from "./plumaDePrueba.ts";

// Lo que ocupan en puntos de imprenta, a 600 por pulgada y 10 de cuerpo.
const LETRAS = { 97: 42, 99: 37, 101: 37, 109: 69, 110: 46, 111: 42, 115: 33 };
const CUENTAS = { 0: 65, 1: 23, 33: 83, 49: 83, 50: 55, 106: 23 };
const SUMAS = { 16: 50, 17: 50, 80: 88, 88: 120, 90: 46, 112: 83 };

test("una fuente de TeX hecha de dibujos se conoce, y se mide, por lo que ocupan sus signos", () => {
  expect([LETRAS, CUENTAS, SUMAS].map((anchos) => fuenteDeTex(anchos)!.name)).toEqual(["ECRM10", "CMSY10", "CMEX10"]);
  expect(fuenteDeTex(LETRAS)!.letra).toBeCloseTo(83, 0);
  // Donde las letras con acento llevan «fi», que es más ancha, las demás llevan «ø».
  expect([42, 46].map((ancho) => fuenteDeTex({ ...LETRAS, 28: ancho })!.name)).toEqual(["CMR10", "ECRM10"]);
  // En una sin remates, «fi» es muy poco más ancha: «Definition», y no «Deønition».
  const SIN_REMATES = { 79: 61, 84: 56.5, 111: 41.5, 112: 43, 118: 38.3, 119: 56.7, 120: 38.3, 121: 38.3, 122: 36 };
  expect([41.5, 44.5].map((ancho) => fuenteDeTex({ ...SIN_REMATES, 28: ancho })!.name)).toEqual(["CMSS10", "ECSS10"]);
  // Con uno o dos, también lo dice el tamaño: «−» y «′», y las letras «i» y «n».
  expect(fuenteDeTex({ 0: 48, 48: 18 }, 0.02)!.name).toBe("CMSY10");
  expect(fuenteDeTex({ 105: 22, 110: 38 }, 0.02)).toBeNull();
  expect(fuenteDeTex({ 97: 90, 105: 20, 109: 40, 110: 80 })).toBeNull();
});

test("una palabra no se parte porque su fuente diga medir cien veces menos", () => {
  const leer = (medida: number) => {
    const fuente = { name: "Type3", isType3Font: true, fontMatrix: [medida, 0, 0, -medida, 0, 0], widths: LETRAS };
    return sinEspaciosFalsos(fuenteDe({ commonObjs: new Map([["f", fuente]]) } as unknown as PDFPageProxy, "f"), "a s");
  };
  expect([1, 1 / 83].map(leer)).toEqual(["as", "a s"]);
});

test("los signos que Acrobat cambia de sitio en una fuente de TeX hecha de dibujos se saben por su nombre", () => {
  const leer = (widths: object, nombres: Readonly<Record<number, string>>) => {
    const differences = new Map(Object.entries(nombres).map(([sitio, nombre]) => [Number(sitio), nombre]));
    const fuente = { name: "Type3", isType3Font: true, fontMatrix: [1, 0, 0, -1, 0, 0], widths, differences };
    const suya = fuenteDe({ commonObjs: new Map([["f", fuente]]) } as unknown as PDFPageProxy, "f");
    return [...differences.keys()].map((sitio) =>
      signoPorSuNombre(suya, { originalCharCode: sitio, unicode: String.fromCharCode(sitio) }),
    );
  };
  const letras = Object.fromEntries(Object.keys(LETRAS).map((sitio) => [sitio, String.fromCharCode(Number(sitio))]));
  const [cinco, punto, puntoYComa] = leer({ ...LETRAS, 2: 42, 3: 23, 4: 23 }, { ...letras, 2: "5", 3: ".", 4: ";;" });
  expect([cinco, punto, puntoYComa]).toEqual(["5", ".", ";"]);
  expect(leer({ 2: 65, 3: 83, 4: 55, 5: 23 }, { 2: ";", 3: "!", 4: "2", 5: "j" })).toEqual(["\0", "!", "2", "j"]);
  expect(leer({ ...LETRAS, 0: 60, 59: 23 }, { 0: "?", 59: ";" })).toEqual(["Γ", undefined]);
  // En la de los signos de un programa, el menos está donde las demás llevan el igual.
  const sueltos = { 36: "a36", 39: "a39", 40: ".notdef", 42: "a42", 61: "a61" };
  expect(leer({}, sueltos).at(-1)).toBe("-");
  expect(leer({}, { ...sueltos, 48: "a48" }).at(-1)).not.toBe("-");
  // Numerados según salen, no dicen cuáles son.
  expect(leer({ ...LETRAS, 0: 42, 1: 37 }, { 0: "0", 1: "1" })).toEqual([undefined, undefined]);
});

test("«−4» se parte por donde cambia la letra, aunque el lector la dé entera, y cada parte mide lo suyo", () => {
  const dibujada = (widths: object) => ({ name: "Type3", isType3Font: true, fontMatrix: [1, 0, 0, -1, 0, 0], widths });
  const letras = new Map([
    ["cuentas", dibujada(CUENTAS)],
    ["texto", dibujada(LETRAS)],
  ]);
  const pluma = plumaDe(letras);
  for (const [letra, unicode, width, x] of [
    ["cuentas", "−", 65, 50],
    ["texto", "4", 42, 57.8],
  ] as const) {
    pluma.seguir(OPS.setFont, [letra, 0.12], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.setTextMatrix, [[1, 0, 0, 1, x, 700]], [1, 0, 0, 1, 0, 0]);
    pluma.seguir(OPS.showText, [[{ unicode, originalCharCode: 0, width }]], [1, 0, 0, 1, 0, 0]);
  }
  const trozo = { str: "−4", fontName: "cuentas", width: 12.8, transform: [10, 0, 0, 10, 50, 700] };
  const partes = separarElevados([trozo], pluma.elevados);
  expect(partes.map(({ str, fontName, transform }) => [str, fontName, Math.round(transform[3]!)])).toEqual([
    ["−", "cuentas", 10],
    ["4", "texto", 10],
  ]);
});

test("las fórmulas de los programas de Java, que llegan como «8k · ¼», se leen por el sitio de cada signo", () => {
  const leer = (clase: string, letras: string) =>
    Array.from(letras, (unicode, i) =>
      signoPorSuNombre({ name: `EAAAIB+jlm_cm${clase}10` }, { originalCharCode: i, unicode }),
    );
  expect([leer("sy", "8·¡£"), leer("mi", "¼¾k"), leer("ex", "PZ")]).toEqual([
    ["∀", "≤", "−", "×"],
    ["π", "σ", undefined],
    ["∑", "∫"],
  ]);
});
