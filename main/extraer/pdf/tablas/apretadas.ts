import { ULTIMA_TILDE } from "../signos/acentos.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import { porRenglones, type Trozo, TROZOS_DE_UNA_PAGINA } from "../trozo.ts";
import { type Columna, sePisan } from "./filas.ts";

const VECES_QUE_EMPIEZA = 3;

/** Lo que se mete una letra en otra al juntarlas es menos. */
const PISADO = 0.3;

/** Sin rayas, lo que tapa el final de otra cosa es de otra columna si empieza donde ella en las demás filas. */
export function recortarLoPisado<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  if (trozos.length > TROZOS_DE_UNA_PAGINA) return trozos;
  const anchos = new Map<Trozo, number>();
  for (const { trozo, ancho, pisado } of recortar(trozos)) {
    // La tilde de «s˜» está encima de la «a» que la sigue.
    if (pisado > PISADO * trozo.transform[3]! && !ULTIMA_TILDE.test(trozo.str)) anchos.set(trozo, ancho);
  }
  return anchos.size === 0 ? trozos : trozos.map((trozo) => ({ ...trozo, width: anchos.get(trozo) ?? trozo.width }));
}

/** Una palabra que no cabe en su columna llega hasta la de al lado, que empieza donde en las otras filas. */
export const recortarLoQueSeSale = (trozos: readonly Trozo[]): readonly Trozo[] =>
  recortar(trozos).map(({ trozo, ancho }) => (ancho < trozo.width ? { ...trozo, width: ancho } : trozo));

function recortar(trozos: readonly Trozo[]) {
  const deIzquierda = porRenglones(trozos, 1);
  const apretados = buscarApretados(deIzquierda);
  const enSuRenglon = deIzquierda.flatMap((suyos) =>
    suyos.map((trozo, i, todos) => {
      const [, , , tam = 0, x = 0] = trozo.transform;
      const vaApretado = apretados.get(suyos);
      const otra = vaApretado?.[i + 1] ?? todos[i + 1]?.transform[4] ?? Infinity;
      const cabe = otra - x - trozo.width > HUECO_DE_COLUMNA * tam;
      return { trozo, x, tam, otra, cabe, esElPrimero: i === 0, vaApretado };
    }),
  );
  const principios = Map.groupBy(
    enSuRenglon.flatMap(({ otra, cabe }) => (cabe && otra < Infinity ? [otra] : [])),
    Math.round,
  );
  // En una tabla larga, muchas celdas empiezan justo en el mismo sitio.
  const vistas = new Map<number, boolean>();
  const empiezaUnaColumna = (x: number) => {
    const vista = vistas.get(x);
    if (vista !== undefined) return vista;
    const cercanos = [-1, 0, 1].flatMap((lejos) => principios.get(Math.round(x) + lejos) ?? []);
    const empieza = cercanos.filter((otro) => Math.abs(otro - x) < 0.1).length >= VECES_QUE_EMPIEZA;
    vistas.set(x, empieza);
    return empieza;
  };
  return enSuRenglon.map(({ trozo, x, tam, otra, cabe, esElPrimero, vaApretado }) => {
    const ancho = otra - x - 1.01 * HUECO_DE_COLUMNA * tam;
    // En «p ∨ q», la «∨» puede caer justo donde empiezan las otras filas, pero la «p» no empieza ninguna columna.
    const seSale = vaApretado || ((esElPrimero || empiezaUnaColumna(x)) && empiezaUnaColumna(otra));
    // «Defini» «tions»: lo que sigue justo donde acaba es la misma palabra.
    const sigueEnOtro = Math.abs(otra - x - trozo.width) < 0.01 * tam;
    const seCorta = !cabe && !sigueEnOtro && ancho > 0 && seSale;
    return { trozo, ancho: seCorta ? ancho : trozo.width, pisado: seCorta ? x + trozo.width - otra : 0 };
  });
}

/** «1 0,150 6 0,120», con otras tantas cifras debajo de cada una: son columnas, por juntas que vayan. Dónde empieza cada una. */
function buscarApretados(renglones: readonly (readonly Trozo[])[]): Map<readonly Trozo[], readonly number[]> {
  const tablas: (readonly Trozo[])[][] = [[]];
  for (const suyos of renglones) {
    const encima = tablas.at(-1)!.at(-1);
    if (encima && sonCifras(suyos) && vanALaPar(encima, suyos)) tablas.at(-1)!.push(suyos);
    else tablas.push([suyos]);
  }
  return new Map(
    tablas
      .filter(({ length }) => length > 2)
      .flatMap((filas) => {
        const principios = filas[0]!.map((_, i) => Math.min(...filas.map((suyos) => desde(suyos[i]!))));
        return filas.map((suyos) => [suyos, principios] as const);
      }),
  );
}

const CIFRAS_DE_UNA_FILA = 4;

const sonCifras = (trozos: readonly Trozo[]): boolean =>
  trozos.length >= CIFRAS_DE_UNA_FILA && trozos.every(({ str }) => /^\s*[+−-]?\d[\d.,]*\s*%?\s*$/.test(str));

const vanALaPar = (unos: readonly Trozo[], otros: readonly Trozo[]): boolean =>
  unos.length === otros.length &&
  unos.every((uno, i) => otros.every((otro, j) => sePisan(sitioDe(uno), sitioDe(otro)) === (i === j)));

const desde = ({ transform }: Trozo): number => transform[4]!;

const sitioDe = (trozo: Trozo): Columna => ({ x: desde(trozo), fin: desde(trozo) + trozo.width });
