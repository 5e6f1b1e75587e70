/*
 * Runs a ruled form through the whole chain: rejasDePagina finds the grids and asks for the lines,
 * ponerEnSuCelda arranges the pieces for them, and filasConRayas turns the remaining grid into
 * rows. Boxed text must come out as paragraphs, and the columns as a table.
 */
import { expect, test } from "vitest";
import { lineasDePaginaPdf } from "../renglones/lineas.ts";
import { ponerEnSuCelda } from "./enSuCelda.ts";
import { filasConRayas } from "./filasConRayas.ts";
import { lineasDentro } from "./rejas.ts";
import { rejasDePagina } from "./rejasDePagina.ts";

test("un recuadro de un formulario se lee entero, aunque se pinte renglón a renglón con el de al lado; sus columnas son una tabla", () => {
  const izquierda = [
    "1. Destinatario",
    "ANA RUIZ",
    "MAYOR, 3",
    "CUENCA",
    "3. Transporte",
    "Barco",
    "Género",
    "Jamón",
    "Queso",
  ];
  // The empty strings keep both lists at nine entries, so that each index shares one height.
  const derecha = ["2. Origen", "", "4. Notas", "Frágil", "No se moje", "", "Peso", "20 kg", "30 kg"];
  const trozos = izquierda.flatMap((texto, i) =>
    [texto, derecha[i]!].map((str, columna) => {
      const tam = /^\d\. /.test(str) ? 10 : 12;
      return { str, width: 5 * str.length, transform: [tam, 0, 0, tam, 5 + 200 * columna, 185 - 20 * i] };
    }),
  );
  const tumbada = (y: number, x = 0, fin = 400) => ({ x, fin, abajo: y, arriba: y });
  // The rules at 160 and 120 cross only one half each, so the boxes are uneven. Between 80 and 20
  // none separates the three rows of the table.
  const rayas = [
    tumbada(200),
    tumbada(160, 200),
    tumbada(120, 0, 200),
    tumbada(80),
    tumbada(20),
    ...[0, 200, 400].map((x) => ({ x, fin: x, abajo: 20, arriba: 200 })),
  ];
  const { rejas, lineas } = rejasDePagina(rayas, trozos, (suyas) =>
    lineasDePaginaPdf(ponerEnSuCelda(trozos, suyas), undefined, rayas),
  );
  const parrafos = lineas.flatMap(({ texto, enSuCaja }) =>
    enSuCaja ? [enSuCaja === "empieza" ? "¶" : "", texto] : [],
  );
  // Boxes follow their top edges: 200 on both sides, then 160 on the right, then 120 on the left.
  expect(parrafos.filter(Boolean).join(" ")).toBe(
    "¶ 1. Destinatario ¶ ANA RUIZ MAYOR, 3 CUENCA ¶ 2. Origen ¶ 4. Notas ¶ Frágil No se moje ¶ 3. Transporte ¶ Barco",
  );
  expect(rejas.map((reja) => filasConRayas(reja, lineasDentro(reja, lineas)))).toEqual([
    [
      ["Género", "Peso"],
      ["Jamón", "20 kg"],
      ["Queso", "30 kg"],
    ],
  ]);
});
