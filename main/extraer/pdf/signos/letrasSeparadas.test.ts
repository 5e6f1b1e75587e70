import { expect, test } from "vitest";
import { juntarLetras } from "./letrasSeparadas.ts";

test("un título con las letras separadas se lee con sus palabras, y una fórmula o un programa se quedan como están", () => {
  const leer = (escrito: string, ...trozos: readonly (readonly [string, string])[]) =>
    juntarLetras(
      trozos.map(([str, fontName]) => ({ str, fontName, width: 50, transform: [10, 0, 0, 10, 0, 0] })),
      escrito,
      (letra) => letra === "codigo",
    ).map(({ str }) => str);
  const titulo = [
    ["En la suma.", "texto"],
    ["F i g u r a 8 . 5 . M i t o s i s y", "titulo"],
    ["s u m a", "titulo"],
    ["PA R A G UAY", "titulo"],
  ] as const;
  expect(leer("En la suma.Figura 8.5. Mitosis y sumaPARAGUAY", ...titulo)).toEqual([
    "En la suma.",
    "Figura 8.5. Mitosis y",
    "suma",
    "PARAGUAY",
  ]);
  // The first piece marks the whole font as separated, so «by L», with 3 characters in 2 parts,
  // would qualify too. It is spared because «during», in the same font and at the same height, has
  // four lowercase letters in a row.
  const seguido = "ARTICLEINFOReadbyLTEXduring";
  const frase = ["A R T I C L E I N F O", "Read", "by L", "TEX during"].map((str) => [str, "texto"] as const);
  expect(leer(seguido, ...frase).slice(1)).toEqual(["Read", "by L", "TEX during"]);
  expect(leer("a b c d e f g", ["a b c d e f g", "titulo"])).toEqual(["a b c d e f g"]);
  expect(leer("resultado", ["r e s u l t a d o", "codigo"])).toEqual(["r e s u l t a d o"]);
});

test("en una hoja escaneada, las palabras cortas y los números reconocidos letra a letra también van juntos", () => {
  const escrito = "The Republic of China Singapore 138588 No. 700";
  const trozos = ["T h e R e p u b l i c", "o f", "China", "S i n g a p o r e", "1 3 8 5 8 8", "N o .", "7 0 0"].map(
    (str) => ({
      str,
      fontName: "texto",
      width: 50,
      transform: [10, 0, 0, 10, 0, 0],
    }),
  );
  const leidos = juntarLetras(trozos, escrito, () => false, true);
  expect(leidos.map(({ str }) => str).join(" ")).toBe(escrito);
});

test("el rótulo de una página web con las letras separadas no es un programa, aunque vaya en su letra, y el programa sí", () => {
  // Only «a b c d e f g» has the seven loose letters that SEPARADAS asks for. Without that piece
  // the font would not qualify, and «U N I D A D», with six, would stay apart.
  const escrito = "UNIDAD 3 · LA CÉLULA x = 1 a b c d e f g";
  const leidos = juntarLetras(
    ["U N I D A D", "3", "·", "L A", "C É L U L A", "x = 1", "a b c d e f g"].map((str) => ({
      str,
      fontName: "codigo",
      width: 50,
      transform: [10, 0, 0, 10, 0, 0],
    })),
    escrito,
    (letra) => letra === "codigo",
    true,
  );
  expect(leidos.map(({ str }) => str).join(" ")).toBe(escrito);
  expect(leidos.flatMap(({ str, fontName }) => (fontName === "codigo" ? [str] : []))).toEqual([
    "3",
    "·",
    "x = 1",
    "a b c d e f g",
  ]);
});

test("entre dos palabras con las letras separadas no queda más hueco que un espacio, y entre dos columnas, el que hay", () => {
  // MARÍA ends at 90 and LÓPEZ starts at 97. That gap of 7 is below 1.2 × 40 / 5 = 9.6, so it
  // shrinks to 0.3 × 8 = 2.4 and the width grows to 44.6. The next gap, 63, is above 1.2 × 100 /
  // 11, about 10.9, and is kept as a column break.
  const autores = [
    ["M A R Í A", 50, 40],
    ["L Ó P E Z", 97, 40],
    ["U N I V E R S I D A D", 200, 100],
  ] as const;
  const leidos = juntarLetras(
    autores.map(([str, x, width]) => ({ str, fontName: "texto", width, transform: [8, 0, 0, 8, x, 0] })),
    "MARÍA LÓPEZ UNIVERSIDAD",
    () => false,
  );
  expect(leidos.map(({ str, width }) => [str, Math.round(width)])).toEqual([
    ["MARÍA", 45],
    ["LÓPEZ", 40],
    ["UNIVERSIDAD", 100],
  ]);
});
