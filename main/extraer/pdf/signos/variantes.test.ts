import { expect, test } from "vitest";
import { sinSuTamano } from "./variantes.ts";

test("un paréntesis que dice cuál de sus tamaños es se lee como los demás, un corazón conserva su color, y la «u» de un exponente, el guion de un Mac y la «ĳ» de «dijo» son los que se teclean", () => {
  expect(["(︃", "∑︁", "√︂", "⃒", "⧹︀", "❤️", "ᵆ", "2-\u00ad\u20103", "dĳo", "m∕s"].map(sinSuTamano)).toEqual([
    "(",
    "∑",
    "√",
    "",
    "\\",
    "❤️",
    "u",
    "2-3",
    "dijo",
    "m/s",
  ]);
});
