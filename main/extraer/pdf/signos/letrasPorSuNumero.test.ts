import type { PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { letrasPorSuNumero } from "./letrasPorSuNumero.ts";

const letras = (texto: string) =>
  Array.from(texto, (unicode) => ({ unicode, originalCharCode: unicode.charCodeAt(0) }));

const leer = (escritos: Readonly<Record<string, string>>) => {
  const fuentes = {
    texto: "AAAAAA+TimesNewRoman",
    titulo: "AAAAAB+Arial,Bold",
    word: "AAAAAC+Calibri",
    otra: "AAAAAD+PTSans-Bold",
    unidas: "AAAAAE+Georgia",
    movida: "AAAAAF+Aller",
  };
  const commonObjs = new Map(Object.entries(fuentes).map(([letra, name]) => [letra, { name, type: "CIDFontType2" }]));
  const pintadas = new Map(Object.entries(escritos).map(([letra, texto]) => [letra, letras(texto)]));
  const leidas = letrasPorSuNumero({ commonObjs } as unknown as PDFPageProxy, pintadas);
  return Object.fromEntries([...leidas].map(([letra, suyas]) => [letra, suyas.map(([, signo]) => signo).join("")]));
};

const texto = "/D\u0003QRWD\u0003GH\u0003ODV\u0003GRV\u0003HV\u0003\u001a\u000f\u0018";

test("un PDF que no dice sus letras se lee por el número de su dibujo, también el título de una sola palabra", () => {
  expect(leer({ texto, titulo: "121$", word: "D" })).toEqual({ texto: "La nota de las dos es 7,5", titulo: "NONA" });
  // Si hay otros números por debajo, van según salen, y si llegan las letras, el documento las dice.
  expect(leer({ texto: `\u0001\u0002${texto}` })).toEqual({});
  expect(leer({ texto: "La nota de las dos es 7,5" })).toEqual({});
});

test("una letra unida que va mucho más allá que las demás no deja sin leer las de su fuente", () => {
  const unidas = "HO\u0003D\u0306FKH\u0003VH\u0003YH\u0003GHVGH\u0003DOOL";
  expect(leer({ texto, unidas, otra: "&DI«", movida: '"@E¤' })).toMatchObject({
    unidas: "el affche se ve desde alli",
    otra: "Café",
    movida: "Café",
  });
});
