import { readFile } from "node:fs/promises";
import { listarTitulos } from "../../comun/texto/titulos.ts";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "./resultado.ts";
import { esRtf, textoDeRtf } from "./rtf.ts";

/** Lo que un texto en español, catalán o inglés lleva fuera del ASCII, tal como lo escribe Windows-1252. */
const SIGNOS_DE_WINDOWS = new Set(
  Buffer.from("áéíóúüñçàèìòùïÁÉÍÓÚÜÑÇÀÈÌÒÙÏ¿¡«»ºª·°´§©®±×÷¼½¾²³¹µ¬£\u00a0\u00ad", "latin1"),
);
for (const signo of [0x80, 0x85, 0x91, 0x92, 0x93, 0x94, 0x95, 0x96, 0x97, 0x99]) SIGNOS_DE_WINDOWS.add(signo); // €…‘’“”•–—™

/**
 * Los bytes de un fichero de texto, como texto. Lo que no es UTF-8 suele venir de un programa viejo de Windows; sólo se
 * lee así si todo lo que tiene es de nuestras lenguas, para no inventar letras en un fichero dañado.
 */
export function descodificarTexto(bytes: Uint8Array): string {
  if (bytes[0] === 0xff && bytes[1] === 0xfe) return new TextDecoder("utf-16le").decode(bytes);
  if (bytes[0] === 0xfe && bytes[1] === 0xff) return new TextDecoder("utf-16be").decode(bytes);
  try {
    return new TextDecoder("utf-8", { fatal: true }).decode(bytes);
  } catch {
    const esDeWindows = bytes.every((byte) => byte < 0x80 || SIGNOS_DE_WINDOWS.has(byte));
    return new TextDecoder(esDeWindows ? "windows-1252" : "utf-8").decode(bytes);
  }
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
