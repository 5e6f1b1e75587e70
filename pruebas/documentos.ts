import { buffer } from "node:stream/consumers";
import { ZipFile } from "yazl";

export interface LineaDePrueba {
  readonly texto: string;
  readonly tam?: number;
}

const HELVETICA = "<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>";
const TIMES = "<</Type/Font/Subtype/Type1/BaseFont/Times-Roman/Encoding/WinAnsiEncoding>>";

/**
 * Un PDF mínimo, con una línea debajo de otra en cada página y, si se dan, unas anotaciones encima y el orden en que se escribieron
 * las líneas de la primera, que puede no ser el de pintarlas.
 */
export function hacerPdf(
  paginas: readonly (readonly LineaDePrueba[])[],
  fuente = HELVETICA,
  anotaciones: readonly string[] = [],
  programa = "",
  escritas: readonly number[] = [],
): Buffer {
  const letra = 3;
  const parrafos = escritas.map((_, n) => `${4 + 2 * paginas.length + n} 0 R`);
  const estructura = `/K[${escritas.map((n) => parrafos[n]).join(" ")}]/ParentTree<</Nums[0[${parrafos.join(" ")}]]>>`;
  const objetos = [
    `<</Type/Catalog/Pages 2 0 R/StructTreeRoot<<${estructura}>>>>`,
    `<</Type/Pages/Count ${paginas.length}/Kids[${paginas.map((_, i) => `${4 + 2 * i} 0 R`).join(" ")}]>>`,
    fuente,
    ...paginas.flatMap((lineas, i) => {
      const dibujo = lineas.map(
        ({ texto, tam = 10 }, n) => `/P<</MCID ${n}>>BDC /F ${tam} Tf 1 0 0 1 50 ${760 - 25 * n} Tm (${texto}) Tj EMC`,
      );
      const contenido = `BT ${dibujo.join("\n")} ET`;
      return [
        `<</Type/Page/Parent 2 0 R/StructParents 0/MediaBox[0 0 595 842]/Annots[${anotaciones.join("")}]/Contents ${5 + 2 * i} 0 R/Resources<</Font<</F ${letra} 0 R/T ${TIMES}>>>>>>`,
        `<</Length ${Buffer.byteLength(contenido, "latin1")}>>stream\n${contenido}\nendstream`,
      ];
    }),
    ...escritas.map((_, n) => `<</S/P/Pg 4 0 R/K ${n}>>`),
  ];
  const trozos = ["%PDF-1.4\n"];
  const lugares: number[] = [];
  let lugar = trozos[0]!.length;
  for (const [i, objeto] of objetos.entries()) {
    const trozo = `${i + 1} 0 obj${objeto}endobj\n`;
    lugares.push(lugar);
    trozos.push(trozo);
    lugar += Buffer.byteLength(trozo, "latin1");
  }
  const tabla = lugares.map((sitio) => `${String(sitio).padStart(10, "0")} 00000 n \n`).join("");
  trozos.push(
    `xref\n0 ${objetos.length + 1}\n0000000000 65535 f \n${tabla}`,
    `trailer<</Size ${objetos.length + 1}/Root 1 0 R/Info<</Producer(${programa})>>>>\nstartxref\n${lugar}\n%%EOF`,
  );
  return Buffer.from(trozos.join(""), "latin1");
}

/** Un documento de Office con sólo las partes que se dan. */
export async function hacerZip(partes: Readonly<Record<string, string | Buffer>>): Promise<Buffer> {
  const zip = new ZipFile();
  for (const [nombre, contenido] of Object.entries(partes)) zip.addBuffer(Buffer.from(contenido), nombre);
  zip.end();
  return buffer(zip.outputStream);
}
