import { letraDeOpcion } from "../respuestas.ts";

/** En las medidas de Office: unos 914 000 son una pulgada. */
export interface Sitio {
  readonly x: number;
  readonly y: number;
  readonly fin: number;
  readonly abajo: number;
}

export interface Cuadro {
  /** Dónde está, si es un cuadro suelto. Los de la plantilla ya vienen en su orden. */
  readonly sitio?: Sitio | undefined;
  /** Cuánto destaca su letra. */
  readonly letra?: number;
  readonly escrito?: string;
}

export const LO_MISMO = 100_000;
/** Lo más que se separa un rótulo de lo que rotula. */
export const JUNTO = 300_000;

const altoDe = ({ y, abajo }: Sitio) => abajo - y;
const sonIguales = (una: number, otra: number, holgura = LO_MISMO) => Math.abs(una - otra) < holgura;

/**
 * Unos cuadros igual de altos se leen por filas, y no en el orden en que alguien los fue poniendo; si cada uno está en su
 * columna, como los de una línea del tiempo, de izquierda a derecha.
 */
export function ordenarCuadros<T extends Cuadro>(cuadros: readonly T[]): T[] {
  const grupos: Conjunto<T>[][] = [];
  for (const conjunto of conSuRotulo(cuadros)) {
    const [anterior, suyo] = [grupos.at(-1)?.[0]?.sitio, conjunto.sitio];
    if (anterior && suyo && sonIguales(altoDe(anterior), altoDe(suyo))) grupos.at(-1)!.push(conjunto);
    else grupos.push([conjunto]);
  }
  return porSuNumero(grupos.flatMap(porFilas)).flatMap((conjunto) => conjunto.cuadros);
}

const LARGO_DE_UN_RENGLON = 100;
/** La de un cuadro que no dice cuál lleva, en centésimas de punto. */
const LETRA_DE_SERIE = 1800;
/** El tercio de arriba de una diapositiva. */
const ARRIBA = 2_200_000;

/** Quien no usa la plantilla pone el título en un cuadro cualquiera: el de más arriba, si su letra es la mayor y sobra con un renglón. */
export function tituloSinPlantilla<T extends Cuadro>(cuadros: readonly T[]): T | undefined {
  const [titulo, otro] = cuadros.toSorted((uno, dos) => (dos.letra ?? 0) - (uno.letra ?? 0));
  const { escrito = "", letra = 0, sitio } = titulo ?? {};
  const esUnRenglon = escrito.length <= LARGO_DE_UN_RENGLON && /^(?!- )[^\n]*\p{L}{2}[^\n]*$/u.test(escrito);
  const destaca = otro !== undefined && letra > Math.max(otro.letra ?? 0, LETRA_DE_SERIE);
  const vaEncima =
    sitio &&
    sitio.y < ARRIBA &&
    cuadros.every((cuadro) => cuadro === titulo || !cuadro.sitio || cuadro.sitio.y > sitio.y);
  return esUnRenglon && destaca && vaEncima ? titulo : undefined;
}

interface Conjunto<T> {
  readonly cuadros: readonly T[];
  readonly sitio?: Sitio | undefined;
}

/** «Mitosis» y «Meiosis», cada una con la lista que tiene debajo, aunque se pusieran antes los dos rótulos que las dos listas. */
function conSuRotulo<T extends Cuadro>(cuadros: readonly T[]): Conjunto<T>[] {
  const parejas = conSuNumero(cuadros);
  for (const rotulo of cuadros) {
    const suyo = parejas.has(rotulo) ? undefined : loQueRotula(rotulo, cuadros);
    if (suyo && !parejas.has(suyo)) parejas.set(rotulo, suyo).set(suyo, rotulo);
  }
  // Uno solo es el título de lo que le sigue, sin más.
  if (parejas.size < 4) return cuadros.map((cuadro) => ({ cuadros: [cuadro], sitio: cuadro.sitio }));
  return cuadros.flatMap((cuadro, i) => {
    const otro = parejas.get(cuadro);
    if (!otro) return [{ cuadros: [cuadro], sitio: cuadro.sitio }];
    if (cuadros.indexOf(otro) < i) return [];
    const [uno, dos] = [cuadro.sitio!, otro.sitio!];
    const sitio = {
      x: Math.min(uno.x, dos.x),
      y: Math.min(uno.y, dos.y),
      fin: Math.max(uno.fin, dos.fin),
      abajo: Math.max(uno.abajo, dos.abajo),
    };
    return [{ cuadros: SOLO_NUMERO.test(otro.escrito ?? "") ? [otro, cuadro] : [cuadro, otro], sitio }];
  });
}

/** Lo que tiene pegado debajo o encima, en letra menor, si no sigue otro igual: sería la columna de una tabla. */
function loQueRotula<T extends Cuadro>(rotulo: T, cuadros: readonly T[]): T | undefined {
  const { letra = 0 } = rotulo;
  const pegados = (de: T) =>
    cuadros.filter(({ sitio }) => {
      if (!sitio || !de.sitio || sitio === de.sitio) return false;
      const vaALaPar =
        sonIguales(sitio.x, de.sitio.x) || sonIguales(sitio.x + sitio.fin, de.sitio.x + de.sitio.fin, 2 * LO_MISMO);
      return (
        vaALaPar && [sitio.y - de.sitio.abajo, de.sitio.y - sitio.abajo].some((hueco) => sonIguales(hueco, 0, JUNTO))
      );
    });
  return pegados(rotulo)
    .toSorted((una, otra) => otra.sitio!.y - una.sitio!.y)
    .find((suyo) => suyo.letra && suyo.letra < letra && pegados(suyo).length === 1);
}

/** Cada número suelto, «3.», con el texto que numera, y al revés. */
function conSuNumero<T extends Cuadro>(cuadros: readonly T[]): Map<T, T> {
  const textos = cuadros.filter(({ sitio, escrito = "" }) => sitio && /\p{L}{2}/u.test(escrito));
  const parejas = cuadros.flatMap((numero) => {
    const suyo = loQueNumera(numero, textos);
    return suyo ? [[numero, suyo] as const] : [];
  });
  // Uno solo, dos en el mismo texto o si faltan algunos son los de un dibujo.
  const numeran =
    parejas.length > 1 &&
    new Set(parejas.map(([, suyo]) => suyo)).size === parejas.length &&
    sonSeguidos(parejas.map(([numero]) => cifraDe(numero)));
  return new Map(
    numeran ? parejas.flatMap(([numero, suyo]) => [[numero, suyo] as const, [suyo, numero] as const]) : [],
  );
}

/** En cualquier orden, sin que falte ninguno ni se repita. */
const sonSeguidos = (numeros: readonly number[]) =>
  new Set(numeros).size === numeros.length && Math.max(...numeros) - Math.min(...numeros) === numeros.length - 1;
const cifraDe = ({ escrito = "" }: Cuadro) => Number(/\d+/.exec(escrito)?.[0]);

const SOLO_NUMERO = /^(?:- )?\d{1,2}\\?[.)ºª]?$/;

/** El texto en el que cae un cuadro que sólo lleva un número o, si no, el que tiene pegado a la derecha. */
function loQueNumera<T extends Cuadro>({ escrito = "", sitio }: T, textos: readonly T[]): T | undefined {
  if (!sitio || !SOLO_NUMERO.test(escrito)) return undefined;
  const [x, y] = [(sitio.x + sitio.fin) / 2, (sitio.y + sitio.abajo) / 2];
  const aSuAltura = textos.filter((otro) => otro.sitio!.y < y && y < otro.sitio!.abajo);
  const anchoDe = (otro: T) => otro.sitio!.fin - otro.sitio!.x;
  const [enEl] = aSuAltura
    .filter((otro) => otro.sitio!.x < x && x < otro.sitio!.fin)
    .toSorted((uno, dos) => anchoDe(uno) - anchoDe(dos));
  return enEl ?? aSuAltura.find((otro) => sonIguales(otro.sitio!.x, sitio.fin, JUNTO));
}

/** Lo numerado, y las opciones de un test, se leen en su orden aunque estén en columnas o en corro. */
function porSuNumero<T extends Cuadro>(conjuntos: readonly Conjunto<T>[]): Conjunto<T>[] {
  const seguidos: (Numero & { readonly conjunto: Conjunto<T> })[][] = [];
  for (const conjunto of conjuntos) {
    const numerado = { ...numeroDe(conjunto), conjunto };
    if (seguidos.at(-1)?.[0]!.clase === numerado.clase) seguidos.at(-1)!.push(numerado);
    else seguidos.push([numerado]);
  }
  return seguidos
    .flatMap((suyos) =>
      sonSeguidos(suyos.map(({ valor }) => valor)) ? suyos.toSorted((uno, otro) => uno.valor - otro.valor) : suyos,
    )
    .map(({ conjunto }) => conjunto);
}

interface Numero {
  readonly clase: "letra" | "cifra" | "ninguna";
  readonly valor: number;
}

function numeroDe({ cuadros: [primero, segundo] }: Conjunto<Cuadro>): Numero {
  const escrito = primero?.escrito ?? "";
  const letra = letraDeOpcion(escrito);
  if (letra) return { clase: "letra", valor: letra.charCodeAt(0) };
  const vaNumerado = segundo ? SOLO_NUMERO.test(escrito) : /^\d{1,2}[.)](?!\d)./.test(escrito);
  return vaNumerado ? { clase: "cifra", valor: cifraDe(primero!) } : { clase: "ninguna", valor: 0 };
}

function porFilas<T>(grupo: readonly Conjunto<T>[]): Conjunto<T>[] {
  const deLado = grupo.toSorted((a, b) => (a.sitio?.x ?? 0) - (b.sitio?.x ?? 0));
  const vaDetras = ({ x, fin }: Sitio, siguiente: Sitio) => siguiente.x > fin - LO_MISMO && siguiente.x > x + LO_MISMO;
  if (deLado.every(({ sitio }, i) => i === 0 || vaDetras(deLado[i - 1]!.sitio!, sitio!))) return deLado;
  const filas: Conjunto<T>[][] = [];
  for (const conjunto of grupo.toSorted((a, b) => (a.sitio?.y ?? 0) - (b.sitio?.y ?? 0))) {
    const arriba = filas.at(-1)?.[0]?.sitio?.y ?? -Infinity;
    if (conjunto.sitio && conjunto.sitio.y - arriba < LO_MISMO) filas.at(-1)!.push(conjunto);
    else filas.push([conjunto]);
  }
  return filas.flatMap((fila) => fila.toSorted((a, b) => (a.sitio?.x ?? 0) - (b.sitio?.x ?? 0)));
}
