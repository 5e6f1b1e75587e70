/*
 * Checks that text drawn inside WMF and EMF pictures of embedded objects comes back as rows of a
 * slide's Markdown. Two builders turn the same placed words into minimal binary drawings, an
 * in-memory package links them to the slide, and the letters found are handed to the slide
 * converter.
 */
import { expect, test } from "vitest";
import { diapositivaAMarkdown } from "./diapositiva.ts";
import { letrasDeObjetos } from "./metaficheros.ts";

type Puesto = readonly [texto: string, x: number, y: number];

function hacerWmf(puestos: readonly Puesto[]): Buffer {
  const ordenes = puestos.map(([texto, x, y]) => {
    // The text is padded to an even length because the record states its size in 16-bit words:
    // «Año» takes 18 bytes, written as 9.
    const orden = Buffer.alloc(14 + 2 * Math.ceil(texto.length / 2));
    orden.writeUInt32LE(orden.length / 2);
    for (const [i, dato] of [0x0a32, y, x, texto.length].entries()) orden.writeUInt16LE(dato, 4 + 2 * i);
    orden.write(texto, 14, "latin1");
    return orden;
  });
  return Buffer.concat([Buffer.alloc(18), ...ordenes]);
}

function hacerEmf(puestos: readonly Puesto[]): Buffer {
  const ordenes = puestos.map(([texto, x, y]) => {
    const orden = Buffer.alloc(76 + 2 * texto.length);
    // Bounds 50 wide and 20 high make the reader place each word by its box, so y = 100 is read as
    // 110.
    const datos = [84, orden.length, x, y, x + 50, y + 20, 0, 0, 0, 0, 0, texto.length, 76];
    for (const [i, dato] of datos.entries()) orden.writeUInt32LE(dato, 4 * i);
    orden.write(texto, 76, "utf16le");
    return orden;
  });
  return Buffer.concat(ordenes);
}

test("lo escrito en una tabla de Excel metida en una diapositiva se lee por renglones, la diga ella o un dibujo de los de antes", async () => {
  // The second «Ventas» lies 4 right and 4 below the first, under twice the row step of (600 -
  // 100) / 100 = 5, so it is dropped as a shadow.
  const tabla: Puesto[] = [
    ["Año", 100, 100],
    ["2023", 100, 600],
    ["Ventas", 500, 101],
    ["Ventas", 504, 105],
    ["12 %", 500, 600],
  ];
  const relacion = (id: string, destino: string) => `<Relationship Id="${id}" Target="${destino}"/>`;
  const partes: Readonly<Record<string, string | Buffer>> = {
    "ppt/slides/_rels/slide1.xml.rels": relacion("rId1", "../a.vml") + relacion("rId2", "../media/b.emf"),
    "ppt/a.vml": '<v:shape id="Tabla" o:spid="_x0000_s7"><v:fill on="f"/><v:imagedata o:relid="rId1"/></v:shape>',
    "ppt/_rels/a.vml.rels": relacion("rId1", "media/a.wmf"),
    "ppt/media/a.wmf": hacerWmf(tabla),
    "ppt/media/b.emf": hacerEmf(tabla.slice(0, 3)),
  };
  const paquete = {
    nombres: Object.keys(partes),
    tamano: () => 0,
    leer: (nombre: string) => Promise.resolve(Buffer.from(partes[nombre]!)),
  };
  const objeto = (spid: string, imagen = "") =>
    `<p:graphicFrame><p:oleObj spid="${spid}" progId="Excel.Sheet.12"/>${imagen}</p:graphicFrame>`;
  const xml = `<p:sld>${objeto("_x0000_s7")}${objeto("", '<p:pic><a:blip r:embed="rId2"/></p:pic>')}</p:sld>`;
  const letras = await letrasDeObjetos(paquete, "ppt/slides/slide1.xml", xml);
  const { bloques } = diapositivaAMarkdown(xml, new Map(), new Map(), undefined, letras);
  expect(bloques.map(({ escrito }) => escrito)).toEqual(["[imagen]", "Año Ventas  \n2023 12 %", "Año Ventas  \n2023"]);
});
