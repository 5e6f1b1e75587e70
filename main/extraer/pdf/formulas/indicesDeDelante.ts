import { HUECO_DE_PALABRA } from "./juntarPiezas.ts";

/** Un exponente o un subíndice pegado a la letra que lo sigue, con lo que tiene a los lados. */
interface PegadoALaSiguiente {
  readonly escrito: string;
  readonly estaArriba: boolean;
  readonly esPequeno: boolean;
  /** Donde acaba lo de antes, si no empieza el renglón. */
  readonly anterior: string | undefined;
  readonly trasSuma: boolean;
  /** Lo que lo separa de lo de antes, en letras. */
  readonly hueco: number;
  readonly letra: string;
  readonly llevaSubindice: boolean;
  readonly llevaCarga: boolean;
}

/** «³Σ», «₂F₁», «la traspuesta ^t A» y «vale _n E_x» llevan delante lo suyo, que no es de la palabra de antes ni llama a una nota. */
export function escribirDeDelante(indice: PegadoALaSiguiente): string | null {
  const { escrito, estaArriba, anterior } = indice;
  if (esMultiplicidad(indice)) return `^${escrito} `;
  if (esDeUnaFuncion(indice)) return ` ${escrito}`;
  return esIndice(indice) ? `${anterior === undefined ? "" : " "}${estaArriba ? "^" : "_"}${escrito} ` : null;
}

/** Las letras con que se nombra el estado de un átomo o de una molécula. */
const ESTADO = /^[SPDFGΓΔ∆ΣΠΦ](?![\p{L}.])/u;

/** El «3» de «³Σ» y de «³P». */
function esMultiplicidad({ escrito, estaArriba, anterior, hueco, letra, llevaCarga }: PegadoALaSiguiente): boolean {
  if (!estaArriba || !/^[1-9]$/.test(escrito) || !ESTADO.test(letra)) return false;
  // Una nota también puede empezar por una de esas letras, pero no por «Σ^+».
  return anterior === undefined ? llevaCarga : hueco > HUECO_DE_PALABRA || /[(⟨[{]$/.test(anterior);
}

/** El «2» de «₂F₁» va lejos de la palabra o del quebrado de antes. */
const esDeUnaFuncion = ({ escrito, estaArriba, anterior, trasSuma, hueco, letra }: PegadoALaSiguiente): boolean =>
  !estaArriba &&
  anterior !== undefined &&
  !trasSuma &&
  hueco > HUECO_DE_PALABRA &&
  /^\d+$/.test(escrito) &&
  /^\p{Lu}/u.test(letra);

function esIndice(indice: PegadoALaSiguiente): boolean {
  const { escrito, estaArriba, esPequeno, anterior = "", trasSuma, hueco, letra, llevaSubindice } = indice;
  if (!esPequeno || trasSuma || (estaArriba && indice.anterior === undefined)) return false;
  // El de una letra inclinada, «f_n(x)», puede quedar casi tan lejos de ella como una palabra.
  if (hueco <= (/(?<!\p{L})\p{L}$/u.test(anterior) ? 0.3 : 0.2)) return false;
  // Un número delante de una letra suelta puede llamar a una nota que empieza por ella, pero no si ella lleva algo debajo.
  return /^\d{1,2}$/.test(escrito)
    ? estaArriba && llevaSubindice && /^\p{Lu}$/u.test(letra.trim())
    : /^(?:[b-npqrt]|T)$/.test(escrito) && /^(?:\p{L}(?![\p{L}.])|\()/u.test(letra);
}
