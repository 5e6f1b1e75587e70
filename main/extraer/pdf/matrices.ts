import { CRECE, escribirRenglon, type Pieza } from "./renglon.ts";

const ABRE = /^ ?[([{|∣‖]$/;
const CIERRA = /^[)\]}|∣‖]$/;
const OPERADOR_AL_FINAL = /[=+−·×]$/;
const DOS_COSAS = /[\p{L}\p{N}] +−?[\p{L}\p{N}]/u;
const PALABRA = /\p{L}{4}/u;
/** Entre dos columnas de una matriz hay más que entre los signos de una fórmula. */
const HUECO = 0.45;

interface Matriz {
  readonly pieza: Pieza;
  readonly hasta: number;
}

/**
 * Una matriz, un determinante o un sistema ocupan varios renglones en medio de uno solo. Se escriben seguidos, con sus
 * filas separadas por «;», y quedan en su sitio de la fórmula: «A = (1 2; 3 4)».
 */
export function juntarMatrices(sueltas: readonly Pieza[]): readonly Pieza[] {
  const piezas = juntarPuntos(sueltas).flatMap(separarSignos);
  const juntas: Pieza[] = [];
  for (let i = 0; i < piezas.length;) {
    const matriz = ABRE.test(piezas[i]!.texto) ? leerMatriz(piezas, i) : leerSinParentesis(piezas, i, juntas.at(-1));
    juntas.push(matriz?.pieza ?? piezas[i]!);
    i = matriz?.hasta ?? i + 1;
  }
  return juntas;
}

/** Los puntos suspensivos de una columna o de la diagonal son tres, cada uno más abajo. */
function juntarPuntos(piezas: readonly Pieza[]): readonly Pieza[] {
  const bajan = (una: Pieza | undefined, otra: Pieza | undefined) =>
    una?.texto.trim() === "." && otra?.texto.trim() === "." && una.y - otra.y > 1 && una.y - otra.y < 0.6 * una.tam;
  return piezas.flatMap((pieza, i) => {
    const [, segundo, tercero] = piezas.slice(i, i + 3);
    if (bajan(pieza, segundo) && bajan(segundo, tercero)) {
      const { y, fin, x } = { ...segundo!, fin: tercero!.fin, x: pieza.x };
      return [{ ...pieza, texto: tercero!.x - x < 1 ? "⋮" : "⋱", x, fin, y }];
    }
    return bajan(piezas[i - 1], pieza) ? [] : [pieza];
  });
}

/** El paréntesis que abre una matriz puede venir en el trozo de lo que lleva delante: «M = (» o «) (». */
function separarSignos(pieza: Pieza): Pieza[] {
  const [, delante, abre] = /^(.*[=+−·×]|[)\]}|∣‖]) +([([{|∣‖]) ?$/u.exec(pieza.texto) ?? [];
  if (!delante || !abre || pieza.fija) return [pieza];
  const corte = CIERRA.test(delante) ? (pieza.x + pieza.fin) / 2 : pieza.fin - 0.4 * pieza.tam;
  return [
    { ...pieza, texto: delante, fin: corte },
    { ...pieza, texto: ` ${abre}`, x: corte },
  ];
}

function leerMatriz(piezas: readonly Pieza[], i: number): Matriz | null {
  const abre = piezas[i]!;
  const desde = saltarRaya(piezas, i);
  const { filas, hasta } = leerFilas(piezas, desde);
  const [primera, segunda, tercera] = filas;
  if (!primera || !segunda || primera[0]!.x < abre.x) return null;
  const cierra = piezas[hasta];
  const rodeanSuRenglon = primera[0]!.y > abre.y + 0.3 * abre.tam;
  const estaCerrada = cierra !== undefined && CIERRA.test(cierra.texto) && Math.abs(cierra.y - abre.y) < 0.5 * abre.tam;
  const celdas = filas.map(separarCeldas);
  if (estaCerrada) {
    const sinColumnas = celdas.every(
      (fila) => fila.length === 1 && !fila[0]!.some(({ texto }) => DOS_COSAS.test(texto)),
    );
    if ((sinColumnas && !tercera && !esVector(filas, abre, cierra)) || haySignosSueltos(filas)) return null;
    if (!rodeanSuRenglon && hayPalabras(filas)) return null;
    return {
      pieza: escribir(abre.texto, celdas, cierra.texto, abre.x, cierra.fin),
      hasta: saltarRaya(piezas, hasta),
    };
  }
  return esSistema(abre, filas, cierra) ? { pieza: escribir("{", celdas, "}", abre.x, finDe(filas)), hasta } : null;
}

/** Una llave sin cerrar delante de sus filas, y no la de un programa ni la que va delante de un quebrado. */
function esSistema(abre: Pieza, filas: readonly (readonly Pieza[])[], detras: Pieza | undefined): boolean {
  const [[primera], [ultima]] = [filas[0]!, filas.at(-1)!];
  const bajada = (abre.y - primera!.y) / abre.tam;
  if (abre.texto.trim() !== "{" || abre.fija || primera!.x - abre.fin > abre.tam) return false;
  if (Math.abs(bajada) < 0.3 || bajada > 0.95) return false;
  const sigueEnMedio = detras && detras.y > ultima!.y && detras.x - finDe(filas) < HUECO * abre.tam;
  return filas.length > 2 || !sigueEnMedio;
}

/**
 * La raya de un quebrado llega algo más allá que sus números; un número combinatorio toca sus paréntesis, y un vector
 * va más apartado de ellos.
 */
function esVector(filas: readonly (readonly Pieza[])[], abre: Pieza, cierra: Pieza): boolean {
  const izquierda = Math.min(...filas.map(([primera]) => primera!.x)) - abre.fin;
  const huecos = [izquierda, cierra.x - finDe(filas)].map((hueco) => hueco / abre.tam);
  return huecos.every((hueco) => hueco < 0.06) || huecos.every((hueco) => hueco > 0.35 && hueco < 1);
}

/** Las rayas de un determinante no siempre tienen letra, pero sus filas van a los lados de la altura de su fórmula. */
function leerSinParentesis(piezas: readonly Pieza[], i: number, anterior: Pieza | undefined): Matriz | null {
  if (!anterior || !OPERADOR_AL_FINAL.test(anterior.texto) || piezas[i]!.y < anterior.y + 0.3 * anterior.tam) {
    return null;
  }
  const { filas, hasta } = leerFilas(piezas, i);
  const celdas = filas.map(separarCeldas);
  const columnas = celdas[0]!.length;
  if (
    filas.length < 2 ||
    columnas < 2 ||
    celdas.some(({ length }) => length !== columnas) ||
    haySignosSueltos(filas) ||
    hayPalabras(filas)
  ) {
    return null;
  }
  const { x, tam } = piezas[i]!;
  const pieza = escribir(" [", celdas, "] ", x - HUECO * tam, finDe(filas) + HUECO * tam);
  const estaEnMedio = Math.abs(pieza.y - anterior.y) < 0.3 * tam && x - anterior.fin < 2 * tam;
  return estaEnMedio ? { pieza, hasta } : null;
}

/** Una raya muy alta son varias, una encima de otra. */
function saltarRaya(piezas: readonly Pieza[], i: number): number {
  const { texto, x } = piezas[i]!;
  let hasta = i + 1;
  while (piezas[hasta]?.texto === texto && Math.abs(piezas[hasta]!.x - x) < 1) hasta += 1;
  return hasta;
}

function leerFilas(piezas: readonly Pieza[], desde: number): { filas: Pieza[][]; hasta: number } {
  const filas: Pieza[][] = [];
  let hasta = desde;
  for (; hasta < piezas.length; hasta++) {
    const pieza = piezas[hasta]!;
    const fila = filas.at(-1);
    const [{ x, y, tam }, ultima] = [fila?.[0] ?? pieza, fila?.at(-1)];
    if (!fila || !ultima) filas.push([pieza]);
    else if (Math.abs(y - pieza.y) < 0.5 * tam && pieza.x > ultima.x - 0.2 * tam) fila.push(pieza);
    else if (y - pieza.y > 0.8 * tam && y - pieza.y < 2.4 * tam && Math.abs(pieza.x - x) < 3 * tam) filas.push([pieza]);
    else break;
  }
  return { filas, hasta };
}

const finDe = (filas: readonly (readonly Pieza[])[]) => Math.max(...filas.flat().map(({ fin }) => fin));

const hayPalabras = (filas: readonly (readonly Pieza[])[]) => filas.flat().some(({ texto }) => PALABRA.test(texto));

/** Una suma con su extremo debajo no son dos filas. */
const haySignosSueltos = (filas: readonly (readonly Pieza[])[]) =>
  filas.some((fila) => fila.every(({ texto }) => CRECE.test(texto)));

function separarCeldas(fila: readonly Pieza[]): Pieza[][] {
  const celdas: Pieza[][] = [];
  for (const [i, pieza] of fila.entries()) {
    if (i === 0 || pieza.x - fila[i - 1]!.fin > HUECO * pieza.tam) celdas.push([]);
    celdas.at(-1)!.push(pieza);
  }
  return celdas;
}

function escribir(abre: string, filas: Pieza[][][], cierra: string, x: number, fin: number): Pieza {
  const alturas = filas.map(([celda]) => celda![0]!.y);
  const primera = filas[0]![0]![0]!;
  const escritas = filas.map((celdas) => {
    const { y, tam } = celdas[0]![0]!;
    return celdas.map((celda) => escribirRenglon(celda, y, tam, false)).join(" ");
  });
  return {
    ...primera,
    texto: abre + escritas.join("; ") + cierra,
    x,
    fin,
    y: (alturas[0]! + alturas.at(-1)!) / 2,
  };
}
