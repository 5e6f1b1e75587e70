import { expect, test } from "vitest";
import { sinSuTamano } from "./variantes.ts";

test("un paréntesis que dice cuál de sus tamaños es se lee como los demás, y un corazón conserva su color", () => {
  expect(["(︃", "∑︁", "√︂", "⃒", "⧹︀", "❤️"].map(sinSuTamano)).toEqual(["(", "∑", "√", "", "\\", "❤️"]);
});
