/*
 * Feeds invented paths to LetrasTrazadas and loose text pieces to conLasDeTexto, then compares the
 * strings, positions and heights that come out. A path is faked with what the lookup reads: its
 * starting point, its length and, when those are shared, the number a third of the way along; the
 * rest is filler. Each test builds its own instance because the size of the last letter is
 * remembered, so the order of the calls decides whether an unknown path is accepted.
 */
import { expect, test } from "vitest";
import { armarSignos } from "../signos/signosDeTex.ts";
import { conLasDeTexto, LetrasTrazadas } from "./letrasTrazadas.ts";
import type { Trazado } from "./trazados.ts";

/** Por dónde empieza, cuántos números lo hacen y lo que ocupa. */
type Dibujo = readonly [x: number, y: number, largo: number, caja: readonly number[]];
/**
 * The first three numbers form the lookup key, so «52 289 380» must match the table exactly. The
 * box is in thousandths of the letter size.
 */
const [X, UNO, CERO, ABRE]: readonly Dibujo[] = [
  [52, 289, 380, [29, -11, 527, 442]],
  [213, 578, 169, [87, 0, 421, 666]],
  [96, 585, 183, [39, -22, 460, 666]],
  [758, -1237, 139, [237, -1249, 758, 1750]],
];

test("las letras de una fórmula que es un dibujo se reconocen por su trazado, y las que no, se echan en falta", () => {
  const letras = new LetrasTrazadas();
  // The 2 in fourth place marks a curve, without which an unknown path is refused. A width of 12.2
  // against a height of 12 stays within the 20% of distortion allowed.
  const trazar = ([x, y, largo, caja]: Dibujo, donde: number, seRellena = true, alto = 0.012) => {
    const pasos = [0, x, y, 2, ...Array<number>(largo - 4).fill(1)];
    return letras.poner([0, [pasos], caja] as unknown as Trazado, [0.0122, 0, 0, alto, donde, 700], seRellena);
  };
  // La barra de un determinante se estira a lo alto.
  const barra = new LetrasTrazadas();
  // 12 wide by 40 high is far beyond that distortion, so only a sign that may stretch gets
  // through. Its foot falls at 700 − 249 × 0.04 = 690.04.
  const estirada = [0, [[0, 139, -249, 2, ...Array<number>(43).fill(1)]], [119, -249, 159, 750]] as unknown as Trazado;
  expect(barra.poner(estirada, [0.012, 0, 0, 0.04, 50, 700], true)).toBe(true);
  expect(barra.enteras).toMatchObject([{ str: "|", alto: { abajo: 700 - 9.96, arriba: 730 } }]);
  // En una página apaisada, las rayas de una casilla.
  expect(letras.poner([0, [[0, 1, 1, 1, 9, 9]]] as unknown as Trazado, [0, 1, -1, 0, 0, 0], false)).toBe(false);
  // The order matters: the list dot comes before any letter has set the size, so it is refused,
  // while the unknown path at 110 is accepted because it shares the size of those before it.
  const esNuestra = [
    trazar([44, 464, 116, [38, 461, 44, 467]], 20), // el punto de una lista
    trazar(X!, 50),
    trazar(X!, 50, false), // su borde
    trazar(UNO!, 70),
    trazar(CERO!, 76.1),
    trazar(ABRE!, 90),
    trazar([69, 544, 16, [69, 544, 430, 590]], 104), // la raya de «x̄»
    trazar([572, 704, 639, [14, -17, 1035, 717]], 107), // la «ℒ» de Laplace
    trazar([1, 2, 30, [0, 0, 500, 500]], 110),
    trazar(X!, 130, true, 0.5), // estirada, no es ninguna
  ];
  expect(esNuestra).toEqual([false, true, true, true, true, true, true, true, true, false]);
  // The border adds no second «x». The «1» ends at 70 + 0.0122 × 508 ≈ 76.2 and the «0» starts at
  // 76.1, so they join.
  expect(letras.enteras.map(({ str, transform, alto }) => [str, transform[4], alto])).toEqual([
    ["x", 50, undefined],
    ["10", 70, undefined],
    ["(", 90, { abajo: 700 - 14.988, arriba: 721 }],
    ["¯", 104, undefined],
    ["L", 107, undefined],
    ["\ufffd", 110, undefined],
  ]);
});

test("«⌈» y «⌊», que se empiezan a trazar igual, no se confunden ni se pierden", () => {
  const letras = new LetrasTrazadas();
  for (const [i, tercio] of [711, 191].entries()) {
    // The path has 117 numbers, and 117 / 3 = 39 is the index that tells the two signs apart.
    const pasos = [0, 174, 734, 2, ...Array<number>(113).fill(1)].with(39, tercio);
    const trazado = [0, [pasos], [174, -251, 422, 750]] as unknown as Trazado;
    expect(letras.poner(trazado, [0.0122, 0, 0, 0.0122, 50 + 20 * i, 700], true)).toBe(true);
  }
  expect(letras.enteras.map(({ str }) => str)).toEqual(["⌈", "⌊"]);
});

test("un número con su coma o su punto es uno solo, y dos separados por una coma, no", () => {
  const letras = new LetrasTrazadas();
  const trazar = ([x, y, largo, caja]: Dibujo, donde: number) => {
    const pasos = [0, x, y, 2, ...Array<number>(largo - 4).fill(1)];
    letras.poner([0, [pasos], caja] as unknown as Trazado, [0.01, 0, 0, 0.01, donde, 700], true);
  };
  const [punto, coma]: readonly Dibujo[] = [
    [78, 60, 60, [78, 0, 199, 120]],
    [78, 35, 160, [78, -194, 210, 121]],
  ];
  // «0.1», «0,1» y «0, 1», que deja un hueco detrás de la coma.
  for (const [donde, signo, hueco] of [
    [50, punto!, 0],
    [100, coma!, 0],
    [150, coma!, 1.67],
  ] as const) {
    trazar(CERO!, donde);
    trazar(signo, donde + 5);
    // Without the extra gap the «1» starts within 0.12 of the size from the comma's end. With 1.67
    // more, it starts at 159.45 after an end at 157.88: 0.157 of the size, too far to join.
    trazar(UNO!, donde + 7.78 + hueco);
  }
  expect(letras.enteras.map(({ str }) => str)).toEqual(["0.1", "0,1", "0,", "1"]);
});

test("la llave de un sistema de tres ecuaciones, que se traza a trozos, es una sola y llega hasta la última", () => {
  const letras = new LetrasTrazadas();
  // The middle piece comes last, though it sits between the other two. The top is 711.7 + 0.0134 ×
  // 899 ≈ 723.7, and the foot 690.1 − 0.0134 × 899 ≈ 678.1.
  const trozos: readonly (readonly [...Dibujo, donde: number])[] = [
    [712, 899, 145, [383, -10, 718, 899], 711.7],
    [718, -893, 137, [384, -899, 718, 10], 690.1],
    [389, 1159, 243, [170, -660, 504, 1160], 697.5],
  ];
  for (const [x, y, largo, caja, donde] of trozos) {
    const pasos = [0, x, y, 2, ...Array<number>(largo - 4).fill(1)];
    letras.poner([0, [pasos], caja] as unknown as Trazado, [0.0134, 0, 0, 0.0134, 295.5, donde], true);
  }
  const enteras = armarSignos(letras.enteras);
  expect(enteras.map(({ str }) => str)).toEqual(["{"]);
  expect(enteras[0]!.alto!.arriba).toBeCloseTo(723.7, 1);
  expect(enteras[0]!.alto!.abajo).toBeCloseTo(678.1, 1);
});

test("la flecha de «u_OP» llega hasta la «u», aunque su raya se trace detrás de la punta", () => {
  const letras = new LetrasTrazadas();
  const trazar = (x: number, y: number, largo: number, ancho: number, donde: number) => {
    const pasos = [0, x, y, 2, ...Array<number>(largo - 4).fill(1)];
    const caja = [x, 230, 694, 270];
    return letras.poner([0, [pasos], caja] as unknown as Trazado, [ancho, 0, 0, 0.0134, donde, 479], true);
  };
  expect(trazar(56, 237, 205, 0.0134, 108)).toBe(true);
  // The line starts at 95.5 + 0.025 × 84 = 97.6, left of the tip at 108, so it lengthens the arrow
  // instead of adding a sign. The next one starts to its right and stays a minus.
  expect(trazar(84, 237, 48, 0.025, 95.5)).toBe(true);
  // La que va detrás de la flecha es un signo menos.
  expect(trazar(84, 237, 48, 0.0134, 125)).toBe(true);
  expect(letras.enteras.map(({ str, transform }) => [str, transform[4]])).toEqual([
    ["→", 97.6],
    ["−", 125],
  ]);
});

test("la letra con tilde o el «²» que una fórmula dibujada lleva como texto van entre las suyas", () => {
  const letra = (str: string, x: number, fontName: string) => ({
    str,
    width: 5,
    transform: [8, 0, 0, 8, x, 700],
    fontName,
  });
  // «m» ends at 55 and «x» at 65, where the first «á» and the «²» begin. No traced letter ends
  // near 90, so the last «á» stays with the text.
  const texto = [letra("sale", 20, "texto"), letra("á", 55, "texto"), letra("²", 65, "texto"), letra("á", 90, "texto")];
  const enOrden = conLasDeTexto(texto, [letra("m", 50, "trazada"), letra("x", 60, "trazada")]);
  expect(enOrden.map(({ str, fontName }) => `${str} ${fontName}`)).toEqual([
    "sale texto",
    "á texto",
    "m trazada",
    "á trazada",
    "x trazada",
    "² trazada",
  ]);
});

test("lo que cuelga de una letra de una fórmula dibujada y llega como texto va detrás de ella: «ℤ_𝟙𝟙», «𝔽_(𝟚^𝕟)»", () => {
  const letra = (str: string, x: number, y: number, tam: number, fontName = "texto") => ({
    str,
    width: 10,
    transform: [tam, 0, 0, tam, x, y],
    fontName,
  });
  // «𝟚» must precede «𝕟», which hangs from its end at 170. «𝟛» also touches «𝔽», but goes behind
  // the chain already there. «𝟜» is 20 below «ℤ», over the limit of 0.8 × 12 = 9.6, and stays
  // loose.
  const texto = [
    letra("tiene", 80, 700, 12),
    letra("𝟙𝟙", 60, 697, 8),
    letra("𝟚", 160, 697, 8),
    letra("𝕟", 170, 700, 6),
    letra("𝟛", 160, 705, 8),
    letra("𝟜", 60, 680, 8),
  ];
  const enOrden = conLasDeTexto(texto, [letra("ℤ", 50, 700, 12, "trazada"), letra("𝔽", 150, 700, 12, "trazada")]);
  expect(enOrden.map(({ str }) => str).join(" ")).toBe("tiene 𝟜 ℤ 𝟙𝟙 𝔽 𝟚 𝕟 𝟛");
});
