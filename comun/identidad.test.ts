import { expect, test } from "vitest";
import { compararVersiones } from "./versiones.ts";
import { leerVelocidad, moverTramo, nombreDeAudio } from "./sonido/vozAlta.ts";

test.each([
  ["1.0.7", "1.0.6", true],
  ["v1.0.6", "1.0.6", false],
  ["1.1", "1.1.0", false],
  ["2", "1.9.9", true],
  ["1.10", "1.9", true],
  ["1.2.0", "1.2.0-beta", true],
  ["1.2.0-beta", "1.2.0", false],
  ["1.2.0-beta.2", "1.2.0-beta.1", true],
  ["la nueva", "0.1", false],
  ["1..2", "0.1", false],
])("¿%s es más nueva que %s?", (a, b, esperado) => expect(compararVersiones(a, b)).toBe(esperado));

test("la lectura en voz alta no se sale de sus tramos ni de sus velocidades", () => {
  expect([moverTramo(4, "siguiente", 5), moverTramo(9, "pausa", 5), moverTramo(0, "anterior", 5)]).toEqual([4, 4, 0]);
  expect(moverTramo(2, "siguiente", 0)).toBe(0);
  expect(["1.25", "2", "", null].map(leerVelocidad)).toEqual([1.25, 1, 1, 1]);
  expect(nombreDeAudio("¿Qué es la célula?", "2026-03-02")).toBe("audio-repaso-que-es-la-celula-2026-03-02.wav");
  expect(nombreDeAudio("¿¿??", "2026-03-02")).toBe("audio-repaso-tema-2026-03-02.wav");
});
