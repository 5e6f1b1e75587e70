import { sonEstrofas } from "../estrofas.ts";
import { type Elemento, ESTILO_DE_CODIGO, textoDe } from "./codigoDeWord.ts";
import { MARCA_DE_IMAGEN } from "./figurasDeWord.ts";
import { MARCA_DE_LISTA } from "./prepararWord.ts";

const LARGO_DE_VERSO = 75;
const NO_ES_UN_VERSO = /^(?:[•*–—-] |\(?[\p{L}\d]{1,3}[.)]|\d)|_{3}/u;

/**
 * Quien copia un poema pulsa Intro detrás de cada verso, y deja un párrafo vacío entre dos estrofas, que el conversor se salta:
 * cada estrofa es un párrafo, y sus versos, renglones de él. Se conocen porque las frases pasan de uno a otro.
 */
export function juntarVersos(documento: Elemento): Elemento {
  const seguidos: Elemento[][] = [];
  for (const hijo of documento.children ?? []) {
    const anterior = seguidos.at(-1)?.find((uno) => textoDe(uno) !== "");
    if (puedeSerVerso(hijo) && anterior && vanJuntos(anterior, hijo)) seguidos.at(-1)!.push(hijo);
    else seguidos.push([hijo]);
  }
  documento.children = seguidos.flatMap((parrafos) => {
    const estrofas = separarEstrofas(parrafos);
    return sonEstrofas(estrofas.map((estrofa) => estrofa.map(textoDe))) ? estrofas.map(comoEstrofa) : parrafos;
  });
  return documento;
}

function puedeSerVerso(parrafo: Elemento): boolean {
  const { type, numbering, styleName } = parrafo;
  const texto = textoDe(parrafo);
  const llevaMarca = ({ name = "", children = [] }: Elemento): boolean =>
    name.startsWith(MARCA_DE_IMAGEN) || name.startsWith(MARCA_DE_LISTA) || children.some(llevaMarca);
  return (
    type === "paragraph" &&
    !numbering &&
    styleName !== ESTILO_DE_CODIGO &&
    texto.length <= LARGO_DE_VERSO &&
    !NO_ES_UN_VERSO.test(texto) &&
    !llevaMarca(parrafo)
  );
}

/** Un título, aunque no lleve su estilo, va en otra letra. */
const vanJuntos = (uno: Elemento, otro: Elemento): boolean =>
  puedeSerVerso(uno) &&
  (textoDe(otro) === "" || (uno.styleName === otro.styleName && vaEnNegrita(uno) === vaEnNegrita(otro)));

const vaEnNegrita = ({ isBold, type, children = [] }: Elemento): boolean =>
  type === "run" ? Boolean(isBold) : children.filter((hijo) => textoDe(hijo) !== "").some(vaEnNegrita);

function separarEstrofas(parrafos: readonly Elemento[]): Elemento[][] {
  const estrofas: Elemento[][] = [[]];
  for (const parrafo of parrafos) {
    if (textoDe(parrafo) !== "") estrofas.at(-1)!.push(parrafo);
    else if (estrofas.at(-1)!.length > 0) estrofas.push([]);
  }
  return estrofas.filter(({ length }) => length > 0);
}

const comoEstrofa = ([primero, ...demas]: readonly Elemento[]): Elemento => ({
  ...primero!,
  children: [primero!, ...demas].flatMap(({ children = [] }, i) =>
    i === 0 ? children : [{ type: "break", breakType: "line" }, ...children],
  ),
});
