import { readFile } from "node:fs/promises";
import { listarTitulos } from "../../comun/texto/titulos.ts";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "./resultado.ts";
import { esRtf, textoDeRtf } from "./rtf.ts";

/**
 * Lo que ninguna lengua pone en una palabra, como en «m‡s» o en «cafŽ»: el fichero es de otro ordenador. Las rayas y las
 * comillas sí pueden ir pegadas.
 */
const FUERA_DE_SITIO =
  /(?<=\p{L})(?![\p{Pd}…’“”·ºª\u00a0\u00ad])[^\p{L}\p{ASCII}](?=\p{L})|(?<=\p{L})[√¬]|(?<=\p{Ll})(?![A-Z])\p{Lu}/gu;

/**
 * Los bytes de un fichero de texto, como texto. Lo que no es UTF-8 suele venir de un programa viejo de Windows o de Mac.
 * Uno en UTF-8 con algún byte estropeado sigue siéndolo: leído de otra manera tendría letras que nadie escribió.
 */
export function descodificarTexto(bytes: Uint8Array): string {
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return new TextDecoder("utf-16le").decode(bytes);
  if (bytes[0] === 0xfe && bytes[1] === 0xff) return new TextDecoder("utf-16be").decode(bytes);
  const enUtf8 = new TextDecoder("utf-8").decode(bytes);
  const rotas = contar(enUtf8, /\ufffd/g);
  if (rotas === 0 || rotas <= contar(enUtf8, /[\u0080-\ufffc]/g)) return enUtf8;
  let mejor = { texto: enUtf8, garabatos: rotas };
  for (const alfabeto of ["windows-1252", "macintosh"]) {
    const texto = new TextDecoder(alfabeto).decode(bytes);
    const garabatos = contar(texto, FUERA_DE_SITIO);
    if (garabatos < mejor.garabatos) mejor = { texto, garabatos };
  }
  return mejor.texto;
}

export async function leerTextoPlano(ruta: string): Promise<ResultadoDeExtraccion> {
  const bytes = await readFile(ruta);
  const original = esRtf(bytes) ? textoDeRtf(bytes) : descodificarTexto(bytes);
  const texto = pulirTexto(original);
  const lineas = contarLineas(original);
  if (!/\.(?:md|markdown)$/i.test(ruta)) {
    return recortarResultado(texto, {
      lineas,
      procedencia: procedenciaDeLector("texto de ORVELA"),
      estructura: { formato: "texto", titulos: 0, listas: 0, tablas: 0 },
      nota_de_estructura: "Un fichero de texto no dice cuáles son sus títulos, así que entra tal cual, sin capítulos.",
    });
  }
  return recortarResultado(texto, {
    lineas,
    procedencia: procedenciaDeLector("markdown de ORVELA"),
    estructura: {
      formato: "markdown",
      titulos: listarTitulos(texto).length,
      listas: contar(texto, /(?:^|\n[ \t]*\n)[ \t]*(?:[-*+]|\d+\.) /g),
      tablas: contar(texto, /(?:^|\n)\|[^\n]*\|[ \t]*\n\|[ |:-]*\|/g),
    },
  });
}

function contarLineas(texto: string): number {
  let lineas = 1;
  for (let i = texto.indexOf("\n"); i !== -1; i = texto.indexOf("\n", i + 1)) lineas += 1;
  return lineas;
}

function contar(texto: string, patron: RegExp): number {
  let veces = 0;
  while (patron.exec(texto)) veces += 1;
  return veces;
}
