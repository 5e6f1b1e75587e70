import { separar } from "./cambiarPiezas.ts";
import { escribirRenglon, type Pieza } from "./renglon.ts";

const IGUAL = "[=≈≃≅]+";
const DESIGUAL = "[<>≤≥⩽⩾≠∈]";
const VA_A = "[→⟶⊥∥]";
const ACABA_UNA_FORMULA = new RegExp(
  String.raw`^(?![∀∃][^=]*$)(?=.* (?:${IGUAL}|${DESIGUAL}|${VA_A}) ).*[\p{L}\p{M}\p{N})\]}∥|∅∞%′]$(?<! (?:[yeou]|if|si|al|de|el|en|es|la|lo|no|se|un|\p{Ll}{3,})|\{[^}]*\|)`,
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

/** Entre dos palabras de un renglón estirado puede haber lo mismo, pero no acaban una fórmula y empiezan otra. */
const HUECO_DE_FORMULA = 0.5;
const FORMULAS_DE_UN_RENGLON = 8;

/** «a = b   c = d», sin nada que las separe, parecería una sola cuenta. */
export function escribirFormulas(piezas: readonly Pieza[], y: number, tam: number, esEntero = true): string {
  const texto = escribirRenglon(piezas, y, tam, esEntero);
  if (!/=.*=/.test(texto)) return texto;
  const partes = separar(piezas, () => HUECO_DE_FORMULA * tam);
  if (partes.length > FORMULAS_DE_UN_RENGLON) return texto;
  for (const i of partes.keys()) {
    const [una, otras] = [partes.slice(0, i).flat(), partes.slice(i).flat()];
    if (una.length === 0) continue;
    const escrita = escribirRenglon(una, y, tam, esEntero);
    if (sonFormulasSeguidas(escrita, escribirRenglon(otras, y, tam, false))) {
      return `${escrita}; ${escribirFormulas(otras, y, tam, false)}`;
    }
  }
  return texto;
}
