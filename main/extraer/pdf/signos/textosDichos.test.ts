/*
 * Builds a tiny PDF in memory and checks both halves of the recovery: textosDichos reads the
 * ActualText of a page's marks in order, and ponerDichas hands each text to the glyph in its mark
 * that has no letter.
 */
import { deflateSync } from "node:zlib";
import { OPS } from "unpdf/pdfjs";
import { expect, test } from "vitest";
import { ponerDichas, textosDichos } from "./textosDichos.ts";

/**
 * The lookup searches for a line break followed by «5 0 obj», so the header line has to come
 * first; page 5 then leads to the compressed content in object 7.
 */
const enElPdf = (contenido: string) =>
  Buffer.concat([
    Buffer.from(
      "%PDF-1.4\n5 0 obj\n<</Type /Page\n/Contents 7 0 R>>\nendobj\n7 0 obj\n<</Filter /FlateDecode>> stream\n",
    ),
    deflateSync(Buffer.from(contenido)),
    Buffer.from("\nendstream\nendobj\n"),
  ]);

const marcada = (letra: object) => [
  [OPS.beginMarkedContentProps, ["Span", undefined]],
  [OPS.showText, [[letra]]],
  [OPS.endMarkedContent, null],
];

test("las cifras y la «ft» de una página web que no tienen letra son lo que el navegador deja dicho", () => {
  const pdf = enElPdf(
    "/P <</MCID 6 >>BDC\n/Span<</ActualText (1) >> BDC\n<8e> Tj\nEMC\n/Span<</ActualText (\\)) >> BDC\n<8f> Tj\nEMC\n" +
      "/Span<</ActualText <feff00660074> >> BDC\n<0152> Tj\nEMC\n/Span<</ActualText <feff200b> >> BDC\n<03> Tj\nEMC\nEMC",
  );
  const textos = textosDichos(pdf, { num: 5, gen: 0 });
  expect(textos).toEqual(["1", ")", "ft", "\u200b"]);
  expect(textosDichos(pdf, { num: 9, gen: 0 })).toEqual([]);
  // \376\377 are the bytes FE FF, which select UTF-16BE; «N-» is then 4E 2D, «中», and \055 is that
  // same hyphen in octal.
  const enOctal = enElPdf("/Span<</ActualText (\\376\\377N-N\\055) >> BDC");
  expect(textosDichos(enOctal, { num: 5, gen: 0 })).toEqual(["中中"]);

  const leer = (dichos: readonly string[]) => {
    const letras = ["\0", ")", "\uf603", "\0"].map((unicode) => ({ unicode }));
    const pintado = [[OPS.beginMarkedContentProps, ["P", 6]], ...letras.flatMap(marcada), [OPS.endMarkedContent, null]];
    ponerDichas(
      pintado.map(([orden]) => orden as number),
      pintado.map(([, datos]) => datos),
      () => dichos,
    );
    return letras.map((letra) => ("dicha" in letra ? letra.dicha : undefined));
  };
  // «)» already has its letter, and a zero-width space is nothing readable, so neither glyph is
  // given a text.
  expect(leer(textos)).toEqual(["1", undefined, "ft", undefined]);
  // Si no cuadran, no se sabe de cuál es cada uno.
  expect(leer(textos.slice(1))).toEqual([undefined, undefined, undefined, undefined]);
});
