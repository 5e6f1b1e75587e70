import { readFile } from "node:fs/promises";
import { listarTitulos } from "../../comun/texto/titulos.ts";
import { descodificarTexto } from "../disco/index.ts";
import { quitarDestacado } from "./destacado.ts";
import { contarFormulasPerdidas } from "./formulasPerdidas.ts";
import { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "./resultado.ts";
import { markdownDeRtf } from "./markdownDeRtf.ts";
import { sinForma } from "./programasDeRtf.ts";
import { esRtf, textoDeRtf } from "./rtf.ts";

export async function leerTextoPlano(ruta: string): Promise<ResultadoDeExtraccion> {
  const bytes = await readFile(ruta);
  const deRtf = esRtf(bytes);
  const leido = deRtf ? textoDeRtf(bytes) : descodificarTexto(bytes);
  const conTitulos = deRtf ? markdownDeRtf(leido) : null;
  const original = deRtf ? sinForma(quitarDestacado(leido)).replaceAll("\v", "\n") : leido;
  const texto = pulirTexto(conTitulos ?? original);
  const lineas = contarLineas(original);
  if (conTitulos === null && !/\.(?:md|markdown)$/i.test(ruta)) {
    return recortarResultado(texto, {
      lineas,
      ...(deRtf && contarFormulasPerdidas(texto)),
      procedencia: procedenciaDeLector("texto de ORVELA"),
      estructura: { formato: "texto", titulos: 0, listas: 0, tablas: 0 },
      nota_de_estructura: "Un fichero de texto no dice cuáles son sus títulos, así que entra tal cual, sin capítulos.",
    });
  }
  return recortarResultado(texto, {
    lineas,
    ...(deRtf && contarFormulasPerdidas(texto)),
    procedencia: procedenciaDeLector(deRtf ? "texto de ORVELA" : "markdown de ORVELA"),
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
