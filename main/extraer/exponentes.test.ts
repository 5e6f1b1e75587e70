/*
 * Tables of cases fix how raised and lowered characters become plain text, depending on what
 * stands before them. The functions for superscripts, subscripts and following text return only
 * what has to be appended, so the tests join it to the base before comparing. The one for matrices
 * takes rows of cells and returns the whole text.
 */
import { expect, test } from "vitest";
import { escribirDetras, escribirElevado, escribirFilasDeMatriz, escribirSubindice } from "./exponentes.ts";

test("lo elevado es una potencia, un ordinal, una abreviatura o una llamada según lo que tiene delante", () => {
  // Each row holds the base, the raised text and the full reading. The same sign can change
  // meaning with its base: «++» is a charge after «Ca» but plain text after «en C/C», and a number
  // after a four-digit figure is a note in «empezó hacia 1760[1]» but a power in «calcula 2000^2».
  const casos = [
    ["3·10", "8", "3·10^8"],
    ["10", "−19", "10^(−19)"],
    ["(x + 1)", "n+1", "(x + 1)^(n+1)"],
    ["cm", "2", "cm^2"],
    ["Na", "+", "Na^+"],
    ["Ca", "++", "Ca^(++)"],
    ["en C/C", "++", "en C/C++"],
    ["e", "ix", "e^(ix)"],
    ["1e", "j0", "1e^(j0)"],
    ["x", "NW", "x^(NW)"],
    ["e", "μt1", "e^(μt1)"],
    ["4℘", "3", "4℘^3"],
    ["te", "at", "te^(at)"],
    ["y = Ce", "kx", "y = Ce^(kx)"],
    ["e", "−x^2", "e^(−x^2)"],
    ["x", "∆", "x^∆"],
    ["a ↑", "n", "a ↑^n"],
    ["e", "∫p dx", "e^(∫p dx)"],
    ["la 2.", "a", "la 2.ª"],
    ["A 25 ", "o", "A 25 º"],
    ["1", "er", "1er"],
    ["en el 2", "ème", "en el 2ème"],
    ["hay 2", "depth", "hay 2^depth"],
    ["entre 10", "exp", "entre 10^exp"],
    ["el 10", "mos", "el 10mos"],
    ["D", "ra", "Dra"],
    ["Y", "Dm", "Y^Dm"],
    ["de la célula", "3", "de la célula[3]"],
    ["sabemos que", "13", "sabemos que[13]"],
    ["John Lienhard", "1,†,∗", "John Lienhard[1,†,∗]"],
    ["Yongchan Kim", "2,†", "Yongchan Kim[2,†]"],
    ["Marta Robles", "a,∗,1", "Marta Robles[a,∗,1]"],
    ["softmax", "i,j", "softmax^(i,j)"],
    ["empezó hacia 1760", "1", "empezó hacia 1760[1]"],
    ["calcula 2000", "2", "calcula 2000^2"],
    ["de la OTAN", "3", "de la OTAN[3]"],
    ["en nubes.es/faq/", "15", "en nubes.es/faq/[15]"],
    ["–", "3", "–[3]"],
    ["y = –", "3", "y = –3"], // el índice de una raíz
    ["desconocidas", "[1]", "desconocidas[1]"],
    ["desconocidas", "[1,3]", "desconocidas[1,3]"],
    ["a", "[1]", "a^([1])"],
    ["de la Vmax", "2", "de la Vmax^2"],
    ["π · radio", "2", "π · radio^2"],
    ["μ ∈ R", "pq", "μ ∈ R^pq"],
    ["αω", "db", "αω^db"],
    ["T", "ij", "T^ij"],
    ["T_base", "final", "T_base^final"],
    ["re", "iθ", "re^(iθ)"],
    ["f", "(n)", "f^(n)"],
    ["u", "(CCD)", "u^(CCD)"],
    ["2", "#A", "2^(#A)"],
    ["∧", "k", "∧^k"],
    ["90", "◦", "90°"],
    ["ΔH", "◦", "ΔH°"],
    ["2", "□", "2^□"],
    ["∞", "0", "∞^0"],
    ["es una @", "5", "es una @^5"],
    ["CrO4", "2 –", "CrO4^(2–)"],
    ["e", "±ix", "e^(±ix)"],
    ["A", "#", "A#"],
    ["G", "<", "G^(<)"], // no se compara con nada
    ["ORVELA", "®", "ORVELA®"],
    ["", "14", "14"],
  ] as const;
  for (const [base, elevado, leido] of casos) expect(base + escribirElevado(base, elevado)).toBe(leido);
});

test("las letras de un subíndice llevan su signo, y los números van pegados donde no parecen otra cosa", () => {
  const casos = [
    ["[cos x]", "0", "[cos x]_0"],
    ["Ca(OH)", "2", "Ca(OH)2"],
    ["H", "2", "H2"],
    ["(1011)", "2", "(1011)_2"],
    ["log", "2", "log_2"],
    ["t", "encuentro", "t_encuentro"],
    ["en g", "d", "en g_d"],
    ["pK", "a", "pK_a"],
    ["F\u20d7", "b", "F\u20d7_b"],
    ["na", "n", "na_n"],
    ["0 S", "i,j", "0 S_(i,j)"],
    ["a", "1,2", "a_(1,2)"],
    ["v", "1a", "v_(1a)"],
    ["σ", "x y", "σ_xy"],
    ["c", "H 2O", "c_(H2O)"],
    ["v", "ma\u0301x", "v_ma\u0301x"],
    ["", "2", "2"],
  ] as const;
  for (const [base, suyo, leido] of casos) expect(base + escribirSubindice(base, suyo)).toBe(leido);
  // The third argument is the exponent that comes after the subscript, already written. It changes
  // the result: «40» before «^2» keeps its sign, giving V_40^2, while «4» before a charge stays
  // attached, giving SO4^(2−).
  expect([escribirSubindice("V", "40", "^2"), escribirSubindice("SO", "4", "^(2−)")]).toEqual(["_40", "4"]);
});

test("lo que va más arriba o más abajo en un texto no se pega a lo que lo sigue si sería otra cosa", () => {
  // The numbers are the heights of the text so far and of the next piece: 1 raised, 0 on the line,
  // -1 lowered. «x^n» needs a space before «a», or it would read as the exponent «na»; «x^2» can
  // take «y» directly, since a letter doesn't extend the number.
  const casos = [
    ["x^n", 1, "a", 0, "x^n a"],
    ["e^2", 1, "x", 0, "e^2 x"],
    ["x^2", 1, "y", 0, "x^2y"],
    ["x^21", 1, "f(x)", 0, "x^21 f(x)"],
    ["v_f", -1, "t", 0, "v_f t"],
    ["v0", -1, "t", 0, "v0 t"],
    ["H2", -1, "O", 0, "H2O"],
    ["mi_nombre", 0, "largo", 0, "mi_nombrelargo"],
    ["x_i", -1, "2", 1, "x_i^2"],
    ["(", 0, "E", -1, "(E"],
    ["ver", 0, " esto va en letra pequeña", -1, "ver esto va en letra pequeña"],
  ] as const;
  for (const [texto, antes, siguiente, altura, leido] of casos) {
    expect(texto + escribirDetras(texto, antes, siguiente, altura)).toBe(leido);
  }
});

test("la condición de una función a trozos que no cabe en su renglón sigue en el de debajo", () => {
  // The lone cell «z ≠ 1» continues the condition above, which ends in the conjunction «y», so no
  // semicolon separates them.
  expect(escribirFilasDeMatriz([["x", "si x > 0 y"], ["z ≠ 1"], ["0", "si no"]])).toBe("x si x > 0 y z ≠ 1; 0 si no");
  // Here the final «y» is the variable being compared, so the next row is a new case even though
  // it also has a single cell.
  expect(escribirFilasDeMatriz([["x si x > y"], ["0 en otro caso"]])).toBe("x si x > y; 0 en otro caso");
  expect(escribirFilasDeMatriz([])).toBe(""); // la que alguien dejó sin escribir en Word
  expect(escribirFilasDeMatriz([["1 si x = 2 e"], ["0 si x ≠ 2 e"]])).toBe("1 si x = 2 e; 0 si x ≠ 2 e");
});
