/*
 * Checks the order in which formulas from a web page are read when their rows touch, overlap or
 * are painted out of order. Cases build text fragments from hand-set coordinates, pass them to
 * leer with any fraction bars and true as third argument, and compare the resulting string. Larger
 * y means higher on the page, while array order stands for the order of painting, so the two can
 * disagree on purpose. The expected strings fix order alone: a fraction shows as numerator, then
 * denominator, with no slash. The tests share no state, and each declares its own tuple builders.
 */
import { expect, test } from "vitest";
import type { Alto } from "../trozo.ts";
import { type Escrito, leer } from "./leerDetrasDePrueba.ts";

test("en una página web muy apretada, cada signo va en su renglón aunque pise los del de encima", () => {
  // The tuple holds text, x, y, size, vertical extent and a sixth value that formula fragments
  // carry and prose fragments lack, so a new formula fragment needs it too.
  const deFormula = (texto: string, x: number, y: number, tam = 12): Escrito => [texto, x, y, tam, undefined, 10];
  const texto: Escrito[] = [
    ["Como vale", 50, 500],
    ["y tiende a", 120, 500],
    ["o a", 190, 500],
    ["para todo", 50, 482],
    [", se sigue.", 130, 482],
  ];
  const formulas = [
    deFormula("1", 103, 506, 8),
    deFormula("n", 103, 496, 8),
    deFormula("0", 175, 500),
    deFormula("x", 104, 482),
    deFormula("n", 110, 488, 8), // más cerca del quebrado de encima que de su letra
    deFormula("∈ A", 116, 482),
  ];
  // Each bar is start x, end x and height. The second, at 491, has the «n» of 496 above it and the
  // «x» of 482 below, yet the two belong to different lines and must not be taken as a fraction.
  const rayas = [
    [102, 108, 503.5],
    [104, 110, 491], // la que cubre la «x»
  ] as const;
  expect(leer([...texto, ...formulas], rayas, true)).toBe(
    "Como vale 1 n y tiende a 0 o a para todo x n ∈ A , se sigue.",
  );
  // Lo que se divide en un exponente, y el exponente de un paréntesis alto, quedan muy por encima de su renglón.
  const llenos: Escrito[] = [
    ["Se llega a", 50, 500],
    ["que es lo que se pedía.", 140, 500],
    ["y, según el enunciado,", 50, 470],
    ["para todo valor.", 200, 470],
  ];
  // The «−2» at 485 is exactly 15 from both lines, 500 and 470, so distance alone cannot place it.
  // What ties it to the lower one is the parenthesis beside it, which reaches up to 490.
  const muyAltos: Escrito[] = [
    deFormula("e", 110, 500, 12),
    deFormula("nV", 117.5, 504, 6),
    deFormula("U", 119.5, 511, 6),
    ["(", 160, 470, 12, { arriba: 490, abajo: 455 }, 10],
    deFormula("x", 167, 470),
    [")", 174, 470, 12, { arriba: 490, abajo: 455 }, 10],
    deFormula("−2", 180, 485, 8),
  ];
  // The bar at 509 separates «U» (511) from «nV» (504), so «U» is read first although «nV» is
  // painted before it and starts further left.
  expect(leer([...llenos, ...muyAltos], [[117.2, 124, 509]], true)).toBe(
    "Se llega a e U nV que es lo que se pedía. y, según el enunciado, ( x ) −2 para todo valor.",
  );
  // The arrow shares x = 100 with «A» and is 3 higher. As a combining mark it has to come after
  // its letter.
  const vectores: Escrito[] = [deFormula("A", 100, 500), deFormula("\u20d7", 100, 503, 11), deFormula("B", 142, 500)];
  expect(leer([["Sea", 80, 500], [", y ya.", 148, 500], ["Fin.", 50, 470], ...vectores], [], true)).toBe(
    "Sea A \u20d7 B , y ya. Fin.",
  );
  const cabecera: Escrito[] = [
    ["Función", 50, 500],
    ["Derivada", 150, 500],
    ["Con esto basta.", 50, 420],
  ];
  // Cells 100 apart across and 20 apart down must still be read row by row: «x 1», then «u v».
  const celdas = [deFormula("x", 50, 470), deFormula("1", 150, 470), deFormula("u", 50, 450), deFormula("v", 150, 450)];
  expect(leer([...cabecera, ...celdas], [], true)).toBe("Función Derivada x 1 u v Con esto basta.");
  const ecuaciones = [
    deFormula("=", 70, 500), // KaTeX pinta cada columna de unas ecuaciones de arriba abajo
    deFormula("=", 70, 480),
    deFormula("x", 60, 500),
    deFormula("y", 60, 480),
    deFormula("1", 80, 500),
    deFormula("2", 80, 480),
    deFormula("⇒ z", 100, 490),
  ];
  // In porFilas «⇒ z» makes a row of its own at 490, which by height alone would fall between 500
  // and 480. As it starts to the right of both rows and overlaps them vertically, the second sort
  // moves it to the end.
  expect(leer(ecuaciones, [], true)).toBe("x = 1 y = 2 ⇒ z");
  // The rows are 17 apart, so the lower limit of the first sum (495) and the upper limit of the
  // second (490) are just 5 apart. Each still goes to its nearest baseline: 495 to 500, and 490 to
  // 483.
  const sumas = [500, 483].flatMap((y, i) => [
    deFormula("UL"[i]!, 60, y),
    deFormula("=", 70, y),
    deFormula("∑", 80, y),
    deFormula("n", 85, y + 7, 7),
    deFormula("i=1", 85, y - 5, 7),
    deFormula("Mm"[i]!, 100, y),
  ]);
  expect(leer(sumas, [], true)).toBe("U = ∑ n i=1 M L = ∑ n i=1 m");
  // Shared by the brackets of the two matrices below. It covers their outer rows, 516 and 484 in
  // one, 518 and 482 in the other.
  const alto = { arriba: 528, abajo: 480 };
  const matriz: Escrito[] = [
    ["Sea", 50, 500],
    [", entonces", 120, 500],
    ["su traza.", 50, 460],
    ["[", 80, 500, 12, alto, 10],
    ["]", 110, 500, 12, alto, 10],
    ...["5", "1", "7"].map((cifra, i) => deFormula(cifra, 88, 516 - 16 * i)),
    ...["4", "6", "3"].map((cifra, i) => deFormula(cifra, 100, 516 - 16 * i)), // el «3» queda lejos de su renglón
  ];
  // A matrix is expected by columns: «5 1 7» is the left one from top to bottom, and «4 6 3» the
  // right one.
  expect(leer(matriz, [], true)).toBe("Sea [ 5 1 7 4 6 3 ] , entonces su traza.");
  // La barra que cierra un determinante sólo tiene encima una letra del renglón de antes.
  const deBarras = { arriba: 525, abajo: 478 };
  // The «w» at x = 146 is almost above the closing bar at 148 and 11 higher than its top, 525. It
  // must stay with «Antes» and not be drawn into the determinant.
  const determinante: Escrito[] = [
    ["Antes", 50, 536],
    ["Sea", 50, 500],
    [", y su traza.", 160, 500],
    deFormula("w", 146, 536),
    ["|", 100, 500, 12, deBarras, 10],
    ["|", 148, 500, 12, deBarras, 10],
    ...[110, 130].flatMap((x, i) => [516, 500, 484].map((y) => deFormula("ab"[i]!, x, y))),
  ];
  expect(leer(determinante, [], true)).toBe("Antes w Sea | a a a b b b | , y su traza.");
  // La condición del primer trozo de una función queda muy lejos de lo que vale.
  const aTrozos: Escrito[] = [
    ["La función es:", 50, 540],
    ["Y nada más que eso.", 50, 450],
    deFormula("f =", 80, 500),
    ["{", 100, 500, 12, deBarras, 10],
    deFormula("1", 110, 512),
    deFormula("a + b + c + de", 110, 488),
    ...[512, 488].map((y) => deFormula("si", 200, y)),
  ];
  // Each «si» is paired with the value at its own height, though the first is 90 to the right of
  // its «1», because the longer second value sets the column.
  expect(leer(aTrozos, [], true)).toBe("La función es: f = { 1 si a + b + c + de si Y nada más que eso.");
  // MathJax pinta la flecha de «OP» detrás de todo, y una raíz queda lejos de la raya de su quebrado.
  const vector = [deFormula("OP", 80, 500, 13), deFormula("= 2", 100, 500, 13), deFormula("→", 87, 512, 13)];
  // The arrow is 12 above «OP», enough to count as a separate row. porFilas leaves «→» out when it
  // collects row heights, so the arrow stays with the letters at 500.
  expect(leer([["Sea", 50, 500], [", y ya.", 200, 500], ["Fin.", 50, 470], ...vector], [], true)).toBe(
    "Sea OP → = 2 , y ya. Fin.",
  );
  const conRaiz: Escrito[] = [
    ["Sale que:", 50, 780],
    ["Y ya está.", 50, 700],
    deFormula("a =", 265, 746.3, 13.4),
    deFormula("4", 335, 755.3, 13.4),
    deFormula("√26 + √37 + x", 295, 733.5, 13.4),
  ];
  // The bar at 749.3 is 6 below the baseline of the «4» but 15.8 above that of the roots, so the
  // two distances cannot be expected to match.
  expect(leer(conRaiz, [[294, 383, 749.3]], true)).toBe("Sale que: a = 4 √26 + √37 + x Y ya está.");
  const porColumnas: Escrito[] = [
    ["Sus columnas son:", 50, 560],
    ["y nada más.", 50, 450],
    ["[", 80, 500, 12, alto, 10],
    ["]", 190, 500, 12, alto, 10],
    ...[88, 134, 180].flatMap((x) => [deFormula("∣", x, 518), deFormula("∣", x, 482), deFormula("a", x, 500)]),
  ];
  // Within each column both strokes come before the «a», as they are painted, and not by height,
  // which would give 518, 500, 482.
  expect(leer(porColumnas, [], true)).toBe("Sus columnas son: [ ∣ ∣ a ∣ ∣ a ∣ ∣ a ] y nada más.");
});

test("en una página web, las frases de un cuadro sinóptico van enteras, y la primera fila de una tabla, la primera", () => {
  const deFormula = (texto: string, x: number, y: number, alto?: Alto): Escrito => [texto, x, y, 12, alto, 10];
  // This prose goes first in the input although it is lowest on the page, so a correct result
  // cannot come from keeping the input order.
  const debajo: Escrito[] = [
    ["Y eso es todo lo que hay que saber.", 50, 400],
    ["Lo demás se ve en clase.", 50, 380],
  ];
  // «cinco» starts at 121, between «í» (118) and «culos» (124), so sorting by x alone would break
  // the word. conSusPalabras joins its pieces because a height difference of 0.2 is within the 1.2
  // allowed at size 12.
  const cuadro = [
    deFormula("{", 90, 456, { arriba: 490, abajo: 440 }),
    deFormula("Son", 100, 460),
    deFormula("Art", 100, 480),
    deFormula("í", 118, 480.2),
    deFormula("culos", 124, 480),
    deFormula("cinco", 121, 460),
    deFormula("{", 156, 480, { arriba: 492, abajo: 466 }),
    deFormula("el", 166, 486),
    deFormula("la", 166, 472),
  ];
  expect(leer([...debajo, ...cuadro], [], true)).toContain("Art í culos");
  // Dos letras seguidas no son una palabra si lo de antes lleva un subíndice.
  const producto = [
    deFormula("K", 100, 460),
    ["1", 106, 458, 7, undefined, 10] as const,
    deFormula("aL", 110, 460),
    deFormula("θ", 130, 460),
    deFormula("¨", 130, 464),
  ];
  // «aL» has two letters and would pass for a continuation of «K». The «1» between them, 2 below
  // the baseline and so within the 7.2 allowed, stops the join and keeps its place.
  expect(leer([...debajo, ...producto], [], true)).toContain("K 1 aL");
  // Una letra inclinada deja más adentro su exponente, y su subíndice puede seguir mucho más allá.
  const inclinada = [
    deFormula("T", 100, 460),
    ["n", 110, 465, 8, undefined, 10] as const,
    ["i", 107.5, 457, 8, undefined, 10] as const,
    [",j,k", 112, 457, 8, undefined, 10] as const,
    deFormula("+", 134, 460),
  ];
  // By x alone the order would be «i» (107.5), «n» (110), «,j,k» (112), which cuts the subscript
  // in two. The exponent is read first and the subscript follows whole.
  expect(leer([...debajo, ...inclinada], [], true)).toContain("T n i ,j,k +");
  const tabla = [
    deFormula("inicio", 100, 470),
    deFormula("cambio", 100, 455),
    deFormula("N", 300, 485),
    deFormula("1", 300, 470),
    deFormula("x", 300, 455),
  ];
  // The anchor requires «N», which has no label to its left, to open the whole text, ahead of the
  // rows below it and of the prose.
  expect(leer([...debajo, ...tabla], [], true)).toMatch(/^N inicio 1 cambio x Y eso/);
});

test("en un desarrollo en varios renglones, un quebrado roza el de debajo sin mezclarse con él", () => {
  // The «c» under the first bar (740) and the «e» over the second (729.8) are 10.2 apart, less
  // than the letter size of 14.5, so the two equations touch. Each denominator is also painted
  // before its numerator.
  const escritos: Escrito[] = [
    ["Se despeja lo que falta de la ecuación:", 28, 787, 12],
    ["Y se sustituye en la ecuación de antes:", 28, 682, 12],
    ...(
      [
        ["x", 278, 750, 14.5],
        ["y", 278, 719.8, 14.5],
        ["=", 291, 750, 14.5],
        ["c", 307, 740, 14.5],
        ["b", 307, 760.2, 14.5],
        ["=", 291, 719.8, 14.5],
        ["f", 307, 710, 14.5],
        ["e", 307, 729.8, 14.5],
      ] as const
    ).map(([str, x, y, tam]): Escrito => [str, x, y, tam, undefined, 12]),
  ];
  const rayas = [753.6, 723.4].map((y) => [307, 315, y] as const);
  expect(leer(escritos, rayas, true)).toContain("x = b c y = e f");
  // La flecha de un vector no hace un renglón con el extremo de la integral que lo precede.
  const trabajo = (
    [
      ["W =", 260, 743.5, 13.6],
      ["∫", 293, 743.5, 13.6, { abajo: 732, arriba: 762 }],
      ["A", 296, 731.5, 9.5],
      ["B", 307, 758.5, 9.5],
      ["F", 317.5, 743.5, 13.6],
      ["\u20d7", 318, 747.3, 13.6],
      ["∑", 282, 712.8, 13.6, { abajo: 707, arriba: 726 }],
      ["a", 304, 712.8, 13.6],
      ["\u20d7", 304, 716.6, 13.6],
    ] as const
  ).map(([str, x, y, tam, alto]): Escrito => [str, x, y, tam, alto, 12]);
  // The «A» at 731.5 is the lower limit of the integral and hangs towards the «∑» below, whose top
  // is at 726, yet it must be read before «B» and «F».
  expect(leer([...escritos.slice(0, 2), ...trabajo], [], true)).toContain("W = ∫ A B F \u20d7 ∑ a \u20d7");
  // En una lista, a «dx/dl» lo toca la flecha del vector de debajo, y a «Y/s», el corchete.
  const lista = ["Primero:", "Segundo:"].map((texto, i): Escrito => [texto, 58, 682.4 - 16.5 * i]);
  const deFormula = (str: string, x: number, y: number, tam = 12.7): Escrito => [str, x, y, tam, undefined, 10];
  const [encima, debajo] = [deFormula("Y", 126, 687.6, 8.9), deFormula("s", 126, 677.9, 8.9)];
  // Keeps the fraction «Y/s» fixed and varies what lies under it, at almost the same x, where it
  // could be mistaken for part of the denominator.
  const leerLista = (...deDebajo: readonly Escrito[]) =>
    leer([...lista, deFormula("t =", 100, 682.4), encima, debajo, ...deDebajo], [[125.5, 131, 685]], true);
  expect(leerLista(deFormula("j", 126, 665.9), deFormula("\u20d7", 126, 668.9))).toBe(
    "Primero: t = Y s Segundo: j \u20d7",
  );
  // The bracket at 671.9 is 6 below the «s» and 6 above its own line, 665.9, so its baseline
  // favours neither.
  expect(leerLista(deFormula("[", 125.5, 671.9, 8.9))).toBe("Primero: t = Y s Segundo: [");
});

test("en una página web, el número de una función a trozos se lee detrás de todas sus filas", () => {
  const texto: Escrito[] = [
    ["El valor absoluto se define de esta manera en los reales:", 28, 745, 12],
    ["Y la función signo, que se usa mucho, es la que sigue:", 28, 660, 12],
  ];
  // Here the optional fourth value is the vertical extent and the size is fixed at 14.5; the
  // helper of the same name in the last test takes the size there instead.
  const enFormula = (escritos: readonly (readonly [string, number, number, Alto?])[]) =>
    escritos.map(([str, x, y, alto]): Escrito => [str, x, y, 14.5, alto, 12]);
  // At 703 it is level with «y =» and, in the second case, with the middle row too, so height
  // alone would put it before the last row.
  const numero = ["(1)", 550, 703] as const;
  const dosFilas = enFormula([
    ["y =", 232, 703],
    ["{", 268, 703, { arriba: 725, abajo: 681 }],
    ["x", 280, 713],
    ["si x ≥ 0", 314, 713],
    ["−x", 280, 692],
    ["si x < 0", 314, 692],
    numero,
  ]);
  expect(leer([...texto, ...dosFilas], [], true)).toContain("y = { x si x ≥ 0 −x si x < 0 (1) Y la");
  const tresFilas = enFormula([
    ["y =", 232, 703],
    ["{", 268, 703, { arriba: 735, abajo: 671 }],
    ...[724, 703, 682].flatMap((y, i) => [["abc"[i]!, 287, y] as const, ["def"[i]!, 314, y] as const]),
    numero,
  ]);
  // Eleven characters are the six letters and the five spaces between them. The order of the cells
  // is left open; what is fixed is that the number follows all of them.
  expect(leer([...texto, ...tresFilas], [], true)).toMatch(/y = \{ [a-f ]{11} \(1\) Y la/);
});

test("en una página web, las condiciones de un problema se leen de arriba abajo, aunque «sujeto a» esté a media altura", () => {
  const texto: Escrito[] = [
    ["Con los datos del problema queda el caso siguiente, aparte:", 28, 466, 11],
    ["Por la propiedad anterior se escribe el caso que sigue:", 28, 350, 11],
  ];
  const problema = (
    [
      ["Minimizar", 224, 439],
      ["sujeto a", 240, 398],
      ["x + y", 299, 439],
      ["x", 355, 418.5],
      ["y", 355, 398],
      ["2x + y ≥ 2", 299, 377],
      ["≥ 0", 366, 418.5],
      ["≥ 1", 366, 398],
    ] as const
  ).map(([str, x, y]): Escrito => [str, x, y, 13.6, undefined, 11]);
  // «sujeto a» shares the height 398 with «y ≥ 1», so «x ≥ 0», at 418.5, goes before it although
  // it is painted later.
  expect(leer([...texto, ...problema], [], true)).toContain("Minimizar x + y x ≥ 0 sujeto a y ≥ 1 2x + y ≥ 2 Por");
});

test("en una página web, cada ecuación con una suma se lee entera y con su número, y no partida por la de debajo", () => {
  // The «n» at x = 251 falls between the «=» (249) and the «1» (257) of the lower limit, so
  // sorting by x would split «i = 1». With baselines 706 and 661, the lower limit of one equation
  // (690) is 13 from the upper limit of the next (677).
  const ecuacion = (cual: number, y: number): readonly (readonly [string, number, number, number])[] => [
    ["=", 228, y, 14.5],
    ["∑", 244, y, 14.5],
    ["i", 246, y - 16, 10],
    ["=", 249, y - 16, 10],
    ["1", 257, y - 16, 10],
    ["n", 251, y + 16, 10],
    [`log ${cual}`, 267, y, 14.5],
    [`(${cual})`, 550, y, 14.5],
  ];
  const escritos: Escrito[] = [
    ["La verosimilitud y sus derivadas para una muestra aleatoria:", 28, 745, 12],
    ["Y se iguala a cero para encontrar el máximo de la función:", 28, 620, 12],
    ...[...ecuacion(1, 706), ...ecuacion(2, 661)].map(([str, x, y, tam]): Escrito => [str, x, y, tam, undefined, 12]),
  ];
  expect(leer(escritos, [], true)).toContain("= ∑ i = 1 n log 1 (1) = ∑ i = 1 n log 2 (2) Y se");
  // El exponente y el subíndice de la última letra son de la ecuación, aunque su número esté a la altura de ella.
  const enFormula = (partes: readonly (readonly [string, number, number, number?])[]) =>
    partes.map(([str, x, y, tam = 14.5]): Escrito => [str, x, y, tam, undefined, 12]);
  // The exponent at 696 is 2 from the height of the number, 694, but 6 from its own letter, 690.
  // Grouping by nearest height would send it off with «(1)».
  const conExponente = enFormula([
    ["E =", 278, 690],
    ["mc", 309, 690],
    ["2", 328, 696, 10],
    ["i", 328, 686, 10],
    ["(1)", 566, 694],
  ]);
  expect(leer([...escritos.slice(0, 2), ...conExponente], [], true)).toContain("E = mc 2 i (1) Y se");
});
