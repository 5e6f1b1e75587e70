import { mkdtemp, rm, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { hacerZip } from "../../../pruebas/documentos.ts";
import { leerPptx } from "./powerpoint.ts";

const forma = (hueco: string, ...parrafos: readonly string[]) =>
  `<p:sp><p:nvPr>${hueco}</p:nvPr><p:txBody>${parrafos.join("")}</p:txBody></p:sp>`;
const parrafo = (texto: string, suyo = "") => `<a:p><a:pPr>${suyo}</a:pPr><a:r><a:t>${texto}</a:t></a:r></a:p>`;
const [CON_PUNTO, SIN_PUNTO] = ['<a:buChar char="•"/>', "<a:buNone/>"];
const estilo = (vineta: string) => `<a:lstStyle><a:lvl1pPr>${vineta}</a:lvl1pPr></a:lstStyle>`;
const relacion = (clase: string) =>
  `<Relationships><Relationship Id="a" Target="../${clase}s/${clase}1.xml"/></Relationships>`;

async function leer(...formas: readonly string[]): Promise<string> {
  const partes = {
    "ppt/slides/slide1.xml": `<p:sld>${formas.join("")}</p:sld>`,
    "ppt/slides/_rels/slide1.xml.rels": relacion("slideLayout"),
    "ppt/slideLayouts/slideLayout1.xml": `<p:sldLayout>${forma('<p:ph type="subTitle" idx="1"/>', estilo(SIN_PUNTO))}${forma('<p:ph idx="2"/>')}</p:sldLayout>`,
    "ppt/slideLayouts/_rels/slideLayout1.xml.rels": relacion("slideMaster"),
    "ppt/slideMasters/slideMaster1.xml": `<p:sldMaster><p:txStyles><p:bodyStyle><a:lvl1pPr>${CON_PUNTO}</a:lvl1pPr></p:bodyStyle></p:txStyles></p:sldMaster>`,
  };
  const carpeta = await mkdtemp(join(tmpdir(), "orvela-vinetas-"));
  try {
    await writeFile(join(carpeta, "aves.pptx"), await hacerZip(partes));
    return (await leerPptx(join(carpeta, "aves.pptx"))).texto;
  } finally {
    await rm(carpeta, { recursive: true });
  }
}

test("lo que no dice si lleva punto lo lleva si se lo pone su diseño, y el que alguien ha tecleado es el de una lista", async () => {
  const texto = await leer(
    forma('<p:ph type="title"/>', parrafo("Aves")),
    forma('<p:ph type="subTitle" idx="1"/>', parrafo("Con plumas")),
    forma('<p:ph idx="2"/>', parrafo("Vuelan"), parrafo("Casi todas", SIN_PUNTO)),
    forma("", parrafo("Un cuadro"), parrafo("Un punto", CON_PUNTO), parrafo("• Tecleado")),
    `<p:graphicFrame><a:tr><a:tc>${parrafo("• Uno")}${parrafo("• Dos")}</a:tc></a:tr></p:graphicFrame>`,
  );
  expect(texto).toBe(
    "## Diapositiva 1 · Aves\n\nCon plumas\n\n- Vuelan\n\nCasi todas\n\nUn cuadro\n\n- Un punto\n- Tecleado\n\n| • Uno • Dos |\n| --- |",
  );
});

test("un cuadro de texto con miles de párrafos no detiene la lectura", async () => {
  expect(await leer(forma("", parrafo("Uno").repeat(8000)))).toMatch(/^## Diapositiva 1\n\nUno\n/);
});
