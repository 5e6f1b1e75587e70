import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import { HUECO_DE_COLUMNA } from "../renglones/tramos.ts";
import { separarPalabras } from "../signos/separarPalabras.ts";
import type { Trozo } from "../trozo.ts";
import { centroDe, type Lado, LADOS } from "./celdasPegadas.ts";
import { ALTO_DE_FILA, HOLGURA } from "./entreRayas.ts";
import type { Columna } from "./filas.ts";

/** Lo menos que separa dos celdas, en letras: los miles de «12 430» van más juntos. */
const HUECO_DE_CELDA = 0.25;

/** Lo más que separa dos palabras de una celda. */
const HUECO_DE_PALABRA = 0.4;

/** Con menos, las palabras de un texto pueden caer una debajo de otra por casualidad. */
const FILAS_DE_UNA_TABLA = 3;

/** La tabla más corta lleva una raya arriba, otra bajo la cabecera y otra abajo. */
const RAYAS_DE_UNA_TABLA = 3;

/** Lo que un nombre se aparta de donde se alinean sus celdas, en letras. */
const DESVIO = 0.5;

/** Lo de dentro de una celda: «0,71 ± 0,02», «12 (3)». */
const SIGUE_LA_CELDA = /^[(±×·+−=<>≤≥/–-]/;
const ESPERA_MAS = /[±×·+−=<>≤≥/–-]$/;

interface Palabra<T> extends Columna {
  readonly trozo: T;
  readonly deQuien: T;
}

type Fila<T> = readonly Palabra<T>[];

/**
 * Hay artículos cuyas tablas llevan las columnas tan juntas como las palabras: «Wikipedia 12 430 771 310 500 104» llega en un
 * solo trozo. Cada celda va en el suyo si lo de todas las filas deja libres los mismos huecos y cada columna tiene su nombre.
 */
export function separarCeldasJuntas<T extends Trozo>(
  trozos: readonly T[],
  { letras, rayas }: { readonly letras: readonly Trozo[]; readonly rayas: readonly Raya[] },
): readonly T[] {
  const separados = new Map(
    buscarTablas(trozos, rayas).flatMap(([cabecera, cuerpo]) => separarTabla(cabecera, cuerpo, letras)),
  );
  return separados.size === 0 ? trozos : trozos.flatMap((trozo) => separados.get(trozo) ?? [trozo]);
}

/** Lo que hay en la cabecera y en el cuerpo de cada tabla que sólo lleva rayas de lado a lado. */
function buscarTablas<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): [T[], T[]][] {
  const tumbadas = rayas.filter(({ x, fin, abajo, arriba }) => fin - x > 60 && arriba - abajo < HOLGURA);
  if (tumbadas.length > RAYAS_DE_UNA_PAGINA) return [];
  const sonIguales = (una: Raya, otra: Raya) =>
    Math.abs(una.x - otra.x) < HOLGURA && Math.abs(una.fin - otra.fin) < HOLGURA;
  const grupos = Map.groupBy(tumbadas, (raya) => tumbadas.find((otra) => sonIguales(raya, otra))!);
  return [...grupos.values()].flatMap((suyas) => {
    if (suyas.length < RAYAS_DE_UNA_TABLA) return [];
    const tablas: T[][][] = [[]];
    const deAlto = suyas.toSorted((a, b) => b.abajo - a.abajo);
    for (const [i, { x, fin, abajo }] of deAlto.slice(1).entries()) {
      const dentro = trozos.filter(({ str, width, transform: [, , , tam = 0, suX = 0, y = 0] }) => {
        const medio = y + tam / 4;
        return str.trim() && medio > abajo && medio < deAlto[i]!.abajo && suX < fin && suX + width > x;
      });
      const seSale = dentro.some(({ width, transform: [, , , tam = 0, suX = 0] }) => {
        return suX < x - tam / 2 || suX + width > fin + tam / 2;
      });
      // Entre dos tablas igual de anchas van el título de la segunda, una frase u otra tabla.
      const alturas = new Set(dentro.map(({ transform }) => Math.round(transform[5]!)));
      const haySitio = deAlto[i]!.abajo - abajo > ALTO_DE_FILA * alturas.size * (dentro[0]?.transform[3] ?? 0);
      const hayOtra = tumbadas.some((otra) => {
        return otra.abajo > abajo + HOLGURA && otra.abajo < deAlto[i]!.abajo - HOLGURA && otra.x < fin && otra.fin > x;
      });
      if (seSale || haySitio || hayOtra) tablas.push([]);
      else if (dentro[0]) tablas.at(-1)!.push(dentro);
    }
    return tablas.flatMap((bandas): [T[], T[]][] => {
      const [cabecera, ...cuerpo] = llevaGrupos(bandas) ? bandas.slice(1) : bandas;
      return cuerpo[0] ? [[cabecera!, cuerpo.flat()]] : [];
    });
  });
}

/** Encima de los nombres de las columnas, y con su propia raya, pueden ir los de varias. */
function llevaGrupos([, segunda, ...cuerpo]: readonly (readonly Trozo[])[]): boolean {
  const esUnRenglon = (banda: readonly Trozo[]) => {
    const alturas = banda.map(({ transform }) => transform[5]!);
    return Math.max(...alturas) - Math.min(...alturas) < banda[0]!.transform[3]! / 2;
  };
  return segunda !== undefined && cuerpo.length > 0 && esUnRenglon(segunda) && !cuerpo.every(esUnRenglon);
}

function separarTabla<T extends Trozo>(
  cabecera: readonly T[],
  cuerpo: readonly T[],
  letras: readonly Trozo[],
): (readonly [T, readonly T[]])[] {
  const tam = Math.max(...cuerpo.map(({ transform }) => transform[3]!));
  const filas = enFilas(cuerpo, letras, tam);
  const nombres = enFilas(cabecera, letras, tam).at(-1)!;
  if (filas.length < FILAS_DE_UNA_TABLA) return [];
  const deUnaCelda = juntarSi(buscarHuecos(filas, tam), (una, otra) => sigueLaCelda(una, otra, filas, tam));
  const seguidas = juntarSi(deUnaCelda, (una, otra) => sonPalabras(una, otra, nombres, filas, tam));
  const columnas = conNombre(seguidas, nombres, filas, tam);
  const repartidos = columnas && repartirNombres(nombres, columnas, filas, tam);
  if (!repartidos) return [];
  const enSuColumna = [...filas.flatMap((fila) => columnas.map((una) => loDe(una, fila))), ...repartidos];
  const principios = columnas.map((_, i) =>
    Math.min(...enSuColumna.flatMap((suyas, j) => (j % columnas.length === i && suyas[0] ? [suyas[0].x] : []))),
  );
  const partes = enSuColumna.flatMap((suyas, j) =>
    [...Map.groupBy(suyas, ({ deQuien }) => deQuien)].map(([deQuien, unas]) => {
      return { deQuien, unas, otra: principios[(j % columnas.length) + 1] ?? Infinity };
    }),
  );
  return [...Map.groupBy(partes, ({ deQuien }) => deQuien)].map(([deQuien, suyas]) => [
    deQuien,
    suyas.map(({ unas, otra }) => sinTocar(otra, suyas.length > 1 ? juntarPalabras(unas) : deQuien)),
  ]);
}

/** Lo que va pegado a la columna siguiente se queda antes de llegar a ella, y así se ve que son dos. */
function sinTocar<T extends Trozo>(otra: number, trozo: T): T {
  const [, , , tam = 0, x = 0] = trozo.transform;
  const ancho = otra - x - 1.01 * HUECO_DE_COLUMNA * tam;
  return ancho > 0 && ancho < trozo.width ? { ...trozo, width: ancho } : trozo;
}

/** De arriba abajo, cada una con sus palabras. */
function enFilas<T extends Trozo>(trozos: readonly T[], letras: readonly Trozo[], tam: number): Fila<T>[] {
  const filas: T[][] = [];
  for (const trozo of trozos.toSorted((a, b) => b.transform[5]! - a.transform[5]!)) {
    const suya = filas.at(-1);
    if (suya && suya[0]!.transform[5]! - trozo.transform[5]! < tam / 2) suya.push(trozo);
    else filas.push([trozo]);
  }
  return filas.map((suyos) => {
    const y = suyos[0]!.transform[5]!;
    const suyas = letras.filter(({ transform }) => Math.abs(transform[5]! - y) < tam);
    const palabras = suyos.flatMap((deQuien) =>
      separarPalabras(deQuien, suyas).map((trozo) => {
        const x = trozo.transform[4]!;
        return { trozo, deQuien, x, fin: x + trozo.width };
      }),
    );
    return palabras.toSorted((a, b) => a.x - b.x);
  });
}

/** Lo que dejan entre sí los huecos que bajan limpios por todas las filas. */
function buscarHuecos(filas: readonly Fila<Trozo>[], tam: number): Columna[] {
  const columnas: Columna[] = [];
  for (const { x, fin } of filas.flat().toSorted((a, b) => a.x - b.x)) {
    const anterior = columnas.at(-1);
    if (anterior && x < anterior.fin + HUECO_DE_CELDA * tam) anterior.fin = Math.max(anterior.fin, fin);
    else columnas.push({ x, fin });
  }
  return columnas;
}

const loDe = <T>({ x, fin }: Columna, fila: Fila<T>): Fila<T> => fila.filter((una) => una.x < fin && una.fin > x);

const deLadoALado = (palabras: Fila<unknown>): Columna => ({ x: palabras[0]!.x, fin: palabras.at(-1)!.fin });

const celdasDe = (columna: Columna, filas: readonly Fila<Trozo>[]): Columna[] =>
  filas.flatMap((fila) => {
    const suyas = loDe(columna, fila);
    return suyas[0] ? [deLadoALado(suyas)] : [];
  });

/** Por dónde pasan los lados en los que se alinean sus celdas. */
const sitiosDe = (columna: Columna, filas: readonly Fila<Trozo>[], tam: number): { lado: Lado; sitio: number }[] => {
  const celdas = celdasDe(columna, filas);
  return LADOS.flatMap((lado) => {
    const lados = celdas.map(lado);
    return Math.max(...lados) - Math.min(...lados) < 0.03 * tam ? [{ lado, sitio: lados[0]! }] : [];
  });
};

/** Lo que separa las dos en cada fila que lleva algo en ellas. */
const huecosEntre = (una: Columna, otra: Columna, filas: readonly Fila<Trozo>[]): number[] =>
  filas.flatMap((fila) => {
    const [antes, detras] = [loDe(una, fila).at(-1), loDe(otra, fila)[0]];
    return antes && detras ? [detras.x - antes.fin] : [];
  });

function juntarSi(columnas: readonly Columna[], sigue: (una: Columna, otra: Columna) => boolean): Columna[] {
  const juntas: Columna[] = [];
  for (const columna of columnas) {
    const anterior = juntas.at(-1);
    if (anterior && sigue(anterior, columna)) anterior.fin = columna.fin;
    else juntas.push({ ...columna });
  }
  return juntas;
}

/** Las palabras de un texto pueden dejar un hueco limpio, pero lo de detrás no va alineado; y en «0,71 ± 0,02» no acaba la celda. */
const sigueLaCelda = (una: Columna, otra: Columna, filas: readonly Fila<Trozo>[], tam: number): boolean =>
  sitiosDe(otra, filas, tam).length === 0 ||
  filas.every((fila) => {
    const [antes, detras] = [loDe(una, fila).at(-1), loDe(otra, fila)[0]];
    return !antes || !detras || ESPERA_MAS.test(antes.trozo.str) || SIGUE_LA_CELDA.test(detras.trozo.str);
  });

/** En «12 ms» y «140 ms», debajo de «Tiempo total», la unidad va siempre a la misma distancia, y también «total». */
function sonPalabras(
  una: Columna,
  otra: Columna,
  nombres: Fila<Trozo>,
  filas: readonly Fila<Trozo>[],
  tam: number,
): boolean {
  const [entreCeldas = Infinity, ...demas] = huecosEntre(una, otra, filas);
  // En letra de máquina, un espacio mide lo que cualquier signo.
  const sonDeMaquina = filas.every((fila) => {
    const { trozo } = loDe(una, fila).at(-1) ?? {};
    return !trozo || Math.abs(trozo.width / trozo.str.trim().length - entreCeldas) < 0.02 * tam;
  });
  if (sonDeMaquina && demas.every((hueco) => Math.abs(hueco - entreCeldas) < 0.01 * tam)) return true;
  const pasaPorEncima = nombres.some(({ x, fin }) => x < una.fin && fin > otra.x);
  const huecos = huecosEntre(una, otra, pasaPorEncima ? filas : [nombres, ...filas]);
  const mayor = Math.max(...huecos);
  // Una palabra sola no se alinea con nada: «Tónica», en «Dominante o Tónica», puede caer debajo de la segunda de un nombre.
  const estaSola = celdasDe(otra, filas).length === 1;
  return mayor < HUECO_DE_PALABRA * tam && (estaSola || mayor - Math.min(...huecos) < 0.01 * tam);
}

/** La que no lleva nombre es de la de al lado: de la que tiene más cerca. */
function conNombre(
  columnas: readonly Columna[],
  nombres: Fila<Trozo>,
  filas: readonly Fila<Trozo>[],
  tam: number,
): readonly Columna[] | null {
  if (columnas.length < 2) return null;
  const repartidos = repartirNombres(nombres, columnas, filas, tam);
  const sinNombre = repartidos?.findIndex((suyos, i) => i > 0 && !suyos[0]) ?? -1;
  if (!repartidos || sinNombre === -1) return repartidos && columnas;
  const mayorHueco = (i: number) =>
    columnas[i] ? Math.max(...huecosEntre(columnas[i - 1]!, columnas[i], filas)) : Infinity;
  const corte = mayorHueco(sinNombre + 1) < mayorHueco(sinNombre) ? sinNombre + 1 : sinNombre;
  // Si no van como dos palabras, son dos, y el nombre de encima es el de varias.
  if (mayorHueco(corte) > HUECO_DE_PALABRA * tam) return null;
  const junta = { x: columnas[corte - 1]!.x, fin: columnas[corte]!.fin };
  return conNombre(columnas.toSpliced(corte - 1, 2, junta), nombres, filas, tam);
}

/** Las palabras de la cabecera, cada una en la columna cuyo nombre queda alineado como sus celdas. */
function repartirNombres<T extends Trozo>(
  nombres: Fila<T>,
  columnas: readonly Columna[],
  filas: readonly Fila<Trozo>[],
  tam: number,
): Fila<T>[] | null {
  // Para cada palabra, lo mejor que se reparten las de antes en las columnas vistas.
  let mejores: ({ readonly coste: number; readonly partes: readonly Fila<T>[] } | undefined)[] = [
    { coste: 0, partes: [] },
  ];
  for (const columna of columnas) {
    // El nombre puede ir centrado sobre unas celdas que no lo están.
    const sitios = [...sitiosDe(columna, filas, tam), { lado: centroDe, sitio: centroDe(columna) }];
    const costeDe = (suyas: Fila<T>) => {
      if (!suyas[0]) return 2 * tam;
      const entera = deLadoALado(suyas);
      if (entera.x > columna.fin || entera.fin < columna.x) return Infinity;
      const lejos = Math.min(...sitios.map(({ lado, sitio }) => Math.abs(lado(entera) - sitio)));
      return lejos < DESVIO * tam ? lejos : Infinity;
    };
    mejores = Array.from({ length: nombres.length + 1 }, (_, hasta) =>
      mejores
        .slice(0, hasta + 1)
        .flatMap((antes, desde) => {
          if (!antes) return [];
          const suyas = nombres.slice(desde, hasta);
          // «Grupo A | Nota»: si «A» puede ir con las dos, se queda con lo que se escribió con ella.
          const loParte = suyas[0] && suyas[0].deQuien === nombres[desde - 1]?.deQuien;
          const coste = antes.coste + costeDe(suyas) + (loParte ? 0.01 * tam : 0);
          return [{ coste, partes: [...antes.partes, suyas] }];
        })
        .filter(({ coste }) => coste < Infinity)
        .toSorted((a, b) => a.coste - b.coste)
        .at(0),
    );
  }
  const partes = mejores.at(-1)?.partes;
  if (!partes) return null;
  // Lo que nombra varias columnas pasa por encima de ellas.
  const cruzan = partes.some(
    (suyas, i) =>
      suyas[0] && columnas.some((otra, j) => j !== i && suyas.some(({ x, fin }) => x < otra.fin && fin > otra.x)),
  );
  return cruzan ? null : [...partes];
}

function juntarPalabras<T extends Trozo>(palabras: Fila<T>): T {
  const { x, fin } = deLadoALado(palabras);
  return { ...palabras[0]!.trozo, str: palabras.map(({ trozo }) => trozo.str.trim()).join(" "), width: fin - x };
}
