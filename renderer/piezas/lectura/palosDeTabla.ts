import { FORMAS_DE_FORMULA } from "./formasDeFormula.ts";

/** Una tabla, o un trozo de código, que puede llevar dentro algo parecido. */
const TABLA_O_CODIGO = /^ {0,3}(`{3,}|~{3,})[^]*?\n {0,3}\1|^(?=.*\|).*\n([ \t>|:]*-[-|: \t]*)$(?:\n(?=.*\|).*)*/gm;
const PALO = /(?<!\\)\|/g;
const CODIGO_O_FORMULA = new RegExp(["`[^`]+`", ...FORMAS_DE_FORMULA.map(({ forma }) => forma.source)].join("|"), "g");

const contarCeldas = (fila: string) => fila.replace(/^[\s>]*\||(?<!\\)\|\s*$/g, "").split(PALO).length;

/** El palo de «$|x|$» o «`a || b`» no separa dos celdas: la fila tendría más que la tabla, y se perdería su final. */
export const protegerPalos = (texto: string): string =>
  texto.replace(TABLA_O_CODIGO, (tabla, _codigo, raya: string | undefined) => {
    if (!raya) return tabla;
    const columnas = contarCeldas(raya);
    return tabla
      .split("\n")
      .map((fila) =>
        contarCeldas(fila) > columnas
          ? fila.replace(CODIGO_O_FORMULA, (trozo) => trozo.replace(PALO, String.raw`\|`))
          : fila,
      )
      .join("\n");
  });
