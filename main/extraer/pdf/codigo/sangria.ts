import type { LineaDePdf } from "../renglones/linea.ts";
import { RENGLON_DE_TEXTO } from "../renglones/frase.ts";

/** LaTeX los pone donde parte un renglón que no cabe: delante de lo que sigue, aunque lo pinta después, o al final. */
export const SIGUE = /^↪→?$/;

/** La letra de un ejemplo, al lado de la del nombre de la siguiente opción. Un comentario no lo es tanto. */
const MUCHO_MENOR = 0.8;
/** En Python, entre dos funciones van dos líneas en blanco. */
const DOS_EN_BLANCO = 3.1;

/** Si es el número de un renglón con el que empieza un programa. */
export const esElPrimero = (numero: string | undefined): boolean => numero === "1" || numero === "1:";

export function sigueElCodigo(anterior: LineaDePdf, linea: LineaDePdf): boolean {
  const { numero, texto, y, interlinea = 0 } = linea;
  // Uno en blanco sólo lleva su número, que es menor.
  const tam = numero && !texto ? Math.max(linea.tam, anterior.tam) : linea.tam;
  const baja = anterior.y - y;
  // La flecha del renglón partido es menor que él.
  const vanIgual = numero || anterior.tam > MUCHO_MENOR * tam || SIGUE.test(anterior.texto);
  const cerca = vanIgual ? Math.max(4 * tam, DOS_EN_BLANCO * interlinea) : 2 * tam;
  // Lo que hay encima de un «1» es de otro programa, o de una frase.
  return !esElPrimero(numero) && (baja > 0 || SIGUE.test(texto)) && baja < cerca;
}

/**
 * Los renglones que sólo llevan su número no enseñan dónde empieza un programa; ni, si la mitad lo llevan, los que no: pueden ser
 * el nombre que un manual pone en el margen.
 */
function margenDe(renglones: readonly LineaDePdf[]): number {
  const escritos = renglones.filter(({ texto }) => texto);
  const numerados = escritos.filter(({ numero }) => numero);
  return Math.min(...(numerados.length >= escritos.length / 2 ? numerados : escritos).map(({ x }) => x));
}

/** Lo que mide una columna en cada letra. Una palabra sola no lo enseña: lo dice el renglón más largo. */
export const pasosDe = (renglones: readonly LineaDePdf[]): ReadonlyMap<number, number> =>
  new Map(
    renglones
      .filter(({ texto }) => texto)
      .toSorted((una, otra) => una.texto.length - otra.texto.length)
      .map(({ tam, paso }) => [tam, paso!]),
  );

/** Desde dónde se mide la sangría de unos renglones: el margen del programa que siguen, si están a tantos espacios de él. */
export function dondeEmpieza(renglones: readonly LineaDePdf[], margen = Infinity): number {
  const primero = margenDe(renglones);
  const entra = (primero - margen) / pasosDe(renglones).get(renglones.find(({ texto }) => texto)!.tam)!;
  return entra > 0 && Math.abs(entra - Math.round(entra)) < 0.1 ? margen : primero;
}

/** Lo que se sabe de los programas ya leídos, al llegar a otro. */
class ProgramasDeAntes {
  /** Dónde empieza el que no tiene nada debajo, y el último numerado. */
  #abierto = Infinity;
  #numerado = Infinity;
  #numero: string | undefined;

  /** En otra página o en otra columna. */
  mover(cuanto: number): void {
    this.#abierto += cuanto;
    this.#numerado += cuanto;
  }

  /** Unos renglones seguidos, con el margen del programa al que siguen. */
  seguir(trozo: readonly LineaDePdf[], vaArriba: boolean): readonly LineaDePdf[] {
    const escritos = trozo.filter(({ texto }) => texto);
    if (!trozo[0]!.paso || escritos.length === 0) {
      this.#abierto = Infinity;
      return trozo;
    }
    const numeros = trozo.flatMap(({ numero }) => numero ?? []);
    const sigueLaCuenta = Number(numeros[0]) === Number(this.#numero) + 1;
    const sigueArriba = vaArriba && !esElPrimero(numeros[0]);
    const margen = sigueLaCuenta ? this.#numerado : sigueArriba ? this.#abierto : Infinity;
    this.#abierto = dondeEmpieza(escritos, margen);
    if (numeros.length > 0) [this.#numerado, this.#numero] = [this.#abierto, numeros.at(-1)];
    if (margen === Infinity) return trozo;
    return trozo.map((linea, i) => ((i === 0 && vaArriba) || linea.numero ? { ...linea, margen } : linea));
  }
}

/**
 * Las páginas, y en los renglones de un programa que sigue a otro, dónde empieza aquél: puede seguir en otra página por la mitad
 * de un «if», y no volver al margen en varias; y el que está numerado, debajo de la frase que lo parte en dos. Lo mismo, en cada
 * columna.
 */
export function conSuMargen(paginas: readonly (readonly LineaDePdf[])[]): readonly (readonly LineaDePdf[])[] {
  const mueven = loQueMuevenLasPares(paginas);
  const programas = new ProgramasDeAntes();
  let deAntes: readonly LineaDePdf[] = [];
  return paginas.map((pagina, i) => {
    const columnas = partirPorColumnas(pagina);
    return columnas.flatMap((lineas, cual) => {
      if (lineas.length === 0) return lineas;
      const otraPagina = i % 2 === 0 ? -mueven : mueven;
      programas.mover(columnas.length > 1 ? loQueSeMueve(deAntes, lineas) : cual === 0 ? otraPagina : 0);
      deAntes = lineas;
      return partirPorProgramas(lineas).flatMap((trozo, j) => programas.seguir(trozo, j === 0));
    });
  });
}

/** Los renglones seguidos de cada programa, y lo que hay entre ellos. */
function partirPorProgramas(lineas: readonly LineaDePdf[]): readonly (readonly LineaDePdf[])[] {
  const trozos: LineaDePdf[][] = [];
  for (const [i, linea] of lineas.entries()) {
    const anterior = lineas[i - 1];
    const sigue = anterior && Boolean(anterior.paso) === Boolean(linea.paso);
    if (sigue && (!linea.paso || sigueElCodigo(anterior, linea))) trozos.at(-1)!.push(linea);
    else trozos.push([linea]);
  }
  return trozos;
}

/** Lo que sube al acabar una columna, en letras. */
const SUBE_A_LA_OTRA = 10;

/** Lo que se lee en cada una: al acabar, se vuelve arriba y a la derecha. */
function partirPorColumnas(lineas: readonly LineaDePdf[]): readonly (readonly LineaDePdf[])[] {
  const columnas: LineaDePdf[][] = [[]];
  for (const [i, linea] of lineas.entries()) {
    const anterior = lineas[i - 1];
    const esOtra =
      anterior &&
      linea.y - anterior.y > SUBE_A_LA_OTRA * linea.tam &&
      linea.x - anterior.x > SUBE_A_LA_OTRA * linea.tam;
    if (esOtra) columnas.push([linea]);
    else columnas.at(-1)!.push(linea);
  }
  return columnas;
}

/** De una columna a otra, lo que hay entre donde empieza el texto de cada una. */
function loQueSeMueve(deAntes: readonly LineaDePdf[], lineas: readonly LineaDePdf[]): number {
  const [una, otra] = [columnaDe(deAntes), columnaDe(lineas)];
  return una && otra ? otra.x - una.x : Infinity;
}

/** En un libro, las páginas pares tienen otro margen: cuánto más a la derecha empieza su texto, que es igual de ancho. */
function loQueMuevenLasPares(paginas: readonly (readonly LineaDePdf[])[]): number {
  const [impares, pares] = [0, 1].map((resto) => columnaDe(paginas.filter((_, i) => i % 2 === resto).flat()));
  if (!impares || !pares) return 0;
  const mueven = pares.x - impares.x;
  return Math.abs(mueven) > 1 && Math.abs(pares.fin - impares.fin - mueven) < 1 ? mueven : 0;
}

/** La de más a la izquierda en la que hay muchos renglones enteros, sin lo poco que cada uno se sale de ella. */
function columnaDe(lineas: readonly LineaDePdf[]): Pick<LineaDePdf, "x" | "fin"> | undefined {
  const deTexto = lineas.filter(({ paso, texto }) => !paso && texto.length > RENGLON_DE_TEXTO);
  const columnas = [...Map.groupBy(deTexto, ({ x, fin }) => `${Math.round(x)} ${Math.round(fin)}`).values()];
  const mayor = columnas.reduce((una, { length }) => Math.max(una, length), 0);
  const llenas = columnas.filter(({ length }) => length > 1 && length > mayor / 2);
  const deEnMedio = (unos: readonly number[]) => unos.toSorted((uno, otro) => uno - otro)[unos.length >> 1]!;
  return llenas
    .map((suyas) => ({ x: deEnMedio(suyas.map(({ x }) => x)), fin: deEnMedio(suyas.map(({ fin }) => fin)) }))
    .toSorted((una, otra) => una.x - otra.x)[0];
}
