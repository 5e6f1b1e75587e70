import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { buscarSignosEnBlanco, ponerFlechas } from "./signosEnBlanco.ts";

const LETRAS = new Map([
  ["f1", { name: "ABCDEF+CMR10" }],
  ["f2", { name: "ABCDEF+MSAM10" }],
  ["f3", { name: "ABCDEF+Cambria Math" }],
]);
const pagina = { commonObjs: LETRAS } as unknown as PDFPageProxy;

const buscar = (...escrito: readonly (readonly [letra: string, signos: readonly (readonly [string, number])[]])[]) =>
  buscarSignosEnBlanco(
    pagina,
    escrito.flatMap(() => [OPS.setFont, OPS.showText]),
    escrito.flatMap(([letra, signos]) => [
      [letra, 10],
      [signos.map(([unicode, originalCharCode]) => ({ unicode, originalCharCode }))],
    ]),
  );

test("una flecha que está en el sitio del espacio vuelve a su hueco, y de unas letras en blanco se avisa", () => {
  const { flechas, hayLetras } = buscar(
    [
      "f1",
      [
        ["ﬁ", 2],
        [" ", 32],
        [" ", 10],
        ["x", 120],
      ],
    ],
    ["f2", [[" ", 32]]],
    ["f1", [["y", 121]]],
  );
  expect(hayLetras).toBe(false);
  const trozos = [
    ["fi", 8],
    [" ", 4],
    ["x", 5],
    [" ", 18],
    ["y", 5],
    [" ", 18],
  ] as const;
  const puestas = ponerFlechas(
    trozos.map(([str, width]) => ({ str, width, height: 10 })),
    flechas,
  );
  expect(puestas.map(({ str }) => str).join("")).toBe("fi x ⇝ y ");
  expect(
    buscar([
      "f3",
      [
        [" ", 3041],
        [" ", 3038],
      ],
    ]).hayLetras,
  ).toBe(true);
});
