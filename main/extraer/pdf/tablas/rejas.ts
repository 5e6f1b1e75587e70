import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

export interface CeldaConRayas extends Raya {
  readonly fila: number;
  readonly columna: number;
  readonly ancho: number;
  readonly alto: number;
}

/** Una tabla con todas sus rayas, que dicen dónde acaba cada celda. */
export interface Reja extends Raya {
  readonly celdas: readonly CeldaConRayas[];
  /** Las celdas no las separan sólo las rayas, sino los huecos: cada una es de una sola fila y de una sola columna. */
  readonly conHuecos?: boolean;
  /** Sus rayas de pie dicen que cada celda es de una sola fila, si no lleva otra tabla dentro. */
  readonly deUnaFila?: boolean;
  /** Hasta dónde llega la fila que la cruza entera por encima, sin rayas de pie: casi siempre su título. */
  readonly techo?: number;
}

const FILAS = 120;

const COLUMNAS = 30;

/** Lo que se separan dos rayas que son la misma, o que se tocan. */
export const HOLGURA = 3;

/** Las de un quebrado son más cortas. */
const LARGO_DE_RAYA = 5;

export function buscarRejas(todas: readonly Raya[], menosFilas = 2): Reja[] {
  const rayas = todas.filter((raya) => Math.max(raya.fin - raya.x, raya.arriba - raya.abajo) > LARGO_DE_RAYA);
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return [];
  return juntarPilas(juntarLasQueSeTocan(rayas).flatMap((suyas) => comoReja(suyas, menosFilas) ?? []));
}

/** Lo que hay entre dos recuadros de una misma fila. */
const ENTRE_RECUADROS = 12;

/** Unos recuadros en filas y columnas, con algo de sitio entre ellas: cada columna parecería una pila aparte, y se leen por filas. */
function juntarPilas(rejas: readonly Reja[]): Reja[] {
  const juntas: Reja[] = [];
  for (const reja of rejas.toSorted((una, otra) => una.x - otra.x)) {
    const cual = juntas.findIndex((otra) => {
      const entre = reja.x - otra.fin;
      return (
        entre > 0 && entre < ENTRE_RECUADROS && [otra, reja].every(sonRecuadros) && tienenLasMismasFilas(otra, reja)
      );
    });
    if (cual === -1) {
      juntas.push(reja);
      continue;
    }
    const { celdas, ...alLado } = juntas[cual]!;
    const columna = Math.max(...celdas.map((celda) => celda.columna)) + 1;
    const suyas = reja.celdas.map((celda) => ({ ...celda, columna }));
    const enOrden = [...celdas, ...suyas].toSorted((una, otra) => una.fila - otra.fila || una.columna - otra.columna);
    juntas[cual] = { ...alLado, fin: reja.fin, celdas: enOrden };
  }
  return juntas.length < rejas.length ? juntas : [...rejas];
}

const sonRecuadros = ({ celdas }: Reja): boolean => celdas.every(({ ancho, alto }) => ancho === 1 && alto === 1);

const tienenLasMismasFilas = ({ celdas: unas }: Reja, { celdas: otras }: Reja): boolean =>
  otras.every(({ columna }) => columna === 0) &&
  otras.every(({ fila, arriba, abajo }) => {
    const suya = unas.find((celda) => celda.fila === fila);
    return suya !== undefined && Math.max(Math.abs(suya.arriba - arriba), Math.abs(suya.abajo - abajo)) < 1;
  }) &&
  unas.every(({ fila }) => otras.some((celda) => celda.fila === fila));

function juntarLasQueSeTocan(rayas: readonly Raya[]): Raya[][] {
  const sueltas = new Set(rayas);
  const grupos: Raya[][] = [];
  for (const primera of sueltas) {
    const grupo = [primera];
    sueltas.delete(primera);
    for (const una of grupo) {
      for (const otra of sueltas) {
        const seTocan =
          una.x - HOLGURA < otra.fin &&
          otra.x - HOLGURA < una.fin &&
          una.abajo - HOLGURA < otra.arriba &&
          otra.abajo - HOLGURA < una.arriba;
        if (!seTocan) continue;
        grupo.push(otra);
        sueltas.delete(otra);
      }
    }
    grupos.push(grupo);
  }
  return grupos;
}

/** Los sitios distintos, de menor a mayor. */
const distintos = (sitios: readonly number[]): number[] =>
  sitios.toSorted((a, b) => a - b).filter((sitio, i, todos) => i === 0 || sitio - todos[i - 1]! > HOLGURA);

/**
 * Las de la tabla, sin las de un dibujo que casi toca uno de sus lados: si las hay que la cruzan de lado a lado y ninguna pasa de
 * sus rayas de pie, no tiene más columnas.
 */
function sinLasDeAlLado(tumbadas: readonly Raya[], dePie: readonly Raya[]): readonly Raya[] {
  const [x, fin] = [Math.min(...dePie.map((raya) => raya.x)), Math.max(...dePie.map((raya) => raya.x))];
  const suyas = tumbadas.filter((raya) => raya.x < fin && raya.fin > x);
  const caben = suyas.every((raya) => raya.x > x - HOLGURA && raya.fin < fin + HOLGURA);
  const cruzan = suyas.filter((raya) => raya.x < x + HOLGURA && raya.fin > fin - HOLGURA);
  return caben && cruzan.length > 1 ? suyas : tumbadas;
}

/** La de un enlace subrayado casi toca el borde de su celda, pero ni llega al otro ni la sigue otra: no separa dos filas. */
function seQuedaEnMedio(raya: Raya, tumbadas: readonly Raya[], columnas: readonly number[]): boolean {
  const llegaA = (sitio: number) => (otro: number) => Math.abs(otro - sitio) < 2 * HOLGURA;
  const empiezan = tumbadas.flatMap((otra) => (Math.abs(otra.abajo - raya.abajo) < HOLGURA ? [otra.x] : []));
  return !columnas.some(llegaA(raya.fin)) && !empiezan.some(llegaA(raya.fin));
}

function comoReja(rayas: readonly Raya[], menosFilas: number): Reja | null {
  const todas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > arriba - abajo);
  const dePie = rayas.filter((raya) => !todas.includes(raya));
  if (todas.length === 0 || dePie.length === 0) return null;
  const tumbadas = sinLasDeAlLado(todas, dePie);
  // De los lados abiertos, lo más lejos que llegan las demás.
  const columnas = distintos([
    ...dePie.map(({ x }) => x),
    Math.min(...tumbadas.map(({ x }) => x)),
    Math.max(...tumbadas.map(({ fin }) => fin)),
  ]);
  // Un enlace largo sí llega al otro borde, pero va a la altura de los demás de su fila, y no toca ninguno.
  const deEnlaces = tumbadas.filter((raya) => seQuedaEnMedio(raya, tumbadas, columnas));
  const vaSuelta = ({ x, fin }: Raya) => !columnas.some((columna) => x - 1 < columna && columna < fin + 1);
  const entreCeldas = tumbadas.filter(
    (raya) => !deEnlaces.some((otra) => otra === raya || (vaSuelta(raya) && Math.abs(otra.abajo - raya.abajo) < 0.5)),
  );
  const alturas = distintos([
    ...entreCeldas.map(({ abajo }) => abajo),
    Math.min(...dePie.map(({ abajo }) => abajo)),
    Math.max(...dePie.map(({ arriba }) => arriba)),
  ]);
  if (columnas.length > COLUMNAS || alturas.length > FILAS) return null;
  const hayRayaTumbada = (columna: number, y: number) => {
    const medio = (columnas[columna]! + columnas[columna + 1]!) / 2;
    return entreCeldas.some(({ x, fin, abajo }) => Math.abs(abajo - y) <= HOLGURA && x < medio && medio < fin);
  };
  // La raya de un quebrado puede tocar el borde de su celda, y no la parte en dos.
  const separaAlgo = (y: number) => columnas.slice(1).some((_, columna) => hayRayaTumbada(columna, y));
  const filas = alturas.toReversed().filter((y, i) => i === 0 || i === alturas.length - 1 || separaAlgo(y));
  const esPila = columnas.length === 2 && filas.length > CASILLAS_DE_UNA_PILA;
  if ((columnas.length < 3 && !esPila) || filas.length <= menosFilas) return null;
  const hayRayaDePie = (columna: number, fila: number) => {
    const medio = (filas[fila]! + filas[fila + 1]!) / 2;
    // LaTeX pinta una por renglón: en una celda con dos, el medio cae justo donde se tocan.
    return dePie.some(
      ({ x, abajo, arriba }) =>
        Math.abs(x - columnas[columna]!) <= HOLGURA && abajo < medio + 0.5 && medio - 0.5 < arriba,
    );
  };
  const ocupadas = new Set<string>();
  const celdas: CeldaConRayas[] = [];
  for (let fila = 0; fila < filas.length - 1; fila++) {
    for (let columna = 0; columna < columnas.length - 1; columna++) {
      if (ocupadas.has(`${fila} ${columna}`)) continue;
      let [ancho, alto] = [1, 1];
      while (columna + ancho < columnas.length - 1 && !hayRayaDePie(columna + ancho, fila)) ancho += 1;
      while (fila + alto < filas.length - 1 && !hayRayaTumbada(columna, filas[fila + alto]!)) alto += 1;
      for (let y = fila; y < fila + alto; y++) {
        for (let x = columna; x < columna + ancho; x++) {
          // Lo que no es un rectángulo no es una celda, sino un dibujo.
          if (ocupadas.has(`${y} ${x}`) || (x > columna && hayRayaDePie(x, y))) return null;
          ocupadas.add(`${y} ${x}`);
        }
      }
      const [x, fin] = [columnas[columna]!, columnas[columna + ancho]!];
      celdas.push({ fila, columna, ancho, alto, x, fin, arriba: filas[fila]!, abajo: filas[fila + alto]! });
    }
  }
  const lados = { x: columnas[0]!, fin: columnas.at(-1)!, abajo: filas.at(-1)! };
  const [titulo, ...demas] = celdas;
  if (esPila || titulo!.ancho < columnas.length - 1) return { ...lados, arriba: filas[0]!, celdas };
  // El título de la tabla, que la cruza entera por encima, no es su cabecera.
  const sinTitulo = demas.map((celda) => ({ ...celda, fila: celda.fila - titulo!.alto }));
  return { ...lados, arriba: titulo!.abajo, celdas: sinTitulo, techo: titulo!.arriba };
}

export const estaDentro = (sitio: Raya, x: number, y: number) =>
  sitio.x - 1 < x && x < sitio.fin + 1 && sitio.abajo < y && y < sitio.arriba;

const CASILLAS_DE_UNA_PILA = 3;

/** Las líneas que caen dentro de una reja. */
export const lineasDentro = (reja: Raya, lineas: readonly LineaDePdf[]): LineaDePdf[] =>
  lineas.filter(({ x, fin, y, tam }) => estaDentro(reja, (x + fin) / 2, y + tam / 4));

/** Lo que mide cada uno de los tramos en que se reparte una tabla, en puntos. */
const TRAMO = 50;

/** Las líneas que hay a la altura de una celda: una tabla de muchas páginas lleva miles, y mirarlas todas en cada una no acabaría. */
export function porAlturas(lineas: readonly LineaDePdf[]): (celda: Raya) => LineaDePdf[] {
  const tramos = Map.groupBy(lineas.entries(), ([, { y, tam }]) => Math.floor((y + tam / 4) / TRAMO));
  return ({ arriba, abajo }) => {
    const suyas: [number, LineaDePdf][] = [];
    for (let i = Math.floor(abajo / TRAMO); i <= Math.floor(arriba / TRAMO); i++) suyas.push(...(tramos.get(i) ?? []));
    return suyas.toSorted(([una], [otra]) => una - otra).map(([, linea]) => linea);
  };
}
