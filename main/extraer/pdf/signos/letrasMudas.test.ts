import { expect, test } from "vitest";
import { contarSinLetra, letrasMudas, ponerPuntosMudos } from "./letrasMudas.ts";

const LETRAS = {
  texto: { ascent: 0.7, descent: -0.2 },
  notas: { ascent: 0.5, descent: -0.5 },
  compas: { ascent: 0.5, descent: -0.5, nombre: "UEFTLH+Emmentaler-20" },
  formulas: { ascent: 2.1, descent: -2.1, nombre: "HBISLL+LibertinusT1Math" },
  figura: { ascent: 0.7, descent: -0.2, nombre: "ABCDEF+PSTricksDotFont" },
  invisible: { ascent: 0.7, descent: -0.2, nombre: "CFJFGI+ZWAdobeF" },
};
const trozo = (fontName: string, str: string, y: number, tam: number) => ({
  fontName,
  str,
  transform: [tam, 0, 0, tam, 50, y],
});

test("las notas de una partitura no son letras, y los exponentes de una fórmula sí", () => {
  const notas = (fuente: string, tam: number) => [700, 702.5, 705, 707.5].map((y) => trozo(fuente, "h", y, tam));
  const texto = trozo("texto", "Una escala de Do mayor", 740, 10);
  expect([...letrasMudas([texto, ...notas("notas", 20)], LETRAS)]).toEqual(["notas"]);
  expect([...letrasMudas([texto, ...notas("notas", 10)], LETRAS)]).toEqual([]);
  expect([...letrasMudas([texto, ...notas("texto", 20)], LETRAS)]).toEqual([]);
  expect([...letrasMudas([texto, trozo("compas", "4", 700, 10)], LETRAS)]).toEqual(["compas"]);
  const subindices = [698.5, 670, 668.5, 667].map((y) => trozo("notas", "k", y, 15));
  expect([...letrasMudas([texto, trozo("notas", "V", 700, 20), ...subindices], LETRAS)]).toEqual([]);
  // En un formulario casi no hay palabras, y sus fórmulas pueden ir en una letra que sube y cuelga tanto como las notas.
  expect([...letrasMudas([texto, trozo("formulas", "𝑎", 700, 10)], LETRAS)]).toEqual([]);
  expect([...letrasMudas([texto, trozo("formulas", "♩", 700, 10)], LETRAS)]).toEqual(["formulas"]);
  expect([...letrasMudas([texto, trozo("formulas", "“", 700, 10)], LETRAS)]).toEqual([]);
  const titulo = trozo("notas", "-", 760, 20);
  expect([...letrasMudas([texto, titulo, ...notas("notas", 10)], LETRAS)]).toEqual([]);
});

test("ni la «B» invisible que Acrobat deja a cada lado de un subíndice ni los círculos de una figura se leen", () => {
  const trozos = [trozo("texto", "donde x", 700, 10), trozo("invisible", "B", 698, 1), trozo("texto", "0", 698, 7)];
  expect([...letrasMudas(trozos, LETRAS)]).toEqual(["invisible"]);
  expect([...letrasMudas([trozo("texto", "P", 700, 10), trozo("figura", "bc", 698, 4)], LETRAS)]).toEqual(["figura"]);
});

test("un signo sin letra que sólo va al empezar los renglones es el punto de una lista, y no una fórmula que falta", () => {
  const renglon = (y: number, ...textos: readonly string[]) =>
    textos.map((str, i) => ({ ...trozo("texto", str, y, 10), width: 5, transform: [10, 0, 0, 10, 50 + 12 * i, y] }));
  const leer = (...renglones: ReturnType<typeof renglon>[]) => ponerPuntosMudos(renglones.flat()).map(({ str }) => str);
  const [uno, otro] = [renglon(700, "\u0017", "Primer punto"), renglon(680, "\u0017", "“", "El segundo”")];
  expect(leer(uno, otro)).toEqual(["•", "Primer punto", "•", "“", "El segundo”"]);
  // El de un título es un icono, y también los de un teléfono y un correo.
  expect(leer(uno)).toEqual(["", "Primer punto"]);
  expect(leer(renglon(700, "Ana", "\u0002", "(+34) 600 000 000"))).toEqual(["Ana", "", "(+34) 600 000 000"]);
  // La letra de una fórmula también está en otros sitios, o empieza una frase.
  for (const formula of [renglon(660, "A = ", "\u0017", "t"), renglon(660, "\u0017", "es el ángulo")]) {
    expect(leer(uno, otro, formula)).toContain("\u0017");
  }
});

test("una vocal de Asia que cuelga de una letra latina dice que esa letra es otra", () => {
  const contar = (...textos: readonly string[]) => contarSinLetra(textos.map((str) => ({ str })));
  expect(contar("សិតអLិត", "Dំ", "हd")).toBe(2);
  expect(contar("សិត", "PDF ไฟล์", "कि", "e\u0301")).toBe(0);
});
