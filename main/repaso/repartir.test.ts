import { expect, test } from "vitest";
import { alternarPalabras, intercalar, repartirElTope } from "./repartir.ts";

const NADA = { total: 0, nuevas: 0, deCerrados: 0 };

test("el tope se reparte entre lo que vence, lo de cursos cerrados y lo nuevo, y se dice cuál deja algo fuera", () => {
  const casos = [
    // [vencen, de cerrados, nuevas], tope, hechas, lo que sale, lo que limita
    [[100, 40, 50], 120, NADA, [100, 20, 0], ["diario 120"]],
    [[10, 25, 20], 40, NADA, [10, 10, 10], ["nuevas 10", "cerrados 10"]],
    [[10, 25, 20], 40, { total: 12, nuevas: 5, deCerrados: 7 }, [10, 3, 5], ["nuevas 10", "cerrados 10"]],
    [[50, 0, 0], 40, NADA, [40, 0, 0], ["diario 40"]],
    [[5, 5, 5], 40, { total: 40, nuevas: 0, deCerrados: 0 }, [0, 0, 0], ["diario 40"]],
    [[0, 0, 5], 10, NADA, [0, 0, 3], ["nuevas 3"]],
    [[3, 2, 1], 40, NADA, [3, 2, 1], []],
    [[3, 2, 1], 0, NADA, [0, 0, 0], []],
  ] as const;
  for (const [[vencen, deCerrados, nuevas], tope, hechas, esperado, limitan] of casos) {
    const reparto = repartirElTope({ vencen, deCerrados, nuevas }, tope, hechas);
    const { salen } = reparto;
    expect([salen.vencen, salen.deCerrados, salen.nuevas], `${vencen} ${deCerrados} ${nuevas}`).toEqual(esperado);
    expect(reparto.limitan.map((uno) => `${uno.que} ${uno.tope}`)).toEqual(limitan);
  }
});

test("las tarjetas nuevas de una palabra no salen seguidas si hay otras", () => {
  const casos = [
    ["A1 A2 A3 B1 B2 B3 C1", "A1 B1 C1 A2 B2 A3 B3"],
    ["A1 A2 A3", "A1 A2 A3"],
    ["-1 A1 A2 -2 -3", "-1 A1 -2 -3 A2"],
    ["", ""],
  ] as const;
  for (const [guardadas, salen] of casos) {
    const tarjetas = (guardadas.match(/\S+/g) ?? []).map((nombre) => ({
      nombre,
      vocabulario_id: nombre.startsWith("-") ? null : nombre.charCodeAt(0),
    }));
    expect(
      alternarPalabras(tarjetas)
        .map(({ nombre }) => nombre)
        .join(" "),
    ).toBe(salen);
  }
});

test("lo de fuera del curso se reparte por toda la cola", () => {
  const mezclar = (a: number, b: number) =>
    intercalar(
      Array.from({ length: a }, (_nada, i) => `A${i + 1}`),
      Array.from({ length: b }, (_nada, i) => `B${i + 1}`),
    ).join(" ");
  expect(mezclar(4, 2)).toBe("A1 A2 B1 A3 A4 B2");
  expect(mezclar(2, 4)).toBe("A1 B1 B2 A2 B3 B4");
  expect(mezclar(3, 7)).toBe("A1 B1 B2 A2 B3 B4 A3 B5 B6 B7");
  expect([mezclar(0, 2), mezclar(2, 0)]).toEqual(["B1 B2", "A1 A2"]);
});
