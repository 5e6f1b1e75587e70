import { expect, test } from "vitest";
import { escribirElevado, escribirSubindice } from "./exponentes.ts";

test("lo elevado es una potencia, un ordinal, una abreviatura o una llamada según lo que tiene delante", () => {
  const casos = [
    ["3·10", "8", "3·10^8"],
    ["10", "−19", "10^(−19)"],
    ["(x + 1)", "n+1", "(x + 1)^(n+1)"],
    ["cm", "2", "cm^2"],
    ["Na", "+", "Na^+"],
    ["e", "ix", "e^(ix)"],
    ["te", "at", "te^(at)"],
    ["y = Ce", "kx", "y = Ce^(kx)"],
    ["e", "−x^2", "e^(−x^2)"],
    ["e", "∫p dx", "e^(∫p dx)"],
    ["la 2.", "a", "la 2.ª"],
    ["A 25 ", "o", "A 25 º"],
    ["1", "er", "1er"],
    ["en el 2", "ème", "en el 2ème"],
    ["hay 2", "depth", "hay 2^depth"],
    ["D", "ra", "Dra"],
    ["de la célula", "3", "de la célula[3]"],
    ["sabemos que", "13", "sabemos que[13]"],
    ["empezó hacia 1760", "1", "empezó hacia 1760[1]"],
    ["calcula 2000", "2", "calcula 2000^2"],
    ["de la OTAN", "3", "de la OTAN[3]"],
    ["desconocidas", "[1]", "desconocidas[1]"],
    ["a", "[1]", "a^([1])"],
    ["de la Vmax", "2", "de la Vmax^2"],
    ["π · radio", "2", "π · radio^2"],
    ["μ ∈ R", "pq", "μ ∈ R^pq"],
    ["αω", "db", "αω^db"],
    ["T", "ij", "T^ij"],
    ["re", "iθ", "re^(iθ)"],
    ["f", "(n)", "f^(n)"],
    ["u", "(CCD)", "u^(CCD)"],
    ["2", "#A", "2^(#A)"],
    ["∧", "k", "∧^k"],
    ["90", "◦", "90°"],
    ["ΔH", "◦", "ΔH°"],
    ["2", "□", "2^□"],
    ["∞", "0", "∞^0"],
    ["CrO4", "2 –", "CrO4^(2–)"],
    ["e", "±ix", "e^(±ix)"],
    ["A", "#", "A#"],
    ["ORVELA", "®", "ORVELA®"],
    ["", "14", "14"],
  ] as const;
  for (const [base, elevado, leido] of casos) expect(base + escribirElevado(base, elevado)).toBe(leido);
});

test("los extremos de un corchete no parecen un factor, y lo de una fórmula química va pegado", () => {
  expect(escribirSubindice("[cos x]", "0")).toBe("_0");
  expect(escribirSubindice("Ca(OH)", "2")).toBe("2");
  expect([escribirSubindice("t", "encuentro"), escribirSubindice("v", "max")]).toEqual(["_encuentro", "max"]);
  expect([escribirSubindice("na", "n"), escribirSubindice("pK", "a")], "«nan» sería otra cosa").toEqual(["_n", "a"]);
  // «0 si j = 1» diría otra cosa.
  expect(escribirSubindice("0 S", "i,j")).toBe("_(i,j)");
  expect(escribirSubindice("(1011)", "2")).toBe("_2");
});
