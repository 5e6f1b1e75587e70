import { expect, test } from "vitest";
import { escribirEnlaces } from "./enlaces.ts";
import { direccionesDe } from "./paquete.ts";
import { textoSeguidoDe } from "./xml.ts";

const ENLACES = new Map([
  ["r1", "https://ine.es/a%C3%B1o?a=1&b=2"],
  ["r2", "https://es.wikipedia.org/wiki/C%C3%A9lula_animal"],
]);

const deWord = (estilo: string, ...trozos: readonly (string | readonly [string, string])[]) =>
  `<w:p><w:pPr>${estilo}</w:pPr>${trozos
    .map((trozo) =>
      typeof trozo === "string"
        ? `<w:r><w:t>${trozo}</w:t></w:r>`
        : `<w:hyperlink r:id="${trozo[0]}" w:history="1"><w:r><w:t>${trozo[1]}</w:t></w:r></w:hyperlink>`,
    )
    .join("")}</w:p>`;

const dePowerPoint = (clase: string, texto: string) =>
  `<p:sp useBgFill="1"><p:nvPr><p:ph type="${clase}"/></p:nvPr><p:txBody><a:p><a:r><a:rPr><a:hlinkClick r:id="r1"/></a:rPr><a:t>${texto}</a:t></a:r><a:r><a:t>.</a:t></a:r></a:p></p:txBody></p:sp>`;

test("el enlace que no dice a dónde lleva trae su dirección, y los de las palabras de una frase o de un título, no", () => {
  const casos: readonly (readonly [xml: string, leido: string])[] = [
    [deWord("", ["r1", "Explicación"]), "Explicación (https://ine.es/año?a=1&amp;b=2)"],
    [
      deWord("", "La guía está ", ["r1", "aquí"], ", entera."),
      "La guía está aquí (https://ine.es/año?a=1&amp;b=2), entera.",
    ],
    [
      deWord("", "Pincha en los siguientes enlaces: ", ["r1", "¿Cuántos somos?"], " y ", ["r2", "Sus partes"]),
      "Pincha en los siguientes enlaces: ¿Cuántos somos? (https://ine.es/año?a=1&amp;b=2) y Sus partes (https://es.wikipedia.org/wiki/Célula_animal)",
    ],
    [deWord("", "La ", ["r1", "población"], " crece."), "La población crece."],
    [deWord("", "El enlace ", ["r1", "covalente"], " une átomos."), "El enlace covalente une átomos."],
    [deWord("", ["r2", "Célula animal"]), "Célula animal"],
    [deWord("", ["r1", "www.ine.es"]), "www.ine.es"],
    [deWord("", ["r9", "Explicación"]), "Explicación"],
    [deWord('<w:pStyle w:val="Ttulo1"/>', ["r1", "Explicación"]), "Explicación"],
    [dePowerPoint("body", "Guía para primero"), "Guía para primero (https://ine.es/año?a=1&amp;b=2)."],
    [dePowerPoint("ctrTitle", "Guía para primero"), "Guía para primero."],
  ];
  expect(casos.map(([xml]) => textoSeguidoDe(escribirEnlaces(xml, ENLACES)).trim())).toEqual(
    casos.map(([, leido]) => leido),
  );
});

test("una dirección mal escrita o un enlace puesto en una imagen no impiden leer el documento", () => {
  const raros = new Map([
    ["r1", "HTTP://www.ugr.es"],
    ["r2", "http:///a"],
  ]);
  const leer = (id: string) => textoSeguidoDe(escribirEnlaces(deWord("", [id, "Explicación"]), raros)).trim();
  expect([leer("r1"), leer("r2")]).toEqual(["Explicación (HTTP://www.ugr.es)", "Explicación"]);
  const imagen = `<w:p><w:hyperlink r:id="r1"><w:r><w:drawing><wp:posOffset>1270</wp:posOffset></w:drawing></w:r></w:hyperlink></w:p>`;
  expect(escribirEnlaces(imagen, raros)).toBe(imagen);
});

test("la dirección de un enlace se escribe entera y sigue llevando a la misma página", async () => {
  const casos = [
    [`"https://x.es/Newton's_laws"`, "https://x.es/Newton's_laws"],
    ["'https://x.es/a'", "https://x.es/a"],
    ['"https://x.es/a%2520b"', "https://x.es/a%2520b"],
    ['"https://x.es/a%01b"', "https://x.es/a%01b"],
    ['"https://x.es/a%EF%BF%BEb"', "https://x.es/a%EF%BF%BEb"],
  ] as const;
  const relaciones = casos.map(([destino], i) => `<Relationship Id="r${i}" Target=${destino} TargetMode='External'/>`);
  const paquete = {
    nombres: ["word/_rels/document.xml.rels"],
    tamano: () => 0,
    leer: () => Promise.resolve(Buffer.from(relaciones.join(""))),
  };
  const enlaces = await direccionesDe(paquete, "word/document.xml");
  const leidos = casos.map((_, i) => textoSeguidoDe(escribirEnlaces(deWord("", [`r${i}`, "Guía"]), enlaces)).trim());
  expect(leidos).toEqual(casos.map(([, direccion]) => `Guía (${direccion})`));
});

test("un enlace partido en trozos lleva su dirección una sola vez, al final", () => {
  const trozo = (id: string, texto: string) =>
    `<a:r><a:rPr><a:hlinkClick r:id="${id}"/></a:rPr><a:t>${texto}</a:t></a:r>`;
  const enlaces = new Map([
    ["r1", "https://x.es/b"],
    ["r2", "https://y.es/c"],
  ]);
  const leer = (xml: string) => textoSeguidoDe(escribirEnlaces(xml, enlaces)).trim();
  const partido = trozo("r1", "Guía ") + trozo("r1", "nue") + trozo("r1", "va");
  expect(leer(`<a:p>${partido}</a:p>`)).toBe("Guía nueva (https://x.es/b)");
  expect(leer(`<a:p><a:r><a:t>Pincha en: </a:t></a:r>${partido}${trozo("r2", " Vídeo")}</a:p>`)).toBe(
    "Pincha en: Guía nueva (https://x.es/b) Vídeo (https://y.es/c)",
  );
  expect(leer(deWord("", "Pincha en: ", ["r1", "Guía nue"], ["r1", "va"], ["r2", " Vídeo"]))).toBe(
    "Pincha en: Guía nueva (https://x.es/b) Vídeo (https://y.es/c)",
  );
});
