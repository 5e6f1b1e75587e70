import type { Trozo } from "../trozo.ts";
import { Cuadricula } from "./cuadricula.ts";
import type { Punto } from "./trazados.ts";

/** «CH3», «OH»: lo que va en el cabo de un enlace, y lo que hay escrito con ello delante y detrás: «1. », «, que es». */
export interface Atomo<T> {
  readonly trozos: readonly T[];
  readonly texto: string;
  readonly antes: string;
  readonly despues: string;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  readonly tam: number;
}

const ELEMENTO = "(?:Cl|Br|Li|Na|Mg|Al|Si|Ca|Zn|Me|Et|Ph|Ar|R['′’]*|[CHNOSPFIBKX])";
const FORMULA = String.raw`(?:[([]?${ELEMENTO}\d*(?:[)\]][\dn]*)?)+[+−–-]?`;
const ATOMO = new RegExp(String.raw`^(|.*\s)(${FORMULA})(|[\s.,;:)].*)$`, "u");

/** La letra de un apartado está muy cerca del dibujo que lleva al lado. */
export const APARTADO = /^\(?(?:\d{1,2}|\p{L}{1,3})[.)]-?$/u;
/** Más largo es una frase. */
const LARGO_DE_ATOMO = 12;
/** Lo más que se separa un enlace de su átomo, en letras. */
const CERCA = 0.5;
const LADO = 12;

/** Lo escrito en una página, para saber qué hay en el cabo de un enlace. */
export class Escrito<T extends Trozo> {
  readonly #sitios = new Cuadricula<Atomo<T>>(LADO);

  constructor(trozos: readonly T[]) {
    for (const juntos of juntarPegados(trozos.filter(({ str }) => str.trim()))) {
      const atomo = comoAtomo(juntos);
      if (APARTADO.test(juntos.map(({ str }) => str.trim()).join(""))) continue;
      this.#sitios.poner(atomo, { x: atomo.x, fin: atomo.fin, abajo: atomo.y, arriba: atomo.y + 0.7 * atomo.tam });
    }
  }

  /** Lo que hay delante del cabo de una raya, según viene del otro. Lo que no es un átomo no lleva texto. */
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

const ocupa = ({ x: desde, fin, y: base, tam }: Atomo<Trozo>, x: number, y: number): boolean =>
  x > desde - 0.1 * tam && x < fin + 0.1 * tam && y > base - 0.2 * tam && y < base + 0.8 * tam;

const finDe = ({ width, transform }: Trozo): number => transform[4]! + width;

function juntarPegados<T extends Trozo>(trozos: readonly T[]): readonly (readonly T[])[] {
  const juntos: T[][] = [];
  for (const trozo of trozos) {
    const anterior = juntos.at(-1)?.at(-1);
    const tam = Math.max(trozo.transform[3]!, anterior?.transform[3] ?? 0);
    const estaPegado =
      anterior !== undefined &&
      Math.abs(trozo.transform[4]! - finDe(anterior)) < 0.12 * tam &&
      Math.abs(trozo.transform[5]! - anterior.transform[5]!) < 0.6 * tam;
    if (estaPegado) juntos.at(-1)!.push(trozo);
    else juntos.push([trozo]);
  }
  return juntos;
}

function comoAtomo<T extends Trozo>(trozos: readonly T[]): Atomo<T> {
  const [primero, ultimo] = [trozos[0]!, trozos.at(-1)!];
  const [, , , tam = 0, x = 0, y = 0] = trozos.reduce((una, otra) =>
    otra.transform[3]! > una.transform[3]! ? otra : una,
  ).transform;
  const sitio = { trozos, x: Math.min(x, primero.transform[4]!), fin: finDe(ultimo), y, tam };
  const [, antes = "", texto = "", despues = ""] = ATOMO.exec(trozos.map(({ str }) => str).join("")) ?? [];
  const cabe =
    texto.length <= LARGO_DE_ATOMO && antes.length < primero.str.length && despues.length < ultimo.str.length;
  if (!texto || !cabe) return { ...sitio, texto: "", antes: "", despues: "" };
  return {
    ...sitio,
    texto,
    antes,
    despues,
    x: primero.transform[4]! + (primero.width * antes.length) / primero.str.length,
    fin: finDe(ultimo) - (ultimo.width * despues.length) / ultimo.str.length,
  };
}
