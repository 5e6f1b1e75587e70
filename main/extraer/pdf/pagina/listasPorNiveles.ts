import type { LineaDePdf } from "../renglones/linea.ts";
import { FALTA_ALGO, LLEVA_NUMERO } from "../renglones/frase.ts";
import { PUNTOS } from "../renglones/puntosDeLista.ts";

const MARCA = new RegExp(String.raw`^(?:(\(?)(\d{1,2}|\p{L}|[ivx]{2,5}|[IVX]{2,5})([.)])|${PUNTOS})(?=\s*\S)`, "u");

const EMPIEZA = /^\(?[1ai][.)]/i;

/** Las marcas de una lista se alinean por la derecha, y «viii.» empieza bastante antes que «i.». En letras. */
const ENTRE_MARCAS = 1.5;
/** Lo que entra un punto en el de encima. */
const ENTRA = 0.5;
/** Lo que cuelga de un punto sin llevar marca va más adentro que lo que no cabe en su renglón, y en un solo renglón. */
const ENTRA_SIN_MARCA = 2;
/** Y en otro que tampoco la lleve, menos que lo que va en medio de la página. */
const TOPE_SIN_MARCA = 3;
const LARGO_SIN_MARCA = 60;

const NIVELES = 3;
const CON_ALGO_SIN_MARCA = 2;

interface Nivel {
  readonly clase: string;
  /** La marca de su último punto, sin sus signos. */
  readonly marca: string;
  /** Dónde empieza lo que dice, si va separado de su marca: lo que no cabe en su renglón sigue justo debajo. */
  readonly dice: number | undefined;
  readonly x: number;
}

interface Punto extends Nivel {
  readonly linea: LineaDePdf;
  readonly hondo: number;
}

/** «(a)» y «(b)» son de la misma, y no «a)»; «i.» y «v.» pueden ser letras o números romanos. */
function clasesDe(texto: string): readonly string[] {
  const [marca, abre = "", numero = "", cierra = ""] = MARCA.exec(texto) ?? [];
  if (marca === undefined) return [];
  if (!numero) return ["•"];
  const [romano, letra] = /\p{Lu}/u.test(numero) ? ["I", "A"] : ["i", "a"];
  const suyas = /\d/.test(numero)
    ? ["1"]
    : [...(/^[ivx]+$/i.test(numero) ? [romano] : []), ...(numero[1] ? [] : [letra])];
  return suyas.map((suya) => abre + suya + cierra);
}

const marcaDe = (texto: string): string => MARCA.exec(texto)?.[2] ?? "";

/** «(b)» va detrás de «(a)», y «M. Gil», de nadie. De los números romanos basta con que lo sean. */
function vaDetras(marca: string, { marca: deAntes, clase }: Nivel): boolean {
  if (/\d/.test(marca)) return Number(marca) === Number(deAntes) + 1;
  return !/a/i.test(clase) || marca.charCodeAt(0) === deAntes.charCodeAt(0) + 1;
}

const dondeDice = ({ piezas: [marca, texto] = [] }: LineaDePdf): number | undefined =>
  marca && MARCA.exec(`${marca.texto.trim()} x`)?.[0] === marca.texto.trim() ? texto?.x : undefined;

/** Un renglón suelto en medio de la página, como «Pregunta 3», no cuelga de nada: los que cuelgan van con otros, o los llevan. */
function vaConOtros(lineas: readonly LineaDePdf[], i: number): boolean {
  const { x, tam } = lineas[i]!;
  const siguiente = lineas[i + 1];
  return siguiente !== undefined && clasesDe(siguiente.texto).length === 0 && siguiente.x > x - 0.1 * tam;
}

/** Los niveles en los que queda abierta una lista detrás de ese renglón; nada, si no es un punto suyo. */
function abrir(niveles: readonly Nivel[], lineas: readonly LineaDePdf[], i: number): readonly Nivel[] | null {
  const { texto, x, tam } = lineas[i]!;
  const clases = clasesDe(texto);
  const [marca, dice] = [marcaDe(texto), dondeDice(lineas[i]!)];
  const empieza = EMPIEZA.test(texto);
  const seApartaDe = (nivel: Nivel) => Math.abs(nivel.x - x) / tam;
  const suyo = niveles.findLastIndex((nivel) =>
    clases.length > 0
      ? clases.includes(nivel.clase) && seApartaDe(nivel) < ENTRE_MARCAS && vaDetras(marca, nivel)
      : !nivel.clase && seApartaDe(nivel) < 0.1,
  );
  if (suyo !== -1) return [...niveles.slice(0, suyo), { ...niveles[suyo]!, marca, dice }];
  const deFuera = niveles.at(-1);
  if (clases[0]) {
    const abreOtra = !deFuera || ((empieza || !marca) && x > deFuera.x + ENTRA * tam);
    return abreOtra ? [...niveles, { clase: clases[0], marca, dice, x }] : null;
  }
  const entra = deFuera ? (x - deFuera.x) / tam : 0;
  const cuelga = deFuera?.clase
    ? entra > ENTRA_SIN_MARCA && vaConOtros(lineas, i)
    : entra > ENTRA && entra < TOPE_SIN_MARCA;
  const encima = lineas[i - 1]?.texto ?? "";
  const sigueAlDeEncima =
    Math.abs(x - (deFuera?.dice ?? Infinity)) < ENTRA * tam || /[,-]$/.test(encima) || FALTA_ALGO.test(encima);
  const esUno = cuelga && !sigueAlDeEncima && texto.length < LARGO_SIN_MARCA && /^[¿¡«"]?\p{Lu}/u.test(texto);
  return esUno ? [...niveles, { clase: "", marca, dice, x }] : null;
}

/** «1.», dentro de él «I.», «II.» y «III.», y luego «2.»: los de dentro cortarían la lista en dos. */
const LLEVA_ROMANOS = /(?:^| )1\.(?: I\.){3,} 1\./;

/**
 * «(a)» lleva dentro otro punto, y la lista tiene más de dos niveles: con dos, se ven por sus marcas. Lo que cuelga sin ninguna, de
 * varios puntos, no se vería.
 */
function tieneVarios(puntos: readonly Punto[]): boolean {
  const llevaOtro = ({ hondo }: Punto, i: number) => (puntos[i + 1]?.hondo ?? 0) > hondo;
  const conDeDentro = puntos.filter(llevaOtro);
  const sinMarca = puntos.filter(({ clase }, i) => !clase && puntos[i - 1]?.clase);
  return (
    (Math.max(...puntos.map(({ hondo }) => hondo)) >= NIVELES &&
      conDeDentro.some(({ clase }) => /\p{L}/u.test(clase))) ||
    sinMarca.length >= CON_ALGO_SIN_MARCA ||
    LLEVA_ROMANOS.test(puntos.map(({ clase }) => clase).join(" "))
  );
}

/**
 * Un temario es una lista dentro de otra: «1.», «(a)», «i.» y lo que cuelga de cada uno, con marca o sin ella. De los puntos de
 * cada lista así, dónde empieza su nivel.
 */
export function buscarNiveles(lineas: readonly LineaDePdf[]): ReadonlyMap<LineaDePdf, number> {
  const listas: Punto[][] = [[]];
  let niveles: readonly Nivel[] = [];
  for (const [i, linea] of lineas.entries()) {
    const { tam, x, y, paso, enSuCaja, texto } = linea;
    const anterior = lineas[i - 1];
    const sigue = anterior?.tam === tam && y < anterior.y && paso === null && !enSuCaja;
    const esUnNumeroDeEncima = /^\d/.test(texto) && LLEVA_NUMERO.test(anterior?.texto ?? "");
    const abiertos = sigue && !esUnNumeroDeEncima ? abrir(niveles, lineas, i) : null;
    const llevaMarca = clasesDe(texto).length > 0 && !esUnNumeroDeEncima;
    const noCabiaEncima = sigue && niveles[0] && !llevaMarca && x > niveles[0].x + ENTRA * tam;
    if (!abiertos && noCabiaEncima) continue;
    if (!abiertos) listas.push([]);
    niveles = abiertos ?? abrir([], lineas, i) ?? [];
    const nivel = niveles.at(-1);
    if (nivel) listas.at(-1)!.push({ ...nivel, linea, hondo: niveles.length });
  }
  return new Map(listas.filter(tieneVarios).flatMap((puntos) => puntos.map(({ linea, x }) => [linea, x])));
}
