import { agrupar, escribirRotulo } from "../../exponentes.ts";
import { partir, sustituir } from "./cambiarPiezas.ts";
import { enFila } from "./enFila.ts";
import { FRASE } from "./palabras.ts";
import { PEQUENA, type Pieza } from "./pieza.ts";
import { escribirPiezas } from "./renglon.ts";

/** Lo que puede haber entre un rótulo y lo suyo: LaTeX los pinta seguidos, y de una página web se lee antes todo el renglón. */
const CERCA = 8;
const CERCA_EN_LA_WEB = 60;

/** Lo que el rótulo se aparta de su renglón, en letras: un exponente y un subíndice se quedan más cerca. */
const DEBAJO = [-1.15, -0.55] as const;
const ENCIMA = [0.62, 1.2] as const;
/** Unos puntos no tienen exponente, y lo suyo puede estar tan bajo como uno. */
const SOBRE_PUNTOS = [0.3, 1.2] as const;
const EN_SU_RENGLON = [-0.45, 0.6] as const;
/** Lo que puede no estar justo en medio de lo suyo, y lo que separa dos de sus palabras. */
const DESCENTRADO = 0.06;
const HUECO_DE_PALABRA = 0.4;
/** Y lo menos que mide su letra, de la de lo suyo, y lo más largo que es: debajo de un título grande va lo que dice. */
const LETRA = 0.6;
const LARGO = 25;

/** Un elemento, una fórmula química o una letra: nunca una cuenta ni una frase. */
const SE_ROTULA = /^(?:\p{L}\p{M}?|[\d()[\]])+$|^[⇌→⟶⟷](?:[_^]|$)/u;

/** Los de «a · a · · · a», que llevan encima cuántas veces. */
const PUNTOS = /^(?:(?:[·⋅.] ?){3}|[⋯…])$/;
/** «n» y «n veces», pero no el nombre de la orden que está en el renglón de encima: «history». */
const VECES = /^(?!\p{L}{2})[\p{L}\d(]/u;

/** Lo que algo lleva justo en medio, encima o debajo, en pequeño y sin ninguna llave: «(HA)_ácido + B_base», «Cu^(+2)». */
export const ponerRotulos = (piezas: readonly Pieza[]): readonly Pieza[] =>
  rotulosPosibles(piezas).reduce((juntas, rotulo) => rotular(juntas, rotulo) ?? juntas, piezas);

const ES_FLECHA = /^[⇌→⟶⟷]/;

/** «COOH» y «CuSO» parecerían palabras; «INSTITUTO» lo es: la «T» no es ningún elemento. */
const ES_QUIMICA = /^(?:\p{Lu}\p{Ll}|[BCFHIKNOPRSUVWXY]|[\d()[\]·+\s])+$/u;

const ES_ELEMENTO = /^\p{Lu}\p{Ll}?$/u;
const ES_OXIDACION = /^(?:[+−–-] ?\d|0)$/;

/** Los trozos seguidos en la misma letra, con sus subíndices. Un número de oxidación, «+5», puede tocar al de al lado. */
function rotulosPosibles(piezas: readonly Pieza[]): readonly (readonly Pieza[])[] {
  const grupos: Pieza[][] = [];
  for (const pieza of piezas) {
    const grupo = grupos.at(-1);
    if (grupo && (cuelgaDe(pieza, grupo.at(-1)!) || sigueA(pieza, grupo))) grupo.push(pieza);
    else grupos.push([pieza]);
  }
  return grupos.filter((grupo) => grupo.some(({ texto }) => /[\p{L}\d]/u.test(texto)));
}

const sigueA = ({ texto, x, y, tam }: Pieza, grupo: readonly Pieza[]): boolean =>
  Math.abs(y - grupo[0]!.y) < 0.1 * tam &&
  Math.abs(tam - grupo[0]!.tam) < 0.1 * tam &&
  Math.abs(x - grupo.at(-1)!.fin) < HUECO_DE_PALABRA * tam &&
  !(/^[+−–-]/.test(texto) && ES_OXIDACION.test(grupo.map((una) => una.texto).join("")));

export const cuelgaDe = (pieza: Pieza, letra: Pieza): boolean =>
  pieza.tam < PEQUENA * letra.tam &&
  Math.abs(pieza.x - letra.fin) < 0.15 * letra.tam &&
  estaEntre(subidaDe(pieza, letra), EN_SU_RENGLON);

interface Partido {
  readonly dentro: readonly Pieza[];
  /** Aquella en la que cae el medio, entera o en dos. */
  readonly partes: readonly Pieza[];
}

const subidaDe = ({ y }: Pieza, letra: Pieza): number => (y - letra.y) / letra.tam;
const estaEntre = (sube: number, [desde, hasta]: readonly [number, number]): boolean => sube > desde && sube < hasta;

function rotular(piezas: readonly Pieza[], rotulo: readonly Pieza[]): readonly Pieza[] | null {
  const primera = rotulo[0]!;
  const i = piezas.indexOf(primera);
  const cerca = primera.cuerpo === undefined ? CERCA : CERCA_EN_LA_WEB;
  const vecinas = piezas.slice(Math.max(0, i - cerca), i + rotulo.length + cerca);
  const grandes = vecinas.filter(({ tam }) => primera.tam < PEQUENA * tam);
  const medio = (primera.x + rotulo.at(-1)!.fin) / 2;
  const centradas = grandes.filter(({ x, fin }) => x < medio && fin > medio);
  const conVeces = contarPuntos(piezas, rotulo, centradas);
  if (conVeces) return conVeces;
  // Una palabra en letra menor en medio de un texto no es de lo que tiene encima.
  if (grandes.some((letra) => estaEntre(subidaDe(primera, letra), EN_SU_RENGLON))) return null;
  // En una página web, lo que una frase o el nombre de una columna tienen encima de una fórmula no es de ella.
  const esDeFormula = ({ cuerpo }: Pieza) => cuerpo !== undefined;
  const suya = centradas.find(
    (letra) =>
      esDeFormula(letra) === esDeFormula(primera) &&
      [DEBAJO, ENCIMA].some((sitio) => estaEntre(subidaDe(primera, letra), sitio)),
  );
  if (!suya) return null;
  const renglon = vecinas.filter((una) => estaEntre(subidaDe(una, suya), EN_SU_RENGLON));
  const enMedio = loDeEnMedio(renglon, suya, medio);
  if (!enMedio || !puedeRotularse(enMedio, rotulo, suya, renglon)) return null;
  const { dentro, partes } = enMedio;
  const sueltas = piezas.flatMap((pieza) => (pieza === suya ? partes : [pieza]));
  const manda = dentro.find(({ tam }) => tam === suya.tam)!;
  const otras = [...dentro.filter((una) => una !== manda), ...rotulo];
  const base = escribirPiezas(enFila(dentro));
  return sustituir(sueltas, manda, otras, escribirConRotulo(base, rotulo, subidaDe(primera, suya) > 0));
}

const escritoEn = (rotulo: readonly Pieza[]): string => rotulo.map(({ texto }) => texto).join("");

/** Los puntos de «a · a · · · a», con cuántas veces. */
function contarPuntos(
  piezas: readonly Pieza[],
  rotulo: readonly Pieza[],
  centradas: readonly Pieza[],
): readonly Pieza[] | null {
  const escrito = escritoEn(rotulo);
  const puntos = centradas.find(
    (letra) => PUNTOS.test(letra.texto.trim()) && estaEntre(subidaDe(rotulo[0]!, letra), SOBRE_PUNTOS),
  );
  if (!puntos || escrito.length >= LARGO || !VECES.test(escrito.trim())) return null;
  // Hay quien escribe «n)».
  const veces = escribirPiezas(enFila(rotulo)).replace(/^([^()]+)\)$/, "$1");
  return sustituir(piezas, puntos, rotulo, ` (${puntos.texto.trim()})${escribirRotulo(veces)} `);
}

/** Ni una frase, ni un título con otro debajo en letra menor. */
function puedeRotularse(
  { dentro, partes }: Partido,
  rotulo: readonly Pieza[],
  suya: Pieza,
  renglon: readonly Pieza[],
): boolean {
  const escrito = escritoEn(rotulo);
  const letras = dentro.map(({ texto, tam }) => (tam < PEQUENA * suya.tam ? "" : texto.trim())).join("");
  const vaSola = !renglon.some((una) => una.tam === suya.tam && !dentro.includes(una)) && partes.length === 1;
  // Lo que ya lleva su rótulo también lleva palabras.
  const vaEnUnaFrase = renglon.some(({ texto, alto }) => !alto && FRASE.test(texto) && !ES_QUIMICA.test(texto));
  const esDeUnElemento = ES_ELEMENTO.test(letras) && ES_OXIDACION.test(escrito);
  const esTexto = vaEnUnaFrase || escrito.length > LARGO || rotulo[0]!.tam < LETRA * suya.tam;
  return (!esTexto || esDeUnElemento) && !vaSola && SE_ROTULA.test(letras);
}

/** «Cu^(+2)» es como se escribe un número de oxidación, y con otra cosa encima parecería una potencia. */
export function escribirConRotulo(base: string, rotulo: readonly Pieza[], vaEncima: boolean): string {
  const suyo = escribirPiezas(enFila(rotulo));
  // La flecha de una página web puede llevar lo suyo lejos, y llegar detrás de todo lo demás.
  if (ES_FLECHA.test(base)) return `${base.trimEnd()}${vaEncima ? "^" : "_"}${agrupar(suyo)} `;
  const conParentesis = /^\p{L}{1,2}$/u.test(base) ? base : `(${base})`;
  return (
    conParentesis +
    (!vaEncima ? `_${agrupar(suyo)}` : ES_OXIDACION.test(suyo) ? `^${agrupar(suyo)}` : escribirRotulo(suyo))
  );
}

/** Lo más corto que tiene el rótulo justo en medio, que puede ser sólo el principio o el final de un trozo: «Cu» de «CuSO». */
function loDeEnMedio(renglon: readonly Pieza[], suya: Pieza, medio: number): Partido | null {
  const empiezan = renglon.filter(({ tam, x }) => tam > PEQUENA * suya.tam && x < medio).toSorted((a, b) => b.x - a.x);
  for (const pieza of empiezan) {
    const { x, texto } = pieza;
    if (!SE_ROTULA.test(texto.trim()) || (ES_FLECHA.test(texto.trim()) && pieza !== suya)) break;
    const hasta = 2 * medio - x;
    const ultima = renglon.find(({ fin }) => fin > medio && Math.abs(fin - hasta) < 2 * DESCENTRADO * suya.tam);
    if (ultima) return { dentro: renglon.filter((una) => una.x >= x && una.fin <= ultima.fin), partes: [suya] };
  }
  const principio = cortar(suya, 2 * medio - suya.x, /(?<=\S)(?=[\p{Lu}(\s])/gu);
  if (principio) return { dentro: [principio[0]!], partes: principio };
  const final = cortar(suya, 2 * medio - suya.fin, /(?<=\s)(?=\S)/g);
  return final && { dentro: [final[1]!], partes: final };
}

function cortar(pieza: Pieza, x: number, cortes: RegExp): readonly Pieza[] | null {
  const letras = (pieza.texto.length * (x - pieza.x)) / (pieza.fin - pieza.x);
  const corte = Array.from(pieza.texto.matchAll(cortes), ({ index }) => index).find(
    (uno) => Math.abs(uno - letras) < 1,
  );
  return corte ? partir(pieza, x, corte) : null;
}
