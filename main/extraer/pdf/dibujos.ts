import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { buscarSignosEnBlanco, type EnBlanco } from "./signosEnBlanco.ts";
import { type Matriz, mover } from "./giro.ts";

/** Una raya de la página, tumbada o de pie. */
export interface Raya {
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly arriba: number;
}

export interface Sitio {
  readonly x: number;
  readonly y: number;
  readonly ancho: number;
  readonly alto: number;
}

/** Lo que se pinta en una página: cuántos trazos, dónde va cada imagen y qué rayas hay. */
export interface Dibujado {
  readonly trazos: number;
  readonly imagenes: readonly Sitio[];
  readonly rayas: readonly Raya[];
  /** Lo que es tan pequeño como el punto de una lista. */
  readonly puntos: readonly Sitio[];
  readonly papel: number;
  readonly enBlanco: EnBlanco;
}

/** Las imágenes no se abren: de cada una queda el hueco que se le había hecho, sin nada pintado dentro. */
export async function mirarDibujos(pagina: PDFPageProxy, giro: Matriz): Promise<Dibujado> {
  // Un dibujo estropeado no impide leer el texto.
  const { fnArray, argsArray } = await pagina.getOperatorList().catch(() => ({ fnArray: [], argsArray: [] }));
  const imagenes: Sitio[] = [];
  const rayas: Raya[] = [];
  const puntos: Sitio[] = [];
  const guardadas: Matriz[] = [];
  let matriz = giro;
  for (const [i, orden] of fnArray.entries()) {
    const datos = argsArray[i] as readonly unknown[] | null;
    if (orden === OPS.save || orden === OPS.paintFormXObjectBegin) guardadas.push(matriz);
    if (orden === OPS.restore && fnArray[i - 1] === OPS.transform) imagenes.push(sitioDe(matriz));
    if (orden === OPS.restore || orden === OPS.paintFormXObjectEnd) matriz = guardadas.pop() ?? giro;
    if (orden === OPS.constructPath) {
      rayas.push(...rayasDe(datos as unknown as Trazado, matriz));
      const [como, [trazado], caja] = datos as unknown as Trazado;
      const esRelleno = CON_RELLENO.includes(como) && trazado && trazado.length > LARGO_DE_FLECHA;
      if (esRelleno) puntos.push(...puntoDe(caja, matriz));
    }
    if (orden === OPS.transform) matriz = mover(matriz, datos as unknown as Matriz);
    if (orden === OPS.paintFormXObjectBegin && datos?.[0]) matriz = mover(matriz, datos[0] as Matriz);
    if (orden === OPS.paintFormXObjectBegin) puntos.push(...puntoDe(datos?.[1], matriz));
  }
  const [izquierda = 0, abajo = 0, derecha = 0, arriba = 0] = pagina.view;
  return {
    trazos: fnArray.length,
    imagenes,
    rayas,
    puntos,
    papel: (derecha - izquierda) * (arriba - abajo),
    enBlanco: buscarSignosEnBlanco(pagina, fnArray, argsArray),
  };
}

type Trazado = readonly [orden: number, trazados: readonly (ArrayLike<number> | null)[], caja?: unknown];
/** Cuántos números lleva detrás cada paso de un trazado: ir, raya, curva, media curva y cerrar. */
const NUMEROS = [2, 2, 6, 4, 0];
/** Uno más largo es el de un mapa, y no el de una tabla. */
const LARGO_DE_TRAZADO = 10_000;
const GROSOR = 3;
/** La de un quebrado es tan corta como su número. */
const LARGO_DE_RAYA = 2.5;
const CON_RAYA = [OPS.stroke, OPS.closeStroke, OPS.fillStroke, OPS.eoFillStroke, OPS.closeFillStroke];
const CON_RELLENO = [OPS.fill, OPS.eoFill];

/** Las rayas derechas de un trazado. Muchos programas las pintan como un rectángulo relleno muy fino. */
function rayasDe([orden, [trazado]]: Trazado, matriz: Matriz): Raya[] {
  if (!trazado || trazado.length > LARGO_DE_TRAZADO || !(CON_RAYA.includes(orden) || CON_RELLENO.includes(orden))) {
    return [];
  }
  const figuras: (readonly [number, number])[][] = [];
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    const paso = trazado[i]!;
    const [, , , , x, y] = mover(matriz, [1, 0, 0, 1, trazado[i + 1]!, trazado[i + 2]!]);
    if (paso === 0) figuras.push([[x, y]]);
    else if (paso === 1) figuras.at(-1)?.push([x, y]);
    else if (paso === 4) figuras.at(-1)?.push(figuras.at(-1)![0]!);
    else return [];
  }
  const entre = (puntos: readonly (readonly [number, number])[]): Raya => {
    const [xs, ys] = [puntos.map(([x]) => x), puntos.map(([, y]) => y)];
    return { x: Math.min(...xs), fin: Math.max(...xs), abajo: Math.min(...ys), arriba: Math.max(...ys) };
  };
  const rayas = CON_RELLENO.includes(orden)
    ? figuras.map(entre)
    : figuras.flatMap((puntos) => puntos.slice(1).map((punto, i) => entre([puntos[i]!, punto])));
  return rayas.filter(({ x, fin, abajo, arriba }) => {
    const [ancho, alto] = [fin - x, arriba - abajo];
    return Math.min(ancho, alto) < GROSOR && Math.max(ancho, alto) > LARGO_DE_RAYA;
  });
}

/** El triángulo de su punta: ir, dos rayas y cerrar. */
const LARGO_DE_FLECHA = 10;
const TAMANO_DE_PUNTO = [1.5, 8] as const;

/** El sitio de un cuadrado o de un círculo pequeños. */
function puntoDe(caja: unknown, matriz: Matriz): Sitio[] {
  if (!caja) return [];
  const [izquierda, abajo, derecha, arriba] = caja as readonly [number, number, number, number];
  const sitio = sitioDe(mover(matriz, [derecha - izquierda, 0, 0, arriba - abajo, izquierda, abajo]));
  const [menor, mayor] = [sitio.ancho, sitio.alto].sort((a, b) => a - b) as [number, number];
  return menor > TAMANO_DE_PUNTO[0] && mayor < TAMANO_DE_PUNTO[1] && menor > 0.8 * mayor ? [sitio] : [];
}

const sitioDe = ([a, b, c, d, e, f]: Matriz): Sitio => ({
  x: e + Math.min(0, a, c, a + c),
  y: f + Math.min(0, b, d, b + d),
  ancho: Math.abs(a) + Math.abs(c),
  alto: Math.abs(b) + Math.abs(d),
});
