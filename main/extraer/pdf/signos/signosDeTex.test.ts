import { expect, test } from "vitest";
import { armarRaices, armarSignos, conSignosDeTex, type Trozo } from "./signosDeTex.ts";

const LETRAS = {
  texto: { ascent: 0.7, descent: -0.2 },
  dibujada: { ascent: NaN, descent: NaN },
  deNavegador: { ascent: NaN, descent: NaN, nombre: "BAAAAA+LatinModernMath-Regular" },
  signos: { ascent: 0.04, descent: -0.6 },
  iwona: { ascent: 0.04, descent: -0.6, losNombra: true },
  lm: { ascent: 0.8, descent: -3, nombre: "ABCDEF+LMMathExtension10-Regular" },
  cmex: { ascent: 0.8, descent: -3, nombre: "ABCDEF+CMEX10" },
  llamadas: { ascent: 0.8, descent: 0, nombre: "ABCDEF+ntxsups-Regular" },
  cmu: { ascent: 0.7, descent: -0.2, nombre: "ABCDEF+CMUSerif-Roman" },
  euler: { ascent: 0.8, descent: -3, nombre: "ABCDEF+EUEX10" },
};

const leer = (letra: keyof typeof LETRAS, ...textos: readonly (readonly [str: string, y: number, ancho?: number])[]) =>
  conSignosDeTex<Trozo>(
    textos.map(([str, y, width = 5]) => ({ str, width, fontName: letra, transform: [10, 0, 0, 10, 50, y] })),
    LETRAS,
  )
    .filter(({ str }) => str !== "")
    .map(
      ({ str, transform, alto }) =>
        `${str} ${alto ? `${Math.round(alto.abajo)}–${Math.round(alto.arriba)}` : transform[5]}`,
    );

test("la cifra que llama a una nota está en alto, aunque su fuente la pinte en el renglón", () => {
  expect(leer("llamadas", ["1", 0])).toEqual(["1 3.5"]);
});

test("de las letras que un PDF de LaTeX no dice cuáles son se leen las unidas, las comillas y los signos de apertura", () => {
  expect(leer("texto", ["su\u001cciente y e\u001bcaz", 0])).toEqual(["suficiente y effcaz 0"]);
  expect(leer("texto", ["\u0592", 0], ["ǫ", 0], ["gǫfugr", 0], ["lı\u0301m", 0])).toEqual([
    "↪ 0",
    "ϵ 0",
    "gǫfugr 0",
    "lím 0",
  ]);
  expect(leer("texto", ["\\end{figure\u204e}", 0])).toEqual(["\\end{figure*} 0"]);
  expect(leer("texto", ["\\ver{\u2329texto\u232a}", 0])).toEqual(["\\ver{⟨texto⟩} 0"]);
  expect(leer("texto", ["\uf6d9 \uf8e9 \uf6da \uf8e8 \uf6db \uf8ea", 0])).toEqual(["© © ® ® ™ ™ 0"]);
  expect(leer("dibujada", ["¾Qué es el \u0013\u001dujo\u0014?", 0])).toEqual(["¿Qué es el «flujo»? 0"]);
  expect(leer("dibujada", ["speci\fed o\u000eces, m\u000ex", 0], ["\r", 0])).toEqual([
    "specified offices, m\u000ex 0",
    "fl 0",
  ]);
  expect(leer("dibujada", ["Definici\u0013", 0], ["on af\u0013\u0010n, >qu\u0013", 0], ["2\u0015", 0])).toEqual([
    "Definici´ 0",
    "on af´ın, ¿qu´ 0",
    "2\u0015 0",
  ]);
  expect(leer("dibujada", ['de la \\raya", pp. 68{76, y \\section{1}', 0])).toEqual([
    "de la “raya”, pp. 68–76, y \\section{1} 0",
  ]);
  expect(leer("dibujada", ["(x-3)\u00023-y\u00022", 0], ["\u0002", 9])).toEqual(["(x-3)^3-y^2 0", "\u0002 9"]);
  expect(leer("dibujada", ["uned.es/\u0003ana/, 2/\u0003", 0])).toEqual(["uned.es/~ana/, 2/\u0003 0"]);
  expect(leer("dibujada", ["en el \u009f3.2", 0])).toEqual(["en el §3.2 0"]);
  expect(leer("dibujada", ["cout <\u0017< x, a 25 \u0017A", 0])).toEqual(["cout << x, a 25 ˚A 0"]);
  expect(leer("dibujada", ["Software|Practice", 0])).toEqual(["Software—Practice 0"]);
  expect(leer("deNavegador", ["siete veces|Dado cargado", 0])).toEqual(["siete veces|Dado cargado 0"]);
  expect(leer("texto", ["¾ de taza", 0])).toEqual(["¾ de taza 0"]);
  expect(leer("iwona", ["Marca 12", 0])).toEqual(["Marca 12 0"]);
  expect(leer("dibujada", ["\u0088", 0])).toEqual(["• 0"]);
  expect(leer("dibujada", ["\0", 0], ["\0", 20])).toEqual(["• 0", "• 20"]);
  // El de «n−1» va pegado a su cifra.
  const exponente = ["\0", "1"].map((str, i) => ({
    str,
    width: 5,
    fontName: i === 0 ? "dibujada" : "texto",
    transform: [7, 0, 0, 7, 50 + 5 * i, 4],
  }));
  expect(conSignosDeTex<Trozo>(exponente, LETRAS).map(({ str }) => str)).toEqual(["−", "1"]);
  expect(leer("texto", ["L\uf765\uf779 y L\ue055\ue069, so\ue039ware", 0])).toEqual(["Ley y Ley, software 0"]);
  expect(leer("texto", ["La de昀椀nición del ar琀\ued00culo", 0])).toEqual(["La definición del artículo 0"]);
  expect(leer("cmu", ["Rayos \uf17d de \uf731\uf739\uf731\uf734 y ca\uf7f1a", 0])).toEqual([
    "Rayos γ de 1914 y caña 0",
  ]);
});

test("los signos que crecen se reconocen por su sitio en la fuente, y uno muy alto, que viene en trozos, es uno solo", () => {
  expect(leer("signos", ["X", 0], ["Z", 0], ["\u0012", 14.5])).toEqual(["∑ 0", "∫ 0", "( 14.5"]);
  expect(leer("lm", ["P", 0], ["\ufffd", 0])).toEqual(["∑ 0", "( 0"]);
  expect(leer("texto", ["∫ ∫", 0], ["∫", 14], ["∫", 14])).toEqual(["∬ 0", "∬ 14"]);
  expect(leer("signos", ["\uf8eb", 20], ["\uf8ec", 14], ["\uf8ed", 8])).toEqual(["( 5–29"]);
  expect(leer("cmex", ["\f", 8.5], ["\f", 2.5])).toEqual(["| 0–18"]);
  expect(leer("cmex", ["\n", 0], ["\t", 14.5])).toEqual(["⟨ 0", "} 14.5"]);
  expect(leer("texto", ["⎧", 60], ["⎨", 30], ["⎩", 0])).toEqual(["{ -3–69"]);
  // La de una función a trozos, entera, puede ir debajo de otra de más renglones.
  expect(leer("texto", ["⎧", 60], ["⎨", 30], ["⎩", 0], ["=", -12], ["{", -12])).toEqual(["{ -3–69", "= -12", "{ -12"]);
  expect(leer("cmex", ["0", 20], ["B", 14], ["@", 8])).toEqual(["( 5–29"]);
  expect(leer("cmex", ["2", 20], ["6", 14], ["4", 8])).toEqual(["[ 5–29"]);
  expect(leer("cmex", ["v", 20], ["u", 14], ["t", 8])).toEqual(["√ 20", "√ 14", "√ 8"]);
  // Y de unos dice cuáles son, y de otros no.
  expect(leer("cmex", ["√", 0], ["\0", 14])).toEqual(["√ 0", "( 14"]);
  // Una página puede tener sólo los que están en el sitio de otro.
  expect(leer("cmex", ["*", 0], ["+", 40])).toEqual(["⟨ 0", "⟩ 40"]);
  expect(leer("cmex", ["(", 0, 8.06])).toEqual(["{ 0"]);
  expect(leer("cmex", ["[", 0, 11.1], ["\\", 40, 11.1])).toEqual(["⋃ 0", "⋂ 40"]);
  expect(leer("cmex", ["(", 0, 7.9], ["[", 40, 5.8])).toEqual(["( 0", "[ 40"]);
  expect(leer("cmex", ["\uf8f1", 20], ["\uf8f2", 11], ["\uf8f3", -7])).toEqual(["{ -10–29"]);
  expect(leer("euler", ["X", 0], ["Z", 14], ["\u000e", 28], ["∞", 42])).toEqual(["∑ 0", "∫ 14", "{ 28", "∞ 42"]);
  expect(leer("texto", ["⎡", 8], ["⎣", -8])).toEqual(["[ -11–17"]);
  // De los de una matriz alta de MathJax, el medio está estirado y no llega.
  expect(leer("texto", ["⎛", 80], ["⎝", 0], ["⎞", 160], ["⎠", 110])).toEqual(["( -3–89", ") 107–169"]);
  // Muchas barras pequeñas son una que acaba poco más allá de ellas.
  expect(leer("texto", ["|", 12], ["|", 9], ["|", 6], ["|", 3], ["|", 0])).toEqual(["| -1–16"]);
  // Las de un determinante y las de otro, debajo de su quebrado, casi se tocan.
  const barras = [30, 25, 19, 14].map((arriba) => {
    const alto = { arriba, abajo: arriba - 5.2 };
    return { str: "|", fontName: "texto", transform: [8, 0, 0, 8, 50, arriba], alto };
  });
  expect(conSignosDeTex<Trozo>(barras, LETRAS).map(({ alto }) => alto)).toEqual([
    { arriba: 30, abajo: 19.8 },
    { arriba: 19, abajo: 8.8 },
  ]);
  // En una tabla apretada, el determinante de una fila toca el paréntesis de la de encima.
  const matriz = ["⎛", "⎝", "|"].map((str, i) => {
    const alto = { arriba: 30 - 18 * i, abajo: 12.1 - 18 * i };
    return { str, fontName: "texto", transform: [10, 0, 0, 10, 50, 30 - 18 * i], alto };
  });
  expect(conSignosDeTex<Trozo>(matriz, LETRAS).map(({ str }) => str)).toEqual(["(", "|"]);
  // Algunos programas redondean dónde va cada trozo.
  const partido = ["⎛", "⎝"].map((str, i) => ({
    str,
    fontName: "texto",
    transform: [10, 0, 0, 10, 50.4 + 0.2 * i, 8 - 16 * i],
  }));
  expect(conSignosDeTex<Trozo>(partido, LETRAS).map(({ str }) => str)).toEqual(["("]);
  // En un programa, una debajo de otra y con una barra en su columna, son de tres renglones.
  expect(leer("texto", ["{", 36], ["{", 24], ["{", 12], ["|", -40])).toEqual(["{ 36", "{ 24", "{ 12", "| -43–-31"]);
});

test("las letras dibujadas a un tamaño que no es el suyo vuelven a él", () => {
  const trozo = { str: "Consider the", fontName: "dibujada", width: 60, transform: [120, 0, 0, 120, 50, 700] };
  const deLado = { ...trozo, transform: [0, 120, -120, 0, 20, 700] };
  const leidos = conSignosDeTex([trozo, deLado], LETRAS).map(({ transform }) => transform);
  expect(leidos).toEqual([[120, 0, 0, 10, 50, 700], deLado.transform]);
});

test("una raíz muy alta de una página web, que se pinta a trozos seguidos, es una sola", () => {
  const trozo = (str: string, x: number, abajo: number, arriba: number): Trozo => ({
    str,
    width: 14,
    fontName: "texto",
    transform: [13, 0, 0, 13, x, abajo],
    ...(str === "√" && { alto: { abajo, arriba } }),
  });
  const trozos = [
    trozo("√", 50, 678, 686),
    trozo("", 50, 175, 175),
    trozo("√", 50, 638, 679),
    trozo("N", 70, 640, 650),
  ];
  const leer = (otros: readonly Trozo[]) => armarRaices(otros).map(({ str, alto }) => [str, alto?.abajo, alto?.arriba]);
  expect(leer(trozos)).toEqual([
    ["√", 638, 686],
    ["", undefined, undefined],
    ["N", undefined, undefined],
  ]);
  // La de lo que divide un quebrado es otra: entre las dos va lo que lleva dentro la primera.
  const quebrado = [trozo("√", 50, 700, 712), trozo("2", 60, 700, 710), trozo("√", 50, 685, 697)];
  expect(leer(quebrado)).toHaveLength(3);
});

test("en una página web, las barras de dos fórmulas muy juntas son dos, y en un PDF de LaTeX, los trozos de una", () => {
  const barras = [20, 0].map((y) => ({
    str: "|",
    fontName: "trazada",
    transform: [10, 0, 0, 10, 50, y],
    alto: { abajo: y - 15, arriba: y + 15 },
  }));
  const altos = (conBarrasEnteras: boolean) =>
    armarSignos(barras, conBarrasEnteras).map(({ alto }) => [alto?.abajo, alto?.arriba]);
  expect(altos(true)).toEqual([
    [5, 35],
    [-15, 15],
  ]);
  expect(altos(false)).toEqual([[-15, 35]]);
});
