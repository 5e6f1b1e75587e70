import Color from "colorjs.io";
import { expect, test } from "vitest";
import { calcularVelo, contrasteObjetivo } from "./calcularVelo.ts";

type Pixel = readonly [number, number, number];

const franja = (...pixeles: Pixel[]) => new Uint8ClampedArray(pixeles.flatMap((pixel) => [...pixel, 255]));
/** El juez lleva más decimales en lo que pesa cada color. */
const REDONDEO = 0.001;
const NEGRO: Pixel = [0, 0, 0];
const BLANCO: Pixel = [255, 255, 255];

test("sobre negro y sobre blanco no hace falta velo; con los dos a la vez gana la letra que pide menos", () => {
  expect(calcularVelo(franja(NEGRO))).toMatchObject({ tinta: "clara", alfa: 0 });
  expect(calcularVelo(franja(BLANCO))).toMatchObject({ tinta: "oscura", alfa: 0 });
  expect(calcularVelo(franja(NEGRO, BLANCO))).toMatchObject({ tinta: "oscura", alfa: 0.492 });
  // Ni con el velo opaco llega la letra oscura a 19; la clara, sí.
  expect(calcularVelo(franja(BLANCO), 19)).toMatchObject({ tinta: "clara" });
});

test("el velo es el justo: con él se lee sobre todos los píxeles, y con dos milésimas menos ya no", () => {
  let azar = 7;
  const canal = () => (azar = (azar * 48_271) % 2_147_483_647) % 256;
  for (let vez = 0; vez < 60; vez++) {
    const pixeles = Array.from({ length: 1 + (vez % 6) }, (): Pixel => [canal(), canal(), canal()]);
    const { texto, velo, alfa } = calcularVelo(franja(...pixeles));
    const peor = (opacidad: number) =>
      Math.min(
        ...pixeles.map((pixel) => {
          const debajo = new Color(`rgb(${pixel.join(" ")})`);
          return debajo.mix(velo, opacidad, { space: "srgb" }).contrast(texto, "WCAG21");
        }),
      );
    expect(peor(alfa), `${pixeles.join(" | ")} con ${alfa}`).toBeGreaterThan(contrasteObjetivo - REDONDEO);
    // Sin velo ya no se le puede quitar nada.
    expect(alfa === 0 || peor(alfa - 0.002) < contrasteObjetivo, `${pixeles.join(" | ")} con menos`).toBe(true);
  }
});
