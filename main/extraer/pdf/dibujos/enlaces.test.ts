/*
 * Checks how escribirEnlaces turns the lines drawn between atoms into bond characters inside the
 * text. The helpers place text and lines around the same height of 700, so their offsets can be
 * compared directly. Calls go through leer or leerCon, which sort the lines into straight and
 * slanted and give back the joined text with the number of straight lines left over. A zero there
 * means the molecule used them up, while a positive count means they stay on the page as ordinary
 * rules.
 */
import { expect, test } from "vitest";
import type { Dibujado } from "./dibujos.ts";
import { escribirEnlaces } from "./enlaces.ts";
import { estaInclinada, type Raya } from "./trazados.ts";

/**
 * Each character is half the size wide, so «CH» at 50 ends at 60; the bonds below are placed to
 * fit in such gaps.
 */
const trozo = (str: string, x: number, y = 0, tam = 10) => ({
  str,
  width: (str.length * tam) / 2,
  transform: [tam, 0, 0, tam, x, 700 + y],
});
/**
 * Without arriba the line is flat; with x equal to fin it is upright.
 */
const raya = (x: number, fin: number, abajo: number, arriba = abajo): Raya => ({
  x,
  fin,
  abajo: 700 + abajo,
  arriba: 700 + arriba,
});
/** Los lados de un hexágono que tiene una esquina en (x, y) y otra al otro lado, a su altura. */
const anillo = (x: number, y: number): readonly Raya[] => [
  ...[26, -26].map((alto) => raya(x + 15, x + 45, y + alto)),
  ...[x, x + 45].flatMap((desde) =>
    [0, -26].map((bajo) => ({ ...raya(desde, desde + 15, y + bajo, y + bajo + 26), baja: (desde === x) === bajo < 0 })),
  ),
];
/**
 * Takes the same corner as anillo. The hexagon spans x to x + 60, so this circle of 40 shares its
 * centre at x + 30.
 */
const redondel = (x: number, y: number) => ({ x: x + 10, y: 700 + y - 20, ancho: 40, alto: 40 });
const leerCon = (
  todas: readonly Raya[],
  redondeles: readonly unknown[],
  ...trozos: readonly ReturnType<typeof trozo>[]
) => {
  // Slanted lines are passed separately, and only the straight ones left over are counted: an
  // unused hexagon therefore counts 2, not 6.
  const [rayas, inclinadas] = [todas.filter((una) => !estaInclinada(una)), todas.filter(estaInclinada)];
  const [escritos, { rayas: quedan }] = escribirEnlaces(trozos, {
    rayas,
    inclinadas,
    redondeles,
    torcidos: [],
    flechas: new Map(),
  } as unknown as Dibujado);
  return [escritos.map(({ str }) => str).join(""), quedan.length];
};
const leer = (rayas: readonly Raya[], ...trozos: readonly ReturnType<typeof trozo>[]) => leerCon(rayas, [], ...trozos);

test("los enlaces dibujados de una molécula se escriben, con lo que cada átomo lleva encima o debajo", () => {
  // Two parallel strokes 2 apart between the same atoms make one double bond.
  const doble = [raya(66, 88, 2.5), raya(66, 88, 4.5)];
  expect(leer(doble, trozo("CH", 50), trozo("2", 61, -2, 7), trozo("CH", 90))).toEqual(["CH2=CH", 0]);
  expect(leer(doble, trozo("CH2", 50), trozo("Ch", 90))).toEqual(["CH2=Ch", 0]);
  // En una molécula pequeña, entre dos letras apenas se ve la raya.
  expect(leer([raya(66, 67.5, 2.5)], trozo("CH3", 50), trozo("OH", 68.5))).toEqual(["CH3–OH", 0]);
  // The upright pair at 81.5 and 83.5 rises from the «C» to the «O» at 30, so the oxygen becomes a
  // branch in parentheses instead of the next link in the chain.
  const cetona = [raya(62, 78, 2.5), raya(87, 103, 2.5), raya(81.5, 81.5, 9, 28), raya(83.5, 83.5, 9, 28)];
  const oxigeno = trozo("O", 80, 30);
  expect(leer(cetona, trozo("CH", 50), trozo("C", 80), oxigeno, trozo("CH", 105))).toEqual(["CH–C(=O)–CH", 0]);
});

test("la raya de un quebrado o la que no va entre dos átomos no es un enlace", () => {
  const quebrado = [trozo("A", 50), trozo("x", 62, 8), trozo("2", 62, -8), trozo("B", 72)];
  // The rule has «x» above and «2» below, so it stays as a fraction bar.
  expect(leer([raya(57, 70, 2.5)], ...quebrado)).toEqual(["Ax2B", 1]);
  expect(leer([raya(62, 78, 2.5)], trozo("de", 50), trozo("a", 80))).toEqual(["dea", 1]);
  // Both letters are atoms and the stroke does join them, but one upright stroke between two
  // stacked letters is not enough.
  expect(leer([raya(52, 52, 9, 28)], trozo("C", 50), trozo("O", 50, 30))).toEqual(["CO", 1]);
});

test("la punta de la flecha de una reacción no es un enlace doble de la molécula a la que llega", () => {
  const flecha = raya(50, 65, 3.4);
  // Both barbs meet the shaft at (65, 3.4), one from above and one from below. The flag baja marks
  // a line that falls from left to right.
  const punta = [{ ...raya(61.5, 65, 3.4, 4.4), baja: true }, { ...raya(61.5, 65, 2.4, 3.4) }];
  const rayas = [flecha, ...punta, raya(86, 94, 3)];
  const trozos = [trozo("CH3", 70), trozo("COOH", 95)];
  // The key of flechas is the same object that is in rayas, as a Map finds objects by identity.
  const dibujado = { rayas, inclinadas: punta, redondeles: [], torcidos: [], flechas: new Map([[flecha, "→"]]) };
  const [escritos] = escribirEnlaces(trozos, dibujado as unknown as Dibujado);
  expect(escritos.map(({ str }) => str).join("")).toBe("CH3–COOH");
});

test("una rama entera va entre paréntesis donde cuelga, y no corta la cadena ni parece que la siga", () => {
  const cadena = [
    trozo("1. CH3", 35),
    trozo("C", 80),
    trozo("CH3", 80, 30),
    trozo("CH2", 80, -30),
    trozo("CH3", 110, -30),
  ];
  // In order: the two bonds of the main chain, the branch upwards, the branch downwards, and the
  // bond inside the lower branch. The upper branch is written first, and the text around the
  // molecule is kept.
  const enlaces = [
    raya(67, 78, 2.5),
    raya(87, 103, 2.5),
    raya(82, 82, 9, 28),
    raya(82, 82, -21, -2),
    raya(97, 108, -27.5),
  ];
  expect(leer(enlaces, ...cadena, trozo("CHO, que es", 105))).toEqual(["1. CH3–C(–CH3)(–CH2–CH3)–CHO, que es", 0]);
  const inclinados = [
    raya(67, 78, 2.5),
    { ...raya(87, 98, 8, 19) },
    { ...raya(89, 100, 6.5, 17.5) },
    { ...raya(87, 98, -14, -3), baja: true },
  ];
  const acido = [trozo("CH3", 50), trozo("C", 80), trozo("O", 99, 17), trozo("OH", 99, -20)];
  expect(leer(inclinados, ...acido)).toEqual(["CH3–C(=O)–OH", 0]);
});

test("de un anillo sólo se escribe el de benceno que cuelga de un enlace; los demás faltan, y se dice", () => {
  const eter = [trozo("CH3", 50), trozo("O", 80)];
  // The second bond ends at 110, exactly on the left corner of the ring.
  const enlaces = [raya(67, 78, 2.5), raya(87, 110, 2.5), ...anillo(110, 2.5)];
  expect(leerCon(enlaces, [redondel(110, 2.5)], ...eter)).toEqual(["CH3–O–C6H5", 0]);
  expect(leerCon(enlaces, [], ...eter)).toEqual(["CH3–O–[fórmula]", 0]);
  // This bond leaves from the opposite corner, 110 + 60 = 170. A ring in the middle of a chain
  // replaces the whole molecule with the mark, even with its circle.
  const conOtro = [...enlaces, raya(170, 190, 2.5)];
  expect(leerCon(conOtro, [redondel(110, 2.5)], ...eter, trozo("CH3", 192))).toEqual(["[fórmula]", 0]);
  const cetona = [87, 170].flatMap((x) => [1.5, 3.5].map((alto) => raya(x, x + 23, alto)));
  expect(leer([...cetona, ...anillo(110, 2.5)], trozo("O", 80), trozo("O", 195))).toEqual(["[fórmula]", 0]);
  const solo = anillo(110, 2.5);
  expect(leerCon(solo, [redondel(110, 2.5)], trozo("a)", 90))).toEqual(["a)C6H6", 0]);
  expect(leerCon(solo, [], trozo("Un hexágono", 20))).toEqual(["Un hexágono", 2]);
  // En una página sin nada escrito, o con una letra que dice medir kilómetros, tampoco se cae ni se queda colgado.
  expect(leerCon(solo, [redondel(110, 2.5)])).toEqual(["", 2]);
  // A size of a million must not make the work grow with the width of the text.
  const enorme = { ...trozo("a)", 90, 0, 1e6), width: 1e6 };
  expect(leerCon(solo, [redondel(110, 2.5)], enorme)).toEqual(["a)C6H6", 0]);
});

test("lo que va pegado a una molécula, antes o después, no es suyo, y «H3C» se lee aunque se pinte primero su «C»", () => {
  // Three parallel strokes give the triple bond. The «N» is the last letter of its piece and the
  // first of the next, so both pieces must be split to leave out «es» and the comma.
  const nitrogeno = [1, 3, 5].map((alto) => raya(62, 78, alto));
  const [uno, dos] = [trozo("es N", 41), trozo("N, H", 80)];
  expect(leer([...nitrogeno, raya(102, 118, 2.5)], uno, dos, trozo("Cl.", 120))).toEqual(["es N≡N, H–Cl.", 0]);
  // Un grupo funcional lleva delante el enlace que lo une a lo que sea.
  expect(leer([raya(77, 88, 2.5)], trozo("Grupo", 50), trozo("OH", 90))).toEqual(["Grupo–OH", 0]);
  // The «C» comes first in the list, but the «H» at 51 and the «3» at 56 are to its left, and
  // position must win over painting order.
  const cadena = [trozo("C", 60), trozo("H", 51), trozo("3", 56, -2, 7), trozo("CH2", 85), trozo("CH3", 120)];
  const dosEnlaces = [raya(67, 83, 2.5), raya(102, 118, 2.5)];
  expect(leer(dosEnlaces, ...cadena)).toEqual(["H3C–CH2–CH3", 0]);
  const conComa = [trozo("CH3", 50), trozo("O", 85), trozo("CH", 120), trozo("3", 130, -2, 7), trozo(", y", 133.5)];
  expect(leer([raya(67, 83, 2.5), raya(92, 118, 2.5)], ...conComa)).toEqual(["CH3–O–CH3, y", 0]);
});

test("el anillo o el borde de una tabla que hay justo debajo de una molécula no son suyos", () => {
  // The ring's top side is at 28.5, only 4.5 below this baseline, yet no bond joins them.
  const acido = [trozo("CH3", 110, 33), trozo("COOH", 145, 33)];
  const enlace = raya(127, 143, 35.5);
  expect(leer([enlace, ...anillo(110, 2.5)], ...acido)).toEqual(["CH3–COOH[fórmula]", 0]);
  // Three upright pieces placed end to end, from -30 to 30, form one long border and not a bond to
  // the letters above.
  const borde = [0, -20, -40].map((y) => raya(115, 115, y + 10, y + 30));
  expect(leer([enlace, ...borde], ...acido)).toEqual(["CH3–COOH", 3]);
});

test("se avisa si en un renglón el «cis» se lee como el «trans», o si a un carbono le falta un enlace", () => {
  const mirar = (
    rayas: readonly Raya[],
    inclinadas: readonly Raya[],
    ...trozos: readonly ReturnType<typeof trozo>[]
  ) => {
    const dibujado = { rayas, inclinadas, redondeles: [], torcidos: [], flechas: new Map() } as unknown as Dibujado;
    const [escritos, { moleculasDudosas }] = escribirEnlaces(trozos, dibujado);
    return [escritos.map(({ str }) => str).join(""), moleculasDudosas];
  };
  const ramas = [raya(47, 58, 8, 19), raya(47, 58, -14, -3), raya(92, 103, 8, 19), raya(92, 103, -14, -3)];
  // The upper left and lower right branches fall from left to right; the other two rise.
  const inclinadas = ramas.map((una, i) => ({ ...una, baja: i === 0 || i === 3 }));
  const eteno = (...textos: readonly string[]) => {
    // The texts go upper left, lower left, upper right, lower right. Those on the left are shifted
    // by their own width so that they end at 46, next to their branch.
    const lados = textos.map((texto, i) => trozo(texto, i < 2 ? 46 - 5 * texto.length : 104, i % 2 ? -20 : 17));
    return mirar([raya(67, 83, 1.5), raya(67, 83, 3.5)], inclinadas, trozo("C", 60), trozo("C", 85), ...lados);
  };
  // Each carbon holds two different groups, so the flat text loses which side they are on. With
  // two «H» on one carbon, as in the next case, there is nothing to confuse.
  expect(eteno("H", "H3C", "H", "CH3")).toEqual(["H3C–C(–H)=C(–H)–CH3", true]);
  expect(eteno("H", "H", "H", "CH3")).toEqual(["H–C(–H)=C(–H)–CH3", false]);
  const dos = [raya(67, 83, 2.5), raya(97, 113, 2.5)];
  // The middle «CH» has one hydrogen and two bonds, three of the four that carbon needs, so the
  // text is written but marked as doubtful.
  expect(mirar(dos, [], trozo("CH3", 50), trozo("CH", 85), trozo("CH3", 115))).toEqual(["CH3–CH–CH3", true]);
  const suyos = [raya(67, 83, 2.5), raya(92, 113, 2.5)];
  // A bare «C» with two single bonds is not written at all, and the mark that replaces it needs no
  // further warning.
  expect(mirar(suyos, [], trozo("CH3", 50), trozo("C", 85), trozo("CH3", 115))).toEqual(["[fórmula]", false]);
});

test("unas letras unidas por rayas que no son átomos se quedan donde están", () => {
  const arbol = [raya(62, 78, 2.5), raya(84, 84, 9, 28)];
  expect(leer(arbol, trozo("SI", 51), trozo("NO", 80), trozo("C", 80, 30))).toEqual(["SINOC", 2]);
  // Two valid atoms are not enough: one joined text that is not an atom leaves the whole group and
  // its lines untouched.
  expect(leer(arbol, trozo("CH", 51), trozo("CH", 80), trozo("Raíz", 80, 30))).toEqual(["CHCHRaíz", 2]);
});
