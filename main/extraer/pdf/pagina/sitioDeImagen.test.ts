/*
 * Checks where an image is placed among the lines of a page, how many marks the images in one gap
 * leave, and how marks at the edges of a page's text are removed and restored. Places are given as
 * the index of the line the image goes before.
 */
import { expect, test } from "vitest";
import { renglonEn } from "./leerDePrueba.ts";
import { devolverImagenes, dondeVa, huecosConImagen, sinImagenesEnLosBordes } from "./sitioDeImagen.ts";

test("un dibujo que va debajo de una ecuación no la separa de su número", () => {
  const lineas = [
    renglonEn("La tercera ley de Kepler dice que", 50, 700),
    renglonEn("T = 2πr/v", 200, 670),
    { ...renglonEn("(19)", 400, 670), alLado: true },
    renglonEn("donde r es el radio de la órbita.", 50, 400),
  ];
  expect(dondeVa({ x: 150, y: 450, ancho: 150, alto: 200 }, lineas)).toBe(3);
});

test("una figura que va en un renglón se lee delante del pie que la sigue en él, aunque acabe debajo de ella", () => {
  const lineas = [
    renglonEn("Este es el mensaje que llega.", 50, 700),
    renglonEn("(Imagen 1: el", 253, 500),
    renglonEn("mensaje de la otra)", 50, 488),
  ];
  // The caption's first row starts at 253, just right of the image, which ends at 250; its second
  // row, at 488, is already below the image's bottom at 500.
  expect(dondeVa({ x: 50, y: 500, ancho: 200, alto: 150 }, lineas)).toBe(1);
});

test("una figura no parte el pie que tiene debajo, aunque su nombre quede lejos de su número", () => {
  const lineas = [
    renglonEn("Este es el mensaje que llega.", 50, 700),
    renglonEn("Figura 1:", 120, 440),
    { ...renglonEn("la señal, antes y después del filtro", 190, 440), alLado: true },
  ];
  expect(dondeVa({ x: 180, y: 460, ancho: 200, alto: 150 }, lineas)).toBe(1);
  // Ni el paréntesis donde se escribe la respuesta de la pregunta que tiene encima.
  const pregunta = [renglonEn("Esta curva tiene (", 50, 700), { ...renglonEn(") máximos.", 200, 700), alLado: true }];
  const opciones = [renglonEn("a) uno", 50, 680), renglonEn("b) dos", 50, 660)];
  // The image ends at 200, where the second half of the question starts, and reaches down beside
  // the options. Index 1 would split the question; any later place is accepted.
  expect(dondeVa({ x: 120, y: 600, ancho: 80, alto: 92 }, [...pregunta, ...opciones])).toBeGreaterThan(1);
});

test("dos figuras seguidas dejan cada una su señal, y las franjas de una captura o el globo que la señala, no", () => {
  const lineas = [renglonEn("Estas son las curvas del diodo:", 50, 700), renglonEn("Se ve que no es lineal.", 50, 100)];
  const curva = { x: 100, y: 500, ancho: 300, alto: 180 };
  // Against a curve spanning y 500 to 680, a second one whose top is at 470 leaves its own mark,
  // but one whose top is at 498 is a strip of the same capture. Those beside it, or much smaller,
  // add no mark either.
  for (const [otra, cuantas] of [
    [{ ...curva, y: 290 }, 2],
    [{ ...curva, y: 318 }, 1],
    [{ ...curva, x: 410, ancho: 150 }, 1],
    [{ ...curva, x: 410, y: 290, ancho: 150 }, 1],
    [{ x: 200, y: 400, ancho: 80, alto: 60 }, 1],
  ] as const) {
    expect([...huecosConImagen([curva, otra], lineas, lineas).values()]).toEqual([cuantas]);
  }
  // Las que quedan en el borde de una página no separan la frase que pasa a la siguiente, y vuelven todas a su sitio.
  const dos = "[imagen]\n\n[imagen]";
  for (const dice of ["", "Se ve que la curva"]) {
    // With an empty text, trimming leaves just the two marks, so that case also covers a page
    // holding nothing but images.
    for (const escrita of [dice, dos, `${dos}\n\n${dice}`.trim(), `${dice}\n\n${dos}`.trim()]) {
      const limpia = sinImagenesEnLosBordes(escrita);
      expect(limpia).toBe(escrita === dos ? "" : dice);
      // The round trip must give back the exact text, with the marks at the end they came from.
      expect(devolverImagenes(escrita, limpia, false, false)).toBe(escrita);
    }
  }
});
