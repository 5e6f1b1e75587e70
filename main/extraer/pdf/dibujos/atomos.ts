import type { Trozo } from "../trozo.ts";
import { Cuadricula } from "./cuadricula.ts";
import type { Punto } from "./trazados.ts";

/** Lo que va entre dos espacios de un trozo. */
export interface Palabra<T> {
  readonly trozo: T;
  readonly desde: number;
  readonly hasta: number;
  readonly x: number;
  readonly fin: number;
}

/** «CH3», «OH»: lo que puede ir en el cabo de un enlace. Lo que no es un átomo no lleva texto. */
export interface Atomo<T> {
  readonly palabras: readonly Palabra<T>[];
  readonly texto: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
}

/** «Ch» es un «CH» mal escrito, y su doble enlace cuenta igual. */
const ELEMENTO = "(?:Ch|Cl|Br|Li|Na|Mg|Al|Si|Ca|Zn|Me|Et|Ph|Ar|R['′’]*|[CHNOSPFIBKX])";
const FORMULA = String.raw`(?:[([]?${ELEMENTO}\d*(?:[)\]][\dn]*)?)+(?:\^?\d?[+−–-])?`;
const ATOMO = new RegExp(String.raw`^(${FORMULA})([.,;:)]*)$`, "u");

/** La letra de un apartado está muy cerca del dibujo que lleva al lado. */
export const APARTADO = /^\(?(?:(?:\d{1,2}|\p{Ll}{1,3})[.)]|\p{Lu}\))-?$/u;
/** Más largo es una frase. */
const LARGO_DE_ATOMO = 12;
/** Lo más que se separa un enlace de su átomo, en letras. */
const CERCA = 0.5;
const LADO = 12;

/** Lo escrito en una página, para saber qué hay en el cabo de un enlace. */
export class Escrito<T extends Trozo> {
  readonly #sitios = new Cuadricula<Atomo<T>>(LADO);

  constructor(trozos: readonly T[]) {
    for (const juntas of juntarPegadas(trozos.flatMap(palabrasDe))) {
      const atomo = comoAtomo(juntas);
      if (APARTADO.test(escribir(juntas))) continue;
      this.#sitios.poner(atomo, { x: atomo.x, fin: atomo.fin, abajo: atomo.y, arriba: atomo.y + 0.7 * atomo.tam });
    }
  }

  /** Lo que hay delante del cabo de una raya, según viene del otro. */
  delanteDe([x, y]: Punto, [deX, deY]: Punto): Atomo<T> | undefined {
    const largo = Math.hypot(x - deX, y - deY);
    const [pasoX, pasoY] = [(x - deX) / largo, (y - deY) / largo];
    const cercanos = this.#sitios.cercaDe([x, y]);
    return [0, 0.15, 0.3, CERCA]
      .map((parte) =>
        cercanos.find((atomo) => ocupa(atomo, x + parte * atomo.tam * pasoX, y + parte * atomo.tam * pasoY)),
      )
      .find((atomo) => atomo !== undefined);
  }

  /** Si una raya tumbada tiene algo justo encima y justo debajo, como la de un quebrado. */
  esDeQuebrado([[x, y], [fin]]: readonly [Punto, Punto]): boolean {
    const suyos = this.#sitios
      .cercaDe([(x + fin) / 2, y])
      .filter((uno) => uno.fin > x + 1 && uno.x < fin - 1)
      .map((uno) => (uno.y + 0.25 * uno.tam - y) / uno.tam);
    return suyos.some((lejos) => lejos > 0 && lejos < 1.05) && suyos.some((lejos) => lejos < 0 && lejos > -1.05);
  }
}

const ocupa = ({ x: desde, fin, y: base, tam }: Atomo<unknown>, x: number, y: number): boolean =>
  x > desde - 0.1 * tam && x < fin + 0.1 * tam && y > base - 0.2 * tam && y < base + 0.8 * tam;

/** La parte de un trozo que va de una letra a otra. */
export function palabraDe<T extends Trozo>(trozo: T, desde: number, hasta: number): Palabra<T> {
  const [x, letra] = [trozo.transform[4]!, trozo.width / trozo.str.length];
  return { trozo, desde, hasta, x: x + desde * letra, fin: x + hasta * letra };
}

const palabrasDe = <T extends Trozo>(trozo: T): readonly Palabra<T>[] =>
  Array.from(trozo.str.matchAll(/\S+/g), ({ 0: texto, index }) => palabraDe(trozo, index, index + texto.length));

const tamDe = ({ trozo }: Palabra<Trozo>): number => trozo.transform[3]!;
const alturaDe = ({ trozo }: Palabra<Trozo>): number => trozo.transform[5]!;

/** De izquierda a derecha, aunque LaTeX pinte antes la «C» de «H3C», que es la que lleva el enlace. */
function juntarPegadas<T extends Trozo>(palabras: readonly Palabra<T>[]): readonly (readonly Palabra<T>[])[] {
  const finales = new Cuadricula<{ palabra: Palabra<T>; grupo: Palabra<T>[] }>(LADO);
  const grupos = new Set<Palabra<T>[]>();
  for (const palabra of palabras.toSorted((una, otra) => una.x - otra.x || alturaDe(una) - alturaDe(otra))) {
    const [x, y] = [palabra.x, alturaDe(palabra)];
    const anterior = finales.cercaDe([x, y]).find(({ palabra: otra }) => {
      const tam = Math.max(tamDe(otra), tamDe(palabra));
      return Math.abs(x - otra.fin) < 0.12 * tam && Math.abs(y - alturaDe(otra)) < 0.6 * tam;
    });
    const grupo = anterior?.grupo ?? [];
    grupo.push(palabra);
    grupos.add(grupo);
    finales.poner({ palabra, grupo }, { x: palabra.fin, fin: palabra.fin, abajo: y, arriba: y });
  }
  return [...grupos];
}

const mayorDe = <T extends Trozo>(palabras: readonly Palabra<T>[]): Palabra<T> =>
  palabras.reduce((una, otra) => (tamDe(otra) > tamDe(una) ? otra : una));

/** Lo que dicen unas palabras pegadas, con la carga de un ion en alto. */
function escribir<T extends Trozo>(palabras: readonly Palabra<T>[]): string {
  const mayor = mayorDe(palabras);
  return palabras
    .map((palabra) => {
      const texto = palabra.trozo.str.slice(palabra.desde, palabra.hasta);
      const estaEnAlto = alturaDe(palabra) > alturaDe(mayor) + 0.2 * tamDe(mayor);
      return estaEnAlto && /^\d?[+−–-]$/.test(texto) ? `^${texto}` : texto;
    })
    .join("");
}

function comoAtomo<T extends Trozo>(palabras: readonly Palabra<T>[]): Atomo<T> {
  const mayor = mayorDe(palabras);
  const [, texto = "", signos = ""] = ATOMO.exec(escribir(palabras)) ?? [];
  const cabe = texto !== "" && texto.length <= LARGO_DE_ATOMO;
  const suyas = cabe ? sinSignos(palabras, signos.length) : palabras;
  return {
    palabras: suyas,
    texto: cabe ? texto : "",
    x: palabras[0]!.x,
    fin: Math.max(...suyas.map(({ fin }) => fin)),
    y: alturaDe(mayor),
    tam: tamDe(mayor),
  };
}

/** La coma de detrás de una fórmula puede ir con ella, «OH,», o aparte, si acaba en un subíndice: «CH3», «,». */
function sinSignos<T extends Trozo>(palabras: readonly Palabra<T>[], cuantos: number): readonly Palabra<T>[] {
  const { trozo, desde, hasta } = palabras.at(-1)!;
  const suyos = hasta - desde;
  if (cuantos >= suyos) return sinSignos(palabras.slice(0, -1), cuantos - suyos);
  return [...palabras.slice(0, -1), palabraDe(trozo, desde, hasta - cuantos)];
}
