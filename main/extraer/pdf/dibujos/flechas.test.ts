import { expect, test } from "vitest";
import type { Dibujado } from "./dibujos.ts";
import { puntaDe } from "./puntas.ts";
import type { Raya } from "./trazados.ts";
import { escribirFlechas } from "./flechas.ts";

test("las flechas dibujadas de una reacción van entre lo que reacciona y lo que sale, y la de un eje no se escribe", () => {
  const trozo = (str: string, x: number, y = 0, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, 700 + y],
  });
  const raya = (x: number, fin: number, y: number): Raya => ({ x, fin, abajo: 700 + y, arriba: 700 + y });
  const [hacia, arriba, abajo, eje] = [raya(74, 92, 2.5), raya(124, 142, 3.2), raya(129, 137, 1.8), raya(50, 75, 40)];
  const rayas = [hacia, arriba, abajo, eje, raya(50, 200, -20)];
  const dibujado = {
    rayas,
    flechas: new Map(rayas.slice(0, 4).map((una) => [una, una === abajo ? "←" : "→"])),
  } as unknown as Dibujado;
  const trozos = [trozo("O2", 50), trozo("2", 64, -2, 7), trozo("B", 97), trozo("C", 112), trozo("D", 148)];
  const [escritos, { rayas: quedan }] = escribirFlechas(trozos, dibujado);
  expect(escritos.map(({ str }) => str)).toEqual(["O2", "2", "→", "B", "C", "⇌", "D"]);
  expect(quedan).toEqual(rayas.slice(3));
});

test("lo que se escribe encima o debajo de una flecha, en la letra del texto, va con ella", () => {
  const trozo = (str: string, x: number, y = 0, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  const raya: Raya = { x: 58, fin: 92, abajo: 2.5, arriba: 2.5 };
  const dibujado = { rayas: [raya], flechas: new Map([[raya, "→"]]) } as unknown as Dibujado;
  const trozos = [
    trozo("A", 50),
    trozo("H", 68, 7),
    trozo("2", 73, 5, 7),
    trozo("170", 61, -7),
    trozo("K", 79, -7),
    trozo("B", 95),
  ];
  expect(escribirFlechas(trozos, dibujado)[0].map(({ str }) => str)).toEqual(["A", "→^H2_(170 K)", "B"]);
  const conOtroRenglon = [trozo("del", 45, 11.5), trozo("sol", 63, 11.5), trozo("A", 50), trozo("B", 95)];
  expect(escribirFlechas(conOtroRenglon, dibujado)[0].map(({ str }) => str)).toEqual(["del", "sol", "A", "→", "B"]);
});

test("las dos flechas de un diagrama que van y vuelven no son un equilibrio, y lo pequeño que llevan encima es suyo", () => {
  const trozo = (str: string, x: number, y = 0, tam = 10) => ({
    str,
    width: (str.length * tam) / 2,
    transform: [tam, 0, 0, tam, x, y],
  });
  const [ida, vuelta]: readonly Raya[] = [5.5, -0.5].map((y) => ({ x: 58, fin: 82, abajo: y, arriba: y })) as Raya[];
  const dibujado = {
    rayas: [ida, vuelta],
    flechas: new Map([
      [ida, "→"],
      [vuelta, "←"],
    ]),
  } as unknown as Dibujado;
  const trozos = [trozo("A", 50), trozo("B", 85), trozo("f", 68, 8, 7), trozo("s", 68, -7, 7)];
  expect(escribirFlechas(trozos, dibujado)[0].map(({ str }) => str)).toEqual(["A", "⇄^f_s", "B"]);
});

test("lo que señala una raya lo dice su punta, y un dibujo más grande o más lejos no lo es", () => {
  const raya = { x: 50, fin: 70, abajo: 700, arriba: 700 };
  const punta = (x: number, y: number, ancho: number, alto = ancho) =>
    puntaDe(raya, { x, y: y - alto / 2, ancho, alto });
  expect([
    punta(67, 700, 4),
    punta(49, 700, 4),
    punta(67, 700, 12),
    punta(58, 700, 4),
    punta(67, 706, 4),
    punta(66, 699.5, 4, 0.4),
  ]).toEqual(["→", "←", "", "", "", ""]);
});
