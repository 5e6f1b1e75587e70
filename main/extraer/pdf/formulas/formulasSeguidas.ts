import { separar } from "./cambiarPiezas.ts";
import { FUNCIONES } from "./juntarPiezas.ts";
import type { Pieza } from "./pieza.ts";
import { escribirRenglon } from "./renglon.ts";

const IGUAL = "[=≈≃≅]+";
const DESIGUAL = "[<>≤≥⩽⩾≠∈]";
const VA_A = "[→⟶⊥∥]";
/** Una reacción acaba muchas veces en la carga de un ion: «↔ HA + OH^−». */
const REACCIONA = "[↔⇌⇄]";
const ACABA_UNA_FORMULA = new RegExp(
  String.raw`^(?![∀∃][^=]*$)(?=.* (?:${IGUAL}|${DESIGUAL}|${VA_A}|${REACCIONA}) ).*(?:[\p{L}\p{M}\p{N})\]}∥|∅∞%′]|\^[+−])$(?<! (?:[yeoóu]|if|or|si|al|de|el|en|es|la|lo|no|se|un|\p{Ll}{3,})|\{[^}]*\|)`,
  "u",
);
/** «x», «f(a, b)» o «a + b». */
const MIEMBRO = String.raw`(?:\S+|\p{L}\S*\([^()=]+\))(?: [∪∩×⋅\\+−·] \S+)*`;
/** «x = 1», «cos a = 1», «f(a, b) = 1», «a + b = 1»; «Proy_A B = 1»; y «∫ x dx = 1». */
const EMPIEZA_OTRA = new RegExp(
  String.raw`^(?!\d(?!\p{Ll} )|[∀∃])(?:(?:cos|sen|sin|tan|tg|ln|log) )?${MIEMBRO}(?:(?<=_\S+) \S{1,3})? ${IGUAL} \S|^(?:[∫∬∭∮∑∏]|l[íi]m_).* ${IGUAL} \S`,
  "u",
);
/** «y > 0» y «0 ≤ y»; pero «(x > 0)» dice cuándo vale la de antes, y «Archivo > Nuevo» es lo que se elige en un menú. */
const EMPIEZA_UNA_DESIGUALDAD = new RegExp(
  String.raw`^(?![\d∀∃]|\p{L}{3}|\((?:[^()]|\([^()]*\))*${DESIGUAL})${MIEMBRO} ${DESIGUAL} \S|^\d[\d.,]* [<≤⩽] \S`,
  "u",
);

/** «s : x + y = 1», «g : B → C» y «H1 : μ > 5», pero no «m : masa»; y «q → r» y «c ∥ d». */
const EMPIEZA_CON_SU_NOMBRE = new RegExp(
  String.raw`^(?!\p{L}{3})\p{L}\S{0,5} ?[:∶] .*(?:${IGUAL}|${DESIGUAL}|${VA_A}) \S|^(?:∴ )?(?!\p{L}{3})\p{L}\S* ${VA_A} \S`,
  "u",
);

/** «s = ∑ y» y, en otro renglón o tras un hueco ancho, «z = 1»: con un espacio parecerían multiplicarse «y» y «z». */
export const sonFormulasSeguidas = (una: string, otra: string): boolean =>
  ACABA_UNA_FORMULA.test(una) &&
  [EMPIEZA_OTRA, EMPIEZA_UNA_DESIGUALDAD, EMPIEZA_CON_SU_NOMBRE].some((empieza) => empieza.test(otra));

/** La que está entera: lo que sigue a otra empieza por su «=» o por lo que suma. */
const IGUALDAD = /^[\p{L}\p{N}(√∇∂∫∑][^=]*= .*[\p{L}\p{M}\p{N})\]}∞]$/u;
/** Las de una frase, y no «sen» ni «log». */
const PALABRA = new RegExp(`(?<!\\p{L})(?!(?:${FUNCIONES})(?!\\p{L}))\\p{L}{3}`, "u");

export const esIgualdad = (texto: string): boolean => IGUALDAD.test(texto) && !PALABRA.test(texto);

/** Más de lo que hay a los lados de un signo. Con un hueco aún mayor ya llegan como dos celdas. */
const HUECO_DE_FORMULA = 0.5;
const FORMULAS_DE_UN_RENGLON = 8;

/** «a = b   c = d», sin nada que las separe, parecería una sola cuenta. En una frase o en un programa no falta ningún signo. */
export function escribirFormulas(piezas: readonly Pieza[], y: number, tam: number, esEntero = true): string {
  const texto = escribirRenglon(piezas, y, tam, esEntero);
  if (!/=.*=/.test(texto) || PALABRA.test(texto) || piezas.some(({ fija }) => fija)) return texto;
  const partes = separar(piezas, () => HUECO_DE_FORMULA * tam);
  if (partes.length > FORMULAS_DE_UN_RENGLON) return texto;
  for (const i of partes.keys()) {
    const [una, otras] = [partes.slice(0, i).flat(), partes.slice(i).flat()];
    if (una.length === 0) continue;
    const escrita = escribirRenglon(una, y, tam, esEntero);
    const siguen = escribirRenglon(otras, y, tam, false);
    if (esIgualdad(escrita) && esIgualdad(siguen.replace(/[.,;]$/, "")) && sonFormulasSeguidas(escrita, siguen)) {
      return `${escrita}; ${escribirFormulas(otras, y, tam, false)}`;
    }
  }
  return texto;
}
