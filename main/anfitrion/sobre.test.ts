import { expect, test } from "vitest";
import { abrirSobre, cerrarSobre } from "./sobre.ts";

test("todo llega como salió, y una lista larga no repite los nombres de sus campos", () => {
  const foto = new Uint8Array([0, 1, 255]);
  const fichas = Array.from({ length: 30 }, (_, id) => ({
    id,
    titulo: "«Mitosis»",
    tema: null,
    temas: [{ id }],
    foto,
  }));
  const casos: unknown[] = [
    fichas,
    { fichas, suelta: fichas[0] },
    [...fichas, null],
    [...fichas, { id: 1 }],
    fichas.map(({ id, titulo }) => (id === 7 ? { titulo, id } : { id, titulo })),
    Array.from({ length: 30 }, () => ["a", {}]),
    Array(30).fill({}),
    Array(30).fill(foto),
  ];
  for (const caso of casos) expect(abrirSobre(cerrarSobre(caso))).toEqual(caso);
  expect(cerrarSobre(fichas).match(/titulo/g)).toHaveLength(1);
  expect(abrirSobre(cerrarSobre(Array(30).fill({ a: 1, b: undefined })))).toStrictEqual(Array(30).fill({ a: 1 }));
});
