/*
 * Checks that leader dots split across two lines collapse into one "...." before the page number,
 * whichever line they sit on.
 */
import { expect, test } from "vitest";
import { unirLineas } from "./partidas.ts";

test("los puntos que llevan a la página de una entrada de índice son los mismos en sus dos renglones", () => {
  expect(unirLineas("\\orden . . .", ".... 1, 9")).toBe("\\orden .... 1, 9");
  expect(unirLineas("\\orden ....", ". . . 130–132")).toBe("\\orden .... 130–132");
  expect(unirLineas("y sus partes", ".... 3")).toBe("y sus partes .... 3");
});
