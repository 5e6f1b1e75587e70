import type { LineaDePdf } from "../renglones/linea.ts";

/** Lo que abre y lo que cierra cada cosa en un programa. «\{» es una llave escrita. */
const PAREJAS = [
  [/(?<!\\)\{/g, /(?<!\\)\}/g],
  [/\\\[/g, /\\\]/g],
  [/\\begin\{/g, /\\end\{/g],
] as const;

/** Más renglones no llevan lo que sale de ellos al lado. */
const RENGLONES = 40;

/** Unos renglones seguidos, que si son de un programa no se mezclan con lo que tienen al lado. */
export interface Trecho {
  readonly esPrograma: boolean;
  readonly lineas: readonly LineaDePdf[];
}

/**
 * Un manual pone a la derecha de cada ejemplo lo que sale de él: un programa que abre en un renglón lo que cierra en otro no son
 * las filas de una tabla, y se lee entero antes que su resultado.
 */
export function partirPorProgramas(lineas: readonly LineaDePdf[]): readonly Trecho[] {
  const trechos: Trecho[] = [];
  let sueltas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    const { programa, alLado } = programaDesde(lineas, i);
    if (programa.length === 0) sueltas.push(lineas[i++]!);
    else {
      trechos.push({ esPrograma: false, lineas: sueltas }, { esPrograma: true, lineas: programa });
      sueltas = alLado.map((linea, j) => (linea.y === alLado[j - 1]?.y ? linea : { ...linea, alLado: false }));
      i += programa.length + alLado.length;
    }
  }
  return [...trechos, { esPrograma: false, lineas: sueltas }].filter((trecho) => trecho.lineas.length > 0);
}

const NO_LO_ES = { programa: [], alLado: [] };

function programaDesde(
  lineas: readonly LineaDePdf[],
  desde: number,
): { readonly programa: readonly LineaDePdf[]; readonly alLado: readonly LineaDePdf[] } {
  const [programa, alLado]: [LineaDePdf[], LineaDePdf[]] = [[], []];
  let abiertos = PAREJAS.map(() => 0);
  let estaEnFormula = false;
  for (const linea of lineas.slice(desde, desde + RENGLONES)) {
    const anterior = programa.at(-1);
    if (anterior && linea.alLado && !linea.paso && linea.x > anterior.fin) {
      alLado.push(linea);
      continue;
    }
    if (!linea.paso || linea.alLado || (anterior && !vaDebajo(anterior, linea))) return NO_LO_ES;
    // Lo que sale, en letra mayor, movería su renglón.
    programa.push({ ...linea, y: linea.piezas?.[0]?.y ?? linea.y });
    const cuantos = (signo: RegExp) => linea.texto.match(signo)?.length ?? 0;
    abiertos = abiertos.map((suma, i) => Math.max(suma + cuantos(PAREJAS[i]![0]) - cuantos(PAREJAS[i]![1]), 0));
    if (cuantos(/(?<!\\)\$/g) % 2 === 1) estaEnFormula = !estaEnFormula;
    if (abiertos.every((suma) => suma === 0) && !estaEnFormula) break;
  }
  const [primera, ultima] = [programa[0], programa.at(-1)];
  if (!primera || primera === ultima || estaEnFormula || abiertos.some((suma) => suma > 0)) return NO_LO_ES;
  const hasta = desde + programa.length + alLado.length;
  const detras = lineas.slice(hasta, hasta + RENGLONES);
  return tieneAlgoAlLado(programa, [...alLado, ...detras]) ? { programa, alLado } : NO_LO_ES;
}

const vaDebajo = (anterior: LineaDePdf, { tam, y }: LineaDePdf): boolean =>
  tam === anterior.tam && y < anterior.y && anterior.y - y < 2 * tam;

/** Si cada renglón lleva lo suyo justo a su altura, son una orden y lo que hace. */
function tieneAlgoAlLado(programa: readonly LineaDePdf[], otras: readonly LineaDePdf[]): boolean {
  const fin = Math.max(...programa.map((linea) => linea.fin));
  const [{ y: arriba, tam }, { y: abajo }] = [programa[0]!, programa.at(-1)!];
  const suyas = otras.filter(({ x, y, paso }) => !paso && x > fin && y < arriba + tam && y > abajo - tam);
  const conLoSuyo = programa.filter((linea) => suyas.some(({ y }) => Math.abs(y - linea.y) < 0.15 * tam));
  return suyas.length > 0 && conLoSuyo.length < programa.length;
}
