import { expect, test } from "vitest";
import { calcularTendencia, faltasParaDominar } from "./dominio.ts";

test("un tema está dominado cuando no le falta nada de lo que se puede saber", () => {
  const tema = { aciertos: 8, total: 10, tendencia: null, tarjetas: 2, maduras: 2, olvidos: 0 };
  const casos = [
    [{}, []],
    [{ aciertos: 3, total: 3 }, ["respuestas"]],
    [{ aciertos: 2, total: 3 }, ["respuestas", "aciertos"]],
    [{ tendencia: "empeora", maduras: 1, olvidos: 1 }, ["empeora", "tarjetas_sin_madurar", "olvidos_recientes"]],
  ] as const;
  for (const [cambios, falta] of casos) {
    expect(faltasParaDominar({ ...tema, ...cambios })).toMatchObject({ falta, dominado: falta.length === 0 });
  }
  const seguidas = (aciertos: number, fallos: number) => [
    ...Array<boolean>(aciertos).fill(true),
    ...Array<boolean>(fallos).fill(false),
  ];
  expect(calcularTendencia([...seguidas(8, 0), ...seguidas(6, 2)]).tendencia).toBe("mejora");
  expect(calcularTendencia([...seguidas(6, 2), ...seguidas(7, 1)]).tendencia).toBe("igual");
  expect(calcularTendencia([...seguidas(8, 0), ...seguidas(1, 6)]).tendencia).toBeNull();
});
