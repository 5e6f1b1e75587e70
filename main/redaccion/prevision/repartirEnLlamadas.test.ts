import { expect, test } from "vitest";
import { repartirEnLlamadas } from "./repartirEnLlamadas.ts";

const fuente = (id: number, texto: string) => ({ id, texto });
const largos = (fuentes: readonly number[], como = {}) =>
  repartirEnLlamadas(
    fuentes.map((largo, i) => fuente(i + 1, "a".repeat(largo))),
    como,
  ).lotes.map((lote) => lote.map(({ texto }) => texto.length));

test("cada llamada se llena antes de pasar a la siguiente, salvo que ya casi no quepa nada", () => {
  const casos = [
    [[150_000, 150_000], {}, [[150_000, 50_000], [100_000]]],
    [[180_000, 30_000], {}, [[180_000, 20_000], [10_000]]],
    [[180_001, 30_000], {}, [[180_001], [30_000]]],
    [[180_001, 19_999], {}, [[180_001, 19_999]]],
    [[200_000], { reservaPrimera: 30_000 }, [[170_000], [30_000]]],
    [[5], { reservaPrimera: 300_000 }, [[], [5]]],
    [[5, 3], { porLlamada: 3 }, [[3], [2, 1], [2]]],
  ] as const;
  for (const [fuentes, como, lotes] of casos) expect(largos(fuentes, como)).toEqual(lotes);
});

test("lo que no cabe es lo último, y lo que ya no se va a mandar no llega a leerse", () => {
  let leidas = 0;
  function* infinitas() {
    for (;;) yield fuente(++leidas, "a".repeat(15));
  }
  const {
    lotes,
    leidas: mandadas,
    enteras,
    recortado,
  } = repartirEnLlamadas(infinitas(), { porLlamada: 10, llamadasMaximas: 2 });
  expect([leidas, mandadas.length, [...enteras], recortado]).toEqual([2, 2, [1], true]);
  expect(lotes.flat().map(({ fuenteId, parte, partes }) => [fuenteId, parte, partes])).toEqual([
    [1, 1, 2],
    [1, 2, 2],
    [2, 1, 1],
  ]);
});

test("un texto se parte entre palabras, y nunca por la mitad de un emoji", () => {
  const cortes = (texto: string, porLlamada: number) =>
    repartirEnLlamadas([fuente(1, texto)], { porLlamada }).lotes.map((lote) => lote.map((trozo) => trozo.texto));
  const palabras = "palabra ".repeat(4);
  expect(cortes(palabras + palabras, 34)).toEqual([[palabras], [palabras]]);
  expect(cortes("123456789🫀abc", 10)).toEqual([["123456789🫀"], ["abc"]]);
});
