/*
 * Paints made-up lines glyph by glyph, as a listing set in columns comes out, and checks what
 * LetraALetra.poner and juntarSueltas read back. The painter gives both the loose glyphs and one
 * spaced-out chunk for the line; the helpers after it turn underscores into rules and hand
 * everything to a new reader. That reader learns its columns from the lines of the one call, so a
 * case must bring enough words to measure.
 */
import { expect, test } from "vitest";
import type { Raya } from "../dibujos/trazados.ts";
import { DE_COLUMNAS } from "../trozo.ts";
import { juntarSueltas, LetraALetra } from "./letraALetra.ts";

/**
 * At size 10 this is 0.6 of the letter size, within the 0.55 to 0.75 that the reader accepts as a
 * column.
 */
const COLUMNA = 6;
const anchoDe = (letra: string): number =>
  letra === "_" ? 3.6 : /[ilt.,;()]/.test(letra) ? 3 : letra === "s" ? 4 : /[mw]/.test(letra) ? 8 : 5;

/**
 * Un renglón como lo escribe LaTeX: lo que le sobra a cada palabra en sus columnas se reparte entre sus letras y sus dos
 * extremos. Los guiones bajos son rayas. Si no va en columnas, cada letra sigue a la de antes.
 */
function pintar(
  texto: string,
  renglon: number,
  enColumnas = true,
  palabras = /[a-z_]\w*|\d+|\S/gi,
  anchoDeLetra = anchoDe,
) {
  // Consecutive lines, 12 apart at size 10, are neighbours and can lend each other their verdict;
  // skipping one number (24) already separates them.
  const y = 700 - 12 * renglon;
  const letras = Array.from(texto.matchAll(palabras), ({ 0: palabra, index }) => {
    const anchos = Array.from(palabra, anchoDeLetra);
    const suma = anchos.reduce((a, b) => a + b);
    // «while» measures 8+5+3+3+5 = 24 of its 30, so the 6 left over make six gaps of 1. The reader
    // undoes it: (28 + 2·1) / 5 = 6.
    const hueco = enColumnas ? (palabra.length * COLUMNA - suma) / (palabra.length + 1) : 0;
    let x = 50 + index * (enColumnas ? COLUMNA : 5) + hueco;
    return Array.from(palabra, (str, i) => {
      const letra = { str, width: anchos[i]!, transform: [10, 0, 0, 10, x, y] };
      x += anchos[i]! + hueco;
      return letra;
    });
  }).flat();
  const [primera, ultima] = [letras[0]!, letras.at(-1)!];
  // The real spaces are lost here and a false one follows each letter, so only the positions tell
  // where words end.
  const trozo = {
    str: texto.replace(/\s+/g, "").split("").join(" "),
    width: ultima.transform[4]! + ultima.width - primera.transform[4]!,
    transform: primera.transform,
    fontName: "normal",
  };
  return { letras, trozo };
}

/**
 * The reader extends such a rule 0.06 of the size to the left, which gives back the 3.6 that «_»
 * occupies.
 */
const leer = (...renglones: readonly ReturnType<typeof pintar>[]) =>
  leerConRayas((x, y) => ({ x: x + 0.6, fin: x + 3.6, abajo: y, arriba: y + 0.4 }), renglones);

function leerConRayas(rayaDe: (x: number, y: number) => Raya, renglones: readonly ReturnType<typeof pintar>[]) {
  const letras = renglones.flatMap((renglon) => renglon.letras);
  const rayas = letras.flatMap(({ str, transform: [, , , , x, y] }) => (str === "_" ? [rayaDe(x!, y!)] : []));
  return new LetraALetra().poner(
    renglones.map(({ trozo }) => trozo),
    letras.filter(({ str }) => str !== "_"),
    rayas,
  );
}

test("un programa que LaTeX escribe en columnas conserva sus espacios y sus guiones bajos, y las frases no lo son", () => {
  // «80h» and «año» are painted in pieces, «80» and «h», «a», «ñ» and «o», the same cuts that
  // partesDe makes.
  const programa = ["while (total_final) {", "  x = 1;", "  add 80h, año", "  suma(total_final, mitad);", "}"];
  const frase = "El programa suma los totales";
  const leido = leer(pintar(frase, 0, false), ...programa.map((texto, i) => pintar(texto, i + 3)));
  expect(leido.slice(1).map(({ str }) => str)).toEqual(programa.map((texto) => texto.trim()));
  expect(leido.map(({ fontName }) => fontName === DE_COLUMNAS)).toEqual([false, true, true, true, true, true]);
  // The indent is not in the text but in the position: two columns of 6 after 50.
  expect(leido[2]!.transform[4]).toBeCloseTo(50 + 2 * COLUMNA);
});

test("la flecha pequeña con que un renglón sigue en el de debajo no cambia lo que ocupan sus columnas", () => {
  const programa = ["while (total_final) {", "suma(total_final, mitad,↙", "otra);"];
  const renglones = programa.map((texto, i) => pintar(texto, i));
  const flecha = renglones[1]!.letras.at(-1)!;
  // The size is read from the last printable ASCII sign, here the comma; taken from the arrow it
  // would be 5, which has no column.
  flecha.transform = flecha.transform.with(0, 5).with(3, 5);
  expect(leer(...renglones).map(({ str }) => str)).toEqual(programa);
});

test("el nombre que va delante de un correo en letra de máquina, que es menor, no pierde sus espacios", () => {
  const programa = ["while (total_final) {", "suma(total_final, mitad)"].map((texto, i) => pintar(texto, i));
  const [nombre, correo] = [pintar("Universidad Central", 2, false), pintar("final mitad total resto otra", 2)];
  const letras = [
    ...nombre.letras.map((letra) => ({ ...letra, transform: letra.transform.with(0, 12).with(3, 12) })),
    ...correo.letras.map((letra) => ({ ...letra, transform: letra.transform.with(4, letra.transform[4]! + 200) })),
  ];
  // The five words of the address outvote the two of the name, so it is the larger letter, 12
  // against 10, that leaves the chunk untouched.
  expect(leer(...programa, { letras, trozo: nombre.trozo }).at(-1)).toBe(nombre.trozo);
});

test("el guion bajo que imita al de Times es de su nombre, aunque su raya esté algo corrida", () => {
  const programa = ["while (total) {", "mitad = final;", "suma_total &) {"];
  const renglones = programa.map((texto, i) =>
    pintar(texto, i, true, undefined, (letra) => (letra === "_" ? 5 : anchoDe(letra))),
  );
  // Shifted by 0.4, the gaps beside «_» miss the average by more than the usual 0.32, and pass
  // only because pairs with «_» are allowed 1.
  const leido = leerConRayas((x, y) => ({ x: x - 0.4, fin: x + 4.6, abajo: y - 1, arriba: y - 1 }), renglones);
  expect(leido.map(({ str }) => str)).toEqual(programa);
});

test("en R, el guion bajo de un nombre lleva su hueco a cada lado, y el nombre sigue entero", () => {
  const programa = ["modelo <- ajuste(datos)", "resto_final[1] <- media_final[1] + sd(resto_final)"];
  // Between «resto» and «_» there is 1.33 + 1.2 = 2.53, still under the 3 that would split the
  // name in two.
  const leido = leer(...programa.map((texto, i) => pintar(texto, i, true, /[a-z]+|\d+|\S/g)));
  expect(leido.map(({ str }) => str)).toEqual(programa);
});

test("un nombre largo con guiones bajos no hace un programa de la frase en la que va", () => {
  const programa = ["while (total_final) {", "suma(total_final, mitad);", "}"].map((texto, i) => pintar(texto, i + 3));
  const frase = pintar("Cuando pasa esto sale", 0, false);
  const nombre = pintar(`${" ".repeat(20)}fin_de_la_linea_muy_larga`, 0, true, /[a-z]+|\S/g);
  const letras = [...frase.letras, ...nombre.letras];
  const trozo = { ...frase.trozo, width: 265, str: `${frase.trozo.str} ${nombre.trozo.str}` };
  // Five pieces of the name fit the columns and would beat the four words of the sentence; counted
  // as one vote, they lose.
  expect(leer({ letras, trozo }, ...programa)[0]!.fontName).toBe("normal");
});

test("un programa corto también dice en qué columnas va, y un título con las letras separadas no es de ninguno", () => {
  // Each program has just the three measurable words required: «def» and two «return», or «for»
  // and two «int».
  for (const programa of [
    ["def f(n):", "return n*f(n)", "return 1"],
    ["for (int i = 0;", "int x = i;"],
  ]) {
    expect(leer(...programa.map((texto, i) => pintar(texto, i))).map(({ str }) => str)).toEqual(programa);
  }
  // These are painted in columns too, but three capitals are never measured, so no column is
  // learnt.
  const titulo = ["QUE SER", "HAY DOS QUE SER"];
  const leido = leer(...titulo.map((texto, i) => pintar(texto, i)));
  expect(leido.some(({ fontName }) => fontName === DE_COLUMNAS)).toBe(false);
});

test("la tilde que en un programa se pinta justo encima de su letra no parte su renglón", () => {
  const resto = pintar("if (n mod j) == 0:", 1);
  const letra = resto.letras.find(({ str }) => str === "o")!;
  // The accent shares its letter's x, which still continues the line. It leaves «od» as a word of
  // its own, which must not vote: it would tie with «if», and a tie is not a majority.
  const letras = resto.letras.toSpliced(resto.letras.indexOf(letra), 0, { ...letra, str: "´" });
  const trozo = { ...resto.trozo, str: letras.map(({ str }) => str).join(" ") };
  const programa = ["while (total) {", "  suma(total);", "}"].map((texto, i) => pintar(texto, i + 2));
  expect(leer({ letras, trozo }, ...programa)[0]!.str).toBe("if (n mód j) == 0:");
});

test("los números que salen de un programa conservan sus columnas", () => {
  const programa = ["while (total_final) {", "  suma(total_final, mitad);", "}"].map((texto, i) => pintar(texto, i));
  const salida = ["10   20   30", "40    5   60"].map((texto, i) => pintar(texto, i + 9));
  // Short numbers don't vote, so whole spaces between them decide. The first of each line is taken
  // for a line number and comes out apart.
  expect(
    leer(...programa, ...salida)
      .slice(-4)
      .map(({ str }) => str),
  ).toEqual(["10", "20   30", "40", "5   60"]);
});

test("el número de un renglón no es de su programa", () => {
  const numerado = ["12  while (final) {", "13    total(mitad);"].map((texto, i) => pintar(texto, i));
  const salida = pintar("0006179775281", 9); // un número tan largo no cuenta renglones
  expect(leer(...numerado, salida).map(({ str }) => str)).toEqual([
    "12",
    "while (final) {",
    "13",
    "total(mitad);",
    "0006179775281",
  ]);
});

test("las letras sueltas de un rótulo se juntan, y las de una frase no", () => {
  const trozos = (
    [
      ["h a l l a r", 30],
      ["L, a y b. L es el tono", 85],
      ["a b c d", 32],
      ["V F V", 20],
      ["a. A, U, C y G", 58],
      ["on C es el", 43.5],
      ["(pick COORD GEOM G V E F P VI EI FI)", 175],
      ["\\ l e t \\cuenta@total", 90],
    ] as const
  ).map(([str, width]) => ({ str, width, fontName: "normal", transform: [10, 0, 0, 10, 50, 700] }));
  // Six letters may take up to 39, and «hallar» takes 30; four may take 26, and «a b c d» takes
  // 32. «on C es el» would fit, but has more pairs than single letters.
  expect(juntarSueltas(trozos).map(({ str }) => str)).toEqual([
    "hallar",
    "L, a y b. L es el tono",
    "a b c d",
    "V F V",
    "a. A, U, C y G",
    "on C es el",
    "(pick COORD GEOM G V E F P VI EI FI)",
    "\\let\\cuenta@total",
  ]);
  // Las de una fórmula de Writer llevan algo pegado.
  const [siglas, clave] = [trozos[3]!, { ...trozos[0]!, str: "k", transform: [6, 0, 0, 6, 70.5, 697] }];
  // The subscript starts 0.5 after the end of «V F V», within 1.5, so the wider limit for initials
  // applies: 20 is under 22.5.
  expect(juntarSueltas([siglas, clave])[0]!.str).toBe("VFV");
});

test("en letra de máquina, una sola palabra dice lo que ocupa cada columna", () => {
  // «while» is the only word measured in the first program; equal widths for letters as unlike as
  // «w» and «i» make up for the missing ones.
  for (const programa of [["while ( i <= n )", "a = i ;"], ["set.seed(910)"]]) {
    const leido = leer(...programa.map((texto, i) => pintar(texto, i, true, undefined, () => 5)));
    expect(leido.map(({ str }) => str)).toEqual(programa);
  }
});

test("una fórmula que repite «cosx», con sus letras apartadas, no es un programa", () => {
  for (const textos of [
    ["y = cosx", "cosx + cosx"],
    ["xy = nmr", "mnr + nmr"],
    ["xy = ekz", "eky + ekz"],
  ]) {
    const formulas = textos.map((texto, i) => pintar(texto, i));
    // «cosx» gives a column of 6 three times, but it is one word repeated; «ekz» and «eky» differ
    // in a single letter, which doesn't count as another word.
    expect(leer(...formulas).map(({ fontName }) => fontName)).toEqual(["normal", "normal"]);
  }
  // Con «sin» tampoco, que no dice lo mismo.
  const apartadas = ["cos", "cos", "sin", "cos"].map((texto, i) => {
    // With 0.8 between letters, «cos» claims a column of 5.73, a believable one, while «sin»
    // claims 5.07 and so can't back it as a second word.
    const { letras, trozo } = pintar(texto, i, false);
    const sueltas = letras.map((letra, j) => ({
      ...letra,
      transform: letra.transform.with(4, letra.transform[4]! + 0.8 * j),
    }));
    return { letras: sueltas, trozo };
  });
  expect(leer(...apartadas).map(({ fontName }) => fontName)).toEqual(Array(4).fill("normal"));
});
