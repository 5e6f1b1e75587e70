/*
 * Checks which text line each formula sign is assigned to. Each test builds signs with a local
 * helper over medir, passes them to renglonDeCadaSigno with the text and sometimes fraction bars,
 * and compares the heights it gives back. Array order stands for paint order and matters, since
 * letters are placed without going back up a line. Signs without a font count as drawings, which
 * have no place in that order. The result is keyed by the sign objects themselves, so lookups must
 * use the same ones, and undefined means no line was assigned.
 */
import { expect, test } from "vitest";
import type { Trozo } from "../trozo.ts";
import { medir, type Signo } from "./ordenDeFormula.ts";
import { renglonDeCadaSigno } from "./renglonDeFormula.ts";

test("los paréntesis altos van en el renglón de lo que llevan dentro, y una página con miles no tarda en leerse", () => {
  const escribir = (str: string, x: number, y: number, fontName?: string) => {
    // Only signs without a font get a tall box. The box, y + 16 to y − 10, is centred at y + 3,
    // and that centre, not the baseline, is what a drawing with a box is placed by.
    const alto = fontName ? undefined : { arriba: y + 16, abajo: y - 10 };
    return medir({ str, width: 5, transform: [10, 0, 0, 10, x, y], ...(fontName && { fontName }), alto });
  };
  // Placing letters costs letters times slots: here 4000 signs with a font, and 5 slots for two
  // text lines (each line, plus the gaps above, between and below).
  const formulas = Array.from({ length: 1000 }, (_, i) => -40 * i).flatMap((y) => [
    escribir("(", 30, y),
    escribir("a", 40, y, "letra"),
    escribir(")", 50, y),
    ...[60, 70, 80].map((x) => escribir("b", x, y, "letra")),
  ]);
  const renglones = [escribir("Sea", 10, 0, "texto"), escribir("y", 10, -40, "texto")];
  const donde = renglonDeCadaSigno(formulas, renglones);
  expect(formulas.slice(0, 12).map((signo) => donde.get(signo))).toEqual([0, -40].flatMap((y) => Array(6).fill(y)));
});

test("la barra que cierra «‖a‖» va en el renglón de lo que lleva delante, y no en el de lo que hay encima de ella", () => {
  const escribir = (str: string, x: number, y: number, fontName?: string) =>
    medir({ str, width: 6, transform: [12, 0, 0, 12, x, y], ...(fontName && { fontName }) });
  const formulas = [40, 10].flatMap((y) => [
    escribir("‖", 30, y),
    escribir("a", 38, y, "letra"),
    escribir("‖", y === 40 ? 46 : 45, y),
  ]);
  const texto = [escribir("Si", 10, 40, "texto"), escribir("y", 10, 10, "texto")];
  // The lower closing bar spans 45 to 51, and this «b» at 52 lies within its reach of half a
  // letter to the right. The bar also looks back 6, to 39, so it finds the «a» ending at 44, which
  // is nearer in height. Without that look back, «b» would be its only candidate.
  const deEncima = escribir("b", 52, 40, "letra");
  const donde = renglonDeCadaSigno([...formulas, deEncima], texto);
  expect(formulas.map((signo) => donde.get(signo))).toEqual([40, 40, 40, 10, 10, 10]);
});

test("las filas de un sistema en medio de una frase van en su renglón, aunque su llave no se cierre", () => {
  const escribir = (str: string, x: number, y: number, fontName: string) =>
    medir({ str, width: 6, transform: [12, 0, 0, 12, x, y], fontName });
  // The box runs from 130 to 76, so its middle is 103 and the rows are measured from there. By
  // itself the top row, 20 above the text, would be about 20 / 12 = 1.67 letters away, past the
  // 1.35 limit. The brace must come before its rows in the array for this to apply.
  const llave = { ...escribir("{", 40, 120, "llave"), arriba: 130, abajo: 76 };
  const filas = [120, 101, 82].map((y) => escribir("x", 47, y, "letra"));
  const texto = [escribir("Si", 10, 100, "texto"), escribir("y", 55, 100, "texto")];
  const donde = renglonDeCadaSigno([llave, ...filas], texto);
  expect([llave, ...filas].map((signo) => donde.get(signo))).toEqual([100, 100, 100, 100]);
});

test("la flecha de «AP», en un quebrado, no es de lo que divide el del renglón de encima", () => {
  const escribir = (str: string, x: number, fin: number, y: number, tam = 9.5, fontName?: string) =>
    medir({ str, width: fin - x, transform: [tam, 0, 0, tam, x, y], ...(fontName && { fontName }) });
  const letras = (
    [
      ["2", 206, 218, 279],
      ["5", 210, 215, 269],
      ["AP", 205, 218, 255],
      ["v", 210, 215, 244],
    ] as const
  ).map(([str, x, fin, y]) => escribir(str, x, fin, y, 9.5, "letra"));
  // The arrow's baseline is 7 below that of «5» and 7 above that of «AP», and having no font it
  // has no paint order to settle the tie.
  const flecha = escribir("→", 205.5, 219.7, 262);
  const texto = [escribir("y es", 223, 239, 273.5, 11, "texto"), escribir("y el", 239, 255, 249, 11, "texto")];
  const rayas = [276.8, 252].map((y) => ({ x: 205.5, fin: 218.5, abajo: y, arriba: y + 0.7 }));
  const donde = renglonDeCadaSigno([...letras, flecha], texto, rayas);
  expect([...letras, flecha].map((signo) => donde.get(signo))).toEqual([273.5, 273.5, 249, 249, 249]);
});

test("un subíndice va en el renglón de su letra, aunque tenga más cerca el texto de debajo", () => {
  const escribir = (str: string, x: number, y: number, tam: number) =>
    medir({ str, width: tam / 2, transform: [tam, 0, 0, tam, x, y], fontName: "letra" });
  // The «n» is measured from its «χ», which is about 18 / 10 = 1.8 letters above the nearest text,
  // so the whole formula stays apart.
  const chi = [escribir("χ", 10, 118, 12), escribir("n", 16, 113.5, 8), escribir("=", 24, 118, 12)];
  const texto = [escribir("Comente los resultados.", 10, 146, 10), escribir("Sí, debería aceptar", 10, 100, 10)];
  expect(chi.map((signo) => renglonDeCadaSigno(chi, texto).get(signo))).toEqual([undefined, undefined, undefined]);
  // Ni lo que va debajo de un título es de él, por grande que sea.
  const punto = [escribir("0/0", 20, 581, 14)];
  // The gap to the title is 25. Divided by the title's size, 22, it would pass as 1.14 letters;
  // the smaller size, 14, makes it 1.79, over the limit of 1.35.
  const titulo = [escribir("Indeterminaciones", 10, 606, 22), escribir("Se simplifica", 30, 555, 12)];
  expect(renglonDeCadaSigno(punto, titulo).get(punto[0]!)).toBeUndefined();
  // El exponente que se pinta el último va en el de la suya, aunque esté lejos del número del ejercicio.
  const cuadrado = [escribir("x", 30, 20.5, 14.5), escribir("−2", 50, 20.5, 14.5), escribir("2", 37.25, 25.7, 10.2)];
  // The exponent starts at 37.25, exactly where «x» ends, so it is tied to «x» although «−2» was
  // painted between them. By its own height it would be about 15.7 / 10.2 = 1.54 letters from
  // «4.», too far.
  const ejercicios = [escribir("4.", 10, 10, 12), escribir("5.", 10, -30, 12)];
  expect(cuadrado.map((signo) => renglonDeCadaSigno(cuadrado, ejercicios).get(signo))).toEqual([10, 10, 10]);
  // Y el «4» de «⁴He», en una lista, cae debajo de la «V» de la fórmula de antes, pero no cuelga de ella.
  const lista = [escribir("V", 30, 26, 12.6), escribir("4", 30.4, 14.9, 8.9), escribir("He", 35, 10.4, 12.6)];
  // A subscript must sit above 26 − 0.7 × 12.6 = 17.18 to belong to «V»; the «4» is at 14.9.
  const puntos = [escribir("Uno:", 10, 26, 10.5), escribir("Dos:", 10, 10.4, 10.5)];
  expect(lista.map((signo) => renglonDeCadaSigno(lista, puntos).get(signo))).toEqual([26, 10.4, 10.4]);
  // Ni la raya de «X̄», que queda más cerca del texto de encima, se pinte antes o después que ella.
  const [raya, letra] = [escribir("¯", 39, 22.3, 14.6), escribir("X", 36, 18.5, 14.6)];
  const [flecha, detras] = [escribir("⇒", 20, 18.5, 14.6), escribir("1", 43, 16.5, 10)];
  // The accent is compared with the letters painted just before and just after it, hence both
  // orders. Alone it would be about 15.7 / 12 = 1.31 letters from «Si» and would join its line,
  // leaving «X» behind.
  for (const media of [
    [flecha, raya, letra, detras],
    [flecha, letra, raya, detras],
  ]) {
    expect(renglonDeCadaSigno(media, [escribir("Si", 10, 38, 12)]).size).toBe(0);
  }
});

test("la fórmula con la que empieza un párrafo no es un subíndice de la que lleva su título", () => {
  const escribir = (str: string, x: number, y: number, tam: number) =>
    medir({ str, width: tam / 2, transform: [tam, 0, 0, tam, x, y], fontName: "letra" });
  const texto = [escribir("-subgrupos de Sylow", 173, 712, 21), escribir("Sea", 161, 688, 11)];
  // «S» is small beside «3», but at 688 it falls below 712 − 0.7 × 25 = 694.5, the lowest a
  // subscript may sit.
  const formulas = [escribir("3", 161, 712, 25), escribir("S", 183, 688, 13.5)];
  expect([...renglonDeCadaSigno(formulas, texto).values()]).toEqual([712, 688]);
});

test("la fórmula con la que empieza un renglón no va en el de encima, si cae debajo de su texto", () => {
  const escribir = (str: string, x: number, y: number) =>
    medir({ str, width: 6 * str.length, transform: [12, 0, 0, 12, x, y], fontName: "letra" });
  const texto = [escribir(",", 50, 50), escribir("y el centro", 100, 50), escribir("Luego", 50, 3)];
  // The second formula is 14.5 / 12 = 1.21 letters below the first line, within the 1.35 limit,
  // but it lies under the comma. Between 0.8 and 1.35 such an overlap rules the line out.
  const formulas = [escribir("x = 2", 60, 50), escribir("5x + 12y", 50, 35.5)];
  expect(formulas.map((signo) => renglonDeCadaSigno(formulas, texto).get(signo))).toEqual([50, undefined]);
});

test("los extremos de una suma van en su renglón, aunque el número de su ecuación quede a la altura de uno de ellos", () => {
  const escribir = (str: string, x: number, y: number, tam: number) =>
    medir({ str, width: (str.length * tam) / 2, transform: [tam, 0, 0, tam, x, y], fontName: "letra" });
  const texto = [escribir("(5)", 558, 715, 8.5), escribir("(6)", 558, 641, 8.5)];
  // The limits are 11 and 11.7 away from the sum's baseline, inside 1.4 × 10.2 = 14.28, so they
  // are measured from the sum and not from their own heights.
  const suma = [
    escribir("⇒", 229, 634.7, 10.2),
    escribir("∑", 242, 634.7, 10.2),
    ...["i", "=", "1"].map((signo, i) => escribir(signo, 244 + 4 * i, 623.7, 7.2)),
    escribir("n", 247, 646.4, 7.2),
    ...["x", "−", "n", "μ", "=", "0"].map((signo, i) => escribir(signo, 259 + 10 * i, 634.7, 10.2)),
  ];
  const donde = renglonDeCadaSigno(suma, texto);
  expect(new Set(suma.map((signo) => donde.get(signo))).size).toBe(1);
});

test("lo más alto de un quebrado que lleva otro dentro va en el renglón de los dos", () => {
  const escribir = (str: string, x: number, y: number, tam: number) =>
    medir({ str, width: (str.length * tam) / 2, transform: [tam, 0, 0, tam, x, y], fontName: "letra" });
  const texto = [escribir("Sea", 10, 100, 11), escribir("y ya está.", 10, 60, 11)];
  const quebrado = [
    escribir("Q", 52, 90, 14),
    escribir("−C", 60, 112, 14),
    escribir("dQ", 45, 107, 10),
    escribir("dC", 45, 118, 10),
  ];
  // The short bar makes a fraction that is itself part of the top of the long one. Joined, they
  // move as one sign; «dC» alone would be about 1.8 letters above its line.
  const rayas = [
    { x: 44, fin: 75, abajo: 103.5, arriba: 104 },
    { x: 44, fin: 56, abajo: 115.5, arriba: 116 },
  ];
  expect([...renglonDeCadaSigno(quebrado, texto, rayas).values()]).toEqual([100, 100, 100, 100]);
  // La raíz del renglón de debajo no es de lo que divide, aunque caiga debajo de su raya.
  const renglones = [escribir("difieren en", 10, 345, 11), escribir("Su lado es", 10, 328.5, 11)];
  const alto = { arriba: 341.3, abajo: 326.3 };
  // A root joins a fraction only if one of the fraction's parts starts about where the root ends,
  // here 412.6. The upper «3», at 404, is too far left; the lower one, at 412, fits but is outside
  // the fraction.
  const raiz = medir({ str: "√", width: 11.4, transform: [13.3, 0, 0, 13.3, 401.2, 329.9], alto });
  const partes: readonly Signo<Trozo>[] = [
    escribir("3", 404, 340.5, 9.3),
    escribir("2π", 402, 350.3, 9.3),
    raiz,
    escribir("3", 412, 328.5, 13.3),
  ];
  const raya = { x: 401.2, fin: 411.7, abajo: 348, arriba: 348.8 };
  expect(partes.map((signo) => renglonDeCadaSigno(partes, renglones, [raya]).get(signo))).toEqual([
    345, 345, 328.5, 328.5,
  ]);
});

test("en una lista de fórmulas muy juntas cada una va en su renglón, aunque sus quebrados se pisen", () => {
  const escribir = (str: string, x: number, y: number, tam: number) =>
    medir({ str, width: tam / 2, transform: [tam, 0, 0, tam, x, y], fontName: "letra" });
  const igualA = (y: number) => [
    escribir("v", 58, y, 14.5),
    escribir("=", 69, y, 14.5),
    escribir("t", 87, y - 5.3, 10.2),
    escribir("d", 86, y + 5.2, 10.2),
  ];
  const rayas = [57, 39].map((y) => ({ x: 86, fin: 92, abajo: y + 3.3, arriba: y + 3.9 }));
  // Both text lines are over two letters away from the formulas, so the expected heights come from
  // the list itself.
  const texto = [escribir("Se definen", 28, 87, 12), escribir("y con ellas", 28, 0, 12)];
  const renglonesDe = (formulas: readonly Signo<Trozo>[]) => {
    const donde = renglonDeCadaSigno(formulas, texto, rayas);
    return formulas.map((signo) => donde.get(signo));
  };
  expect(renglonesDe([...igualA(57), ...igualA(39)])).toEqual([57, 57, 57, 57, 39, 39, 39, 39]);
  // Cada paso de una cuenta empieza por su «=».
  expect(renglonesDe([...igualA(57), ...igualA(39).slice(1)])).toEqual([57, 57, 57, 57, 39, 39, 39]);
  // El «=» de «e/f = g» se pinta antes que el quebrado que la empieza.
  const dividir = (x: number, y: number) => [escribir("f", x, y - 5.3, 10.2), escribir("e", x, y + 5.2, 10.2)];
  const dos = [...dividir(86, 57), escribir("=", 98, 39, 14.5), ...dividir(86, 39), escribir("g", 114, 39, 14.5)];
  expect(renglonesDe(dos)).toEqual([57.75, 57.75, 39, 39, 39, 39]);
  // Un sistema se pinta por columnas, y sus dos filas son de la misma fórmula.
  const [x, igual, ...quebrado] = igualA(57);
  // Painting by columns goes from 57 to 39 and back up to 57, so the rows cannot be split into
  // successive formulas and no sign gets a height.
  const [z, otro, ...debajo] = igualA(39);
  const sistema = [x!, z!, igual!, ...quebrado, otro!, ...debajo];
  expect(new Set(renglonesDe(sistema))).toEqual(new Set([undefined]));
});
