import { letrasDeTrozo, separarPalabras } from "../signos/separarPalabras.ts";
import { finDe, type Trozo, xDe, yDe } from "../trozo.ts";
import { PEQUENA } from "./pieza.ts";

const tamDe = ({ transform }: Trozo): number => transform[3]!;

/** Entre una letra y lo que cuelga de ella no hay nada, en letras. */
const PEGADO = 0.12;

const estanPegados = (uno: Trozo, otro: Trozo): boolean => {
  const tam = Math.max(tamDe(uno), tamDe(otro));
  return Math.abs(xDe(otro) - finDe(uno)) < PEGADO * tam && Math.abs(yDe(otro) - yDe(uno)) < tam;
};

/**
 * Muchas páginas web colocan aparte sus subíndices y sus exponentes, y el navegador los pinta detrás de todo el texto: cada uno
 * vuelve a la letra de la que cuelga.
 */
export function colgarDeSuLetra<T extends Trozo>(
  trozos: readonly T[],
  pintadas: readonly Trozo[],
  esDeFormula: (trozo: Trozo) => boolean,
): readonly T[] {
  // Las de una fórmula ya se ponen en su sitio de otra manera.
  const letras = pintadas.filter((letra) => !esDeFormula(letra));
  const grande = Math.max(...trozos.map(tamDe));
  const franjaDe = (trozo: Trozo) => Math.round(yDe(trozo) / grande);
  const franjas = Map.groupBy(letras, franjaDe);
  const cercanasA = (trozo: Trozo) => [-1, 0, 1].flatMap((lejos) => franjas.get(franjaDe(trozo) + lejos) ?? []);
  const palabras = new Map(
    trozos
      .filter((trozo) => trozo.str.trim() && !esDeFormula(trozo))
      .map((trozo) => [trozo, tamDe(trozo) < PEQUENA * grande ? separarPalabras(trozo, cercanasA(trozo)) : [trozo]]),
  );
  const colgados = buscarColgados([...palabras.values()].flat(), cercanasA);
  if (colgados.length === 0) return trozos;
  const sueltas = new Set(colgados.flatMap(({ grupo }) => grupo));
  const partidos = trozos.flatMap((trozo) => {
    const suyas = palabras.get(trozo) ?? [];
    return suyas.some((palabra) => sueltas.has(palabra)) ? suyas : [trozo];
  });
  const deCadaUno = Map.groupBy(colgados, buscarSuTrozo(partidos));
  const sinLetra = new Set(deCadaUno.get(undefined)?.flatMap(({ grupo }) => grupo));
  const conLoSuyo = (trozo: T): readonly T[] =>
    (deCadaUno.get(trozo) ?? []).reduce<readonly T[]>(
      (partes, { grupo, letra }) => colgar(grupo.flatMap(conLoSuyo), letra, partes, cercanasA(letra)),
      [trozo],
    );
  return partidos.filter((trozo) => !sueltas.has(trozo) || sinLetra.has(trozo)).flatMap(conLoSuyo);
}

interface Colgado<T> {
  /** El subíndice y el exponente de una letra van seguidos. */
  readonly grupo: readonly T[];
  readonly letra: Trozo;
}

function buscarColgados<T extends Trozo>(
  palabras: readonly T[],
  cercanasA: (trozo: Trozo) => readonly Trozo[],
): Colgado<T>[] {
  const colgados: Colgado<T>[] = [];
  for (let i = 0; i < palabras.length;) {
    let hasta = i + 1;
    while (hasta < palabras.length && estanPegados(palabras[hasta - 1]!, palabras[hasta]!)) hasta += 1;
    const grupo = palabras.slice(i, hasta);
    i = hasta;
    const letra = letraDe(grupo, cercanasA(grupo[0]!));
    if (letra) colgados.push({ grupo, letra });
  }
  return colgados;
}

/** Detrás de un punto o de unas comillas va la llamada a una nota. */
const TIENE_COLGADOS = /[\p{L}\p{M}\p{N})\]}|′%.,;:»”"]/u;

/** El texto deja sitio a lo que cuelga de él: «x → 0» tiene encima las letras de «lím», y no cuelga de ninguna. */
const dejaSitio = (letra: Trozo, grupo: readonly Trozo[], cercanas: readonly Trozo[]): boolean => {
  const [desde, hasta] = [xDe(grupo[0]!), finDe(grupo.at(-1)!)];
  return !cercanas.some(
    (otra) =>
      otra.str.trim() !== "" &&
      Math.abs(yDe(otra) - yDe(letra)) < 0.1 &&
      Math.min(finDe(otra), hasta) - Math.max(xDe(otra), desde) > 0.15 * tamDe(letra),
  );
};

/** La que tiene justo delante o, si es un número de «¹⁴₆C», detrás. */
function letraDe(grupo: readonly Trozo[], cercanas: readonly Trozo[]): Trozo | undefined {
  const [primero, ultimo] = [grupo[0]!, grupo.at(-1)!];
  const cuelgan = (letra: Trozo) =>
    TIENE_COLGADOS.test(letra.str) &&
    dejaSitio(letra, grupo, cercanas) &&
    grupo.every((uno) => {
      const desvio = Math.abs(yDe(uno) - yDe(letra)) / tamDe(letra);
      // Al lado de las comillas de adorno de una cita, todas sus letras son pequeñas.
      const parte = tamDe(uno) / tamDe(letra);
      return parte > 0.5 && parte < PEQUENA && desvio > 0.05 && desvio < 0.8;
    });
  return (
    cercanas.find((letra) => estanPegados(letra, primero) && cuelgan(letra)) ??
    // La «x» de «x → ∞» acaba donde empieza su «lím».
    (/^[\p{N}\p{Lu}]/u.test(primero.str.trim())
      ? cercanas.find((letra) => estanPegados(ultimo, letra) && cuelgan(letra))
      : undefined)
  );
}

/** En qué trozo está la letra de cada uno. */
function buscarSuTrozo<T extends Trozo>(trozos: readonly T[]): (colgado: Colgado<T>) => T | undefined {
  const porAltura = Map.groupBy(trozos, (trozo) => Math.round(yDe(trozo)));
  return ({ letra }) =>
    [-1, 0, 1]
      .flatMap((lejos) => porAltura.get(Math.round(yDe(letra)) + lejos) ?? [])
      .find((trozo) => contiene(trozo, letra));
}

/** Lo pone en medio de la parte del trozo en la que está su letra. */
function colgar<T extends Trozo>(
  grupo: readonly T[],
  letra: Trozo,
  partes: readonly T[],
  letras: readonly Trozo[],
): readonly T[] {
  const i = partes.findIndex((parte) => contiene(parte, letra));
  const parte = partes[i];
  // Una tilde suelta puede acabar antes que su letra, y entonces la parte que cierra no llega hasta el final.
  if (!parte) return [...partes, ...grupo];
  const [antes, despues] = partirPor(xDe(grupo[0]!), parte, letras);
  return partes.toSpliced(i, 1, ...antes, ...grupo, ...despues);
}

const contiene = (trozo: Trozo, letra: Trozo): boolean =>
  trozo.str.trim() !== "" &&
  trozo.fontName === letra.fontName &&
  Math.abs(yDe(trozo) - yDe(letra)) < 0.1 &&
  xDe(trozo) < xDe(letra) + 0.1 &&
  finDe(trozo) > finDe(letra) - 0.1;

/** Lo que hay en un trozo a cada lado de un sitio. */
function partirPor<T extends Trozo>(x: number, trozo: T, letras: readonly Trozo[]): readonly [T[], T[]] {
  const suyas = letrasDeTrozo(trozo, letras).filter(({ str }) => str.trim());
  const primera = suyas.findIndex((letra) => xDe(letra) + letra.width / 2 > x);
  if (primera === -1) return [[trozo], []];
  if (primera === 0) return [[], [trozo]];
  const delante = suyas.slice(0, primera).flatMap(({ str }) => Array.from(str)).length;
  const signos = Array.from(trozo.str.matchAll(/\S/gu));
  const corte = signos[delante]?.index;
  if (corte === undefined || signos.length !== suyas.flatMap(({ str }) => Array.from(str)).length) return [[trozo], []];
  const [ultima, siguiente] = [suyas[primera - 1]!, suyas[primera]!];
  return [
    [{ ...trozo, str: trozo.str.slice(0, corte).trimEnd(), width: finDe(ultima) - xDe(trozo) }],
    [
      {
        ...trozo,
        str: trozo.str.slice(corte),
        width: finDe(trozo) - xDe(siguiente),
        transform: trozo.transform.with(4, xDe(siguiente)),
      },
    ],
  ];
}
