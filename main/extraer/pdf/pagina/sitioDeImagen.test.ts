import { expect, test } from "vitest";
import { renglonEn } from "./leerDePrueba.ts";
import { dondeVa } from "./sitioDeImagen.ts";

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
  expect(dondeVa({ x: 120, y: 600, ancho: 80, alto: 92 }, [...pregunta, ...opciones])).toBeGreaterThan(1);
});
