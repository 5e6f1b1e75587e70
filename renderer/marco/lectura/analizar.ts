import { Lexer, Marked, type Token, type TokenizerAndRendererExtension, type Tokens } from "marked";

export interface TrozoDeFormula {
  readonly type: "formula";
  readonly raw: string;
  readonly tex: string;
  readonly aparte: boolean;
}

/** Un «$» suelto es dinero: la fórmula va pegada a sus signos y después no sigue una cifra. */
const FORMULAS_EN_LINEA = [
  { patron: /^\$\$([^$]+)\$\$/, aparte: true },
  { patron: /^\\\[([\s\S]+?)\\\]/, aparte: true },
  { patron: /^\\\(([\s\S]+?)\\\)/, aparte: false },
  { patron: /^\$(?![\s$])((?:\\.|[^\\$\n])+?)(?<!\s)\$(?!\d)/, aparte: false },
];
const FORMULA_SOLA = /^ {0,3}(?:\$\$([^$]+)\$\$|\\\[([\s\S]+?)\\\])[ \t]*(?:\n+|$)/;

const enLinea: TokenizerAndRendererExtension = {
  name: "formula",
  level: "inline",
  start: (texto) => {
    const donde = texto.search(/\$|\\[[(]/);
    return donde === -1 ? undefined : donde;
  },
  tokenizer(texto) {
    for (const { patron, aparte } of FORMULAS_EN_LINEA) {
      const partes = patron.exec(texto);
      if (partes) return { type: "formula", raw: partes[0], tex: partes[1]!.trim(), aparte };
    }
    return undefined;
  },
};

const sola: TokenizerAndRendererExtension = {
  name: "formulaSola",
  level: "block",
  start: (texto) => texto.match(/^ {0,3}(?:\$\$|\\\[)/m)?.index,
  tokenizer(texto) {
    const partes = FORMULA_SOLA.exec(texto);
    if (!partes) return undefined;
    return { type: "formula", raw: partes[0], tex: (partes[1] ?? partes[2]!).trim(), aparte: true };
  },
};

const { defaults } = new Marked({ extensions: [enLinea, sola] });

type Enlaces = Lexer["tokens"]["links"];

/** Las direcciones con nombre («[1]: https://…») valen en todo el texto, también en los tramos de antes. */
export function leerEnlacesConNombre(texto: string): Enlaces {
  const definiciones = texto.match(/^ {0,3}\[[^\]\n]+\]:[^\n]+$/gm);
  return definiciones ? new Lexer(defaults).lex(definiciones.join("\n\n")).links : {};
}

/** Los bloques de un tramo. Lo que el analizador no aguanta, como miles de citas anidadas, se enseña tal cual. */
export function analizarMarkdown(texto: string, enlaces: Enlaces = {}): readonly Token[] {
  const lector = new Lexer(defaults);
  lector.tokens.links = { ...enlaces };
  try {
    return lector.lex(texto);
  } catch {
    return [{ type: "text", raw: texto, text: texto } satisfies Tokens.Text];
  }
}
