import { numerosDeIsotopo } from "../../isotopos.ts";
import { altoDe, mandaSobre, PEQUENA, type Pieza } from "../formulas/pieza.ts";
import { enFila } from "../formulas/enFila.ts";
import { FRASE } from "../formulas/palabras.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { PUNTO_SUELTO } from "./puntosDeCodigo.ts";
import { sonDeOtraCelda } from "./tramos.ts";

/**
 * En una presentación, el autor y el título que no caben en el pie van uno encima del otro, y el último renglón de una
 * diapositiva muy llena, encima de los dos: son textos distintos.
 */
const sePisan = (una: Pieza, otra: Pieza): boolean =>
  [una, otra].every(({ texto }) => /\p{L}{4}/u.test(texto)) &&
  Math.min(una.fin, otra.fin) - Math.max(una.x, otra.x) > 2 * otra.tam;

const SEIS_PALABRAS = /(?:\p{L}{2,}\P{L}+){5}\p{L}{2}/u;
/** Debajo de un título, algo más adentro que él, una frase no es su subíndice. */
const vaDebajo = (titulo: Pieza, { texto }: Pieza): boolean =>
  SEIS_PALABRAS.test(texto) || (/\p{L}{4}/u.test(titulo.texto) && /\p{L}{4}.*\s.*\p{L}{4}/u.test(texto));

/** Una palabra, una página o un punto: nada de eso lleva un subíndice tan abajo. */
const ACABA_UNA_NOTA = /(?:\p{L}{3}|\d{2})[)»”]?\s*$|\.\s*$/u;

/** «¹(Gil, 2020)»: un paréntesis no marca la altura de su renglón, y la cita de la nota, que es un enlace, llega detrás de él. */
const esLaCitaDeUnaNota = ([numero, abre, otra]: readonly Pieza[], cita: Pieza): boolean =>
  !otra &&
  /^\d{1,3}$/.test(numero!.texto.trim()) &&
  abre?.texto.trim() === "(" &&
  numero!.tam < PEQUENA * abre.tam &&
  numero!.y > abre.y &&
  cita.y === abre.y &&
  cita.tam === abre.tam &&
  Math.abs(cita.x - abre.fin) < 0.1 * cita.tam &&
  /^\p{L}{2}/u.test(cita.texto);

/** El exponente de un paréntesis grande va en su esquina. */
const CIERRA = /[)\]}|∣][\u0304\u0305]?\s*$/u;

/** Los de «x^(x^(⋰^x))» suben uno tras otro hasta el último exponente. */
const PUNTO_DE_TORRE = /^[.·⋅]\s*$/;

/** Lo que se desvía de la altura de su renglón, en letras, lo que sigue en él sin ser un exponente ni un subíndice. */
export const A_SU_ALTURA = 0.35;

/** Lo que está a la misma altura, con sus exponentes, sus subíndices y sus fracciones. */
export class Renglon {
  readonly #piezas: Pieza[] = [];
  #x = Infinity;
  #fin = -Infinity;
  /** La que marca su altura. */
  #manda: Pieza;
  /** Dónde empieza lo último que se ha puesto, o el numerador entero si está en uno. */
  #xDelNumerador = 0;
  #desordenado = false;

  constructor(primera: Pieza) {
    this.#manda = primera;
    this.poner(primera);
  }

  get y(): number {
    return this.#manda.y;
  }

  get tam(): number {
    return this.#manda.tam;
  }

  /** Como se pintaron. */
  get piezas(): readonly Pieza[] {
    return this.#piezas;
  }

  /** Como se leen. */
  get enOrden(): readonly Pieza[] {
    return this.#desordenado ? enFila(this.#piezas) : this.#piezas;
  }

  admite(pieza: Pieza): boolean {
    const tam = Math.max(this.tam, pieza.tam, 1);
    const desvio = Math.abs(pieza.y - this.y) / tam;
    const anterior = this.#piezas.at(-1)!;
    if (desvio <= A_SU_ALTURA) return this.#sigueASuAltura(pieza, anterior, tam);
    if (sonDeOtraCelda(anterior, pieza) || this.#esDeOtroDeDebajo(pieza, anterior, tam)) return false;
    if (pieza.x > this.#fin + 0.8 * tam || pieza.x < this.#xDelNumerador - 1.5 * tam) return false;
    return pieza.x > anterior.fin - 0.4 * tam
      ? this.#subeOBajaDetras(pieza, anterior, tam)
      : this.#vaEncimaODebajo(pieza, anterior, tam);
  }

  #sigueASuAltura(pieza: Pieza, anterior: Pieza, tam: number): boolean {
    // El subíndice y el exponente de «x_(dentro)^(fuera)» también se pisan, pero a distinta altura.
    const cabeDentro = pieza.fin < anterior.fin && Math.abs(pieza.y - anterior.y) < 0.05 * tam;
    if (pieza.x > anterior.x - tam) return !(cabeDentro && sePisan(anterior, pieza));
    if (this.#piezas.some((otra) => sePisan(otra, pieza))) return false;
    // Word escribe sus fórmulas a saltos; una frase que cae fuera del renglón es otra cosa, como una nota al margen.
    const cerca = [pieza, ...this.#piezas].some(({ texto }) => FRASE.test(texto) || /[•◦]/.test(texto)) ? 0.6 : 4;
    return pieza.fin > this.#x - cerca * tam && pieza.x < this.#fin;
  }

  #esDeOtroDeDebajo(pieza: Pieza, anterior: Pieza, tam: number): boolean {
    const baja = (this.y - pieza.y) / tam;
    // El punto de una lista no tiene subíndice: lo que hay más abajo es un programa, con su recuadro.
    if (Math.abs(baja) > 0.6 && PUNTO_SUELTO.test(anterior.texto)) return true;
    // Ni lo es el número o el asterisco de la nota siguiente, si la de encima acaba en pocas letras: «366.».
    return baja > 0.6 && /^(?:\d{1,3}|[*∗†‡§]+)$/.test(pieza.texto) && ACABA_UNA_NOTA.test(anterior.texto);
  }

  /** Un exponente, un subíndice o el numerador de una fracción, detrás de lo último que se ha puesto. */
  #subeOBajaDetras(pieza: Pieza, anterior: Pieza, tam: number): boolean {
    const desvio = Math.abs(pieza.y - this.y) / tam;
    const esPequena = this.#esPequena(pieza, anterior);
    if (esLaCitaDeUnaNota(this.#piezas, pieza)) return true;
    // El numerador de una fracción es tan grande como el resto, pero no lleva frases.
    if (desvio <= 0.9) return esPequena ? desvio < 0.6 || !vaDebajo(anterior, pieza) : !FRASE.test(pieza.texto);
    const { abajo } = altoDe(anterior);
    // El exponente de «|BC⃗|» va tan alto como la flecha.
    const arriba = Math.max(...this.#piezas.slice(-4).map((suya) => altoDe(suya).arriba));
    const vaConElla = CIERRA.test(anterior.texto) && pieza.y < arriba && pieza.y + 0.5 * pieza.tam > abajo;
    const sigueLaTorre = anterior.y > this.y && PUNTO_DE_TORRE.test(anterior.texto);
    const tope = sigueLaTorre ? 3 : vaConElla || pieza.y === anterior.y ? 1.7 : 1.4;
    // El de «e», si lleva una integral o un quebrado, sube lo que ellos bajan.
    const vaPegada = pieza.y > this.y && pieza.x - anterior.fin < 0.08 * tam && /\p{L}$/u.test(anterior.texto);
    const cuelga = vaConElla || vaPegada || Math.abs(pieza.y - anterior.y) < 0.6 * anterior.tam;
    return desvio <= tope && esPequena && cuelga;
  }

  /** El exponente y el subíndice de la misma letra, que si van delante de ella acaban juntos, o las dos partes de un quebrado. */
  #vaEncimaODebajo(pieza: Pieza, anterior: Pieza, tam: number): boolean {
    const desvio = Math.abs(pieza.y - this.y) / tam;
    const esPequena = this.#esPequena(pieza, anterior);
    const esCorta = pieza.texto.length < 12 && anterior.texto.length < 12;
    // El subíndice de «{f_n}_(n=1)^∞» puede llegar antes, y en varias piezas.
    const primera = this.#piezas[this.#piezas.findLastIndex(({ y }) => y !== anterior.y) + 1]!;
    const empieza = pieza.y > this.y ? primera : anterior;
    const desfase = Math.min(
      Math.abs(pieza.x - anterior.x),
      Math.abs(pieza.x - empieza.x),
      Math.abs(pieza.fin - anterior.fin),
    );
    if (esCorta && esPequena && pieza.tam === anterior.tam && desfase < 0.2 * tam) {
      // Las letras de las fórmulas de una página web son mayores que las del texto.
      const letra = pieza.cuerpo === undefined ? tam : 1.2 * tam;
      return desvio <= 1.6 && Math.abs(anterior.y - pieza.y) < letra;
    }
    // Debajo de un numerador va su denominador.
    return desvio <= 0.9 && anterior.y > this.y + 0.25 * tam && (esPequena || !FRASE.test(pieza.texto));
  }

  /** Como un exponente, o lo que sigue a uno. */
  #esPequena(pieza: Pieza, anterior: Pieza): boolean {
    return pieza.tam <= 0.9 * this.tam || anterior.tam <= 0.9 * pieza.tam;
  }

  /** Un quebrado que empieza su renglón: sólo se nota cuando detrás llega algo a media altura entre sus dos partes. */
  esNumeradorDe(debajo: Renglon, detras: Pieza): boolean {
    const tam = Math.max(this.tam, debajo.tam);
    return (
      !sonDeOtraCelda(this.#piezas[0]!, debajo.#piezas[0]!) &&
      this.y - debajo.y < 1.7 * tam &&
      detras.tam > 0.8 * tam &&
      detras.y < this.y - 0.3 * tam &&
      detras.y > debajo.y + 0.3 * tam &&
      Math.abs(this.#xTrasElParentesis + this.#fin - debajo.#x - debajo.#fin) < 0.6 * tam &&
      Math.abs(detras.x - Math.max(this.#fin, debajo.#fin)) < tam &&
      ![...this.#piezas, ...debajo.#piezas].some(({ texto }) => FRASE.test(texto))
    );
  }

  /** «¹⁴₆C» puede empezar su renglón, y entonces hasta que llega su elemento no se sabe de quién son sus números. */
  esMasaDe(protones: Renglon, elemento: Pieza): boolean {
    const [masa, debajo] = [this.#piezas.at(-1)!, protones.#piezas[0]!];
    return (
      protones.#piezas.length === 1 &&
      Math.min(masa.y - elemento.y, elemento.y - debajo.y) > 0 &&
      Math.max(masa.tam, debajo.tam) < 0.9 * elemento.tam &&
      Math.max(debajo.x - masa.fin, elemento.x - debajo.fin) < 0.1 * elemento.tam &&
      numerosDeIsotopo(elemento.texto, masa.texto.trim(), debajo.texto.trim()) !== ""
    );
  }

  /** Un paréntesis grande delante de un quebrado no es de su numerador. */
  get #xTrasElParentesis(): number {
    return this.#piezas[this.#piezas.findLastIndex(({ texto }) => CRECE.test(texto)) + 1]?.x ?? this.#x;
  }

  ponerDetrasDelQuebrado(denominador: Renglon, pieza: Pieza): void {
    for (const suya of [...denominador.#piezas, pieza]) this.poner(suya);
    this.#manda = pieza;
  }

  /** Hay programas que escriben el subíndice antes que su letra, o detrás de lo que la sigue. */
  #estaEnElRenglon(pieza: Pieza): boolean {
    // La «d)» que se pinta detrás de su conjunto, aunque acabe en un exponente, o el nombre de una orden, detrás de su frase.
    const vaDelante = pieza.fin <= this.#x && Math.abs(pieza.y - this.y) < 0.25 * pieza.tam;
    if (vaDelante && /^(?:\(?[\p{L}\d]{1,3}[.)]|\S*\p{L}{3}\S*)$/u.test(pieza.texto.trim())) return true;
    const { y, tam } = this.#piezas.at(-1)!;
    const esSuSubindice =
      Math.min(tam, pieza.tam) < PEQUENA * Math.max(tam, pieza.tam) &&
      !this.#piezas.some(({ texto }) => FRASE.test(texto));
    return Math.abs(pieza.y - y) < (esSuSubindice ? 0.3 : 0.1) * pieza.tam;
  }

  poner(pieza: Pieza): void {
    const anterior = this.#piezas.at(-1);
    if (mandaSobre(pieza, this.#manda)) this.#manda = pieza;
    if (anterior && pieza.x < anterior.x - 0.5 * pieza.tam && this.#estaEnElRenglon(pieza)) this.#desordenado = true;
    const enElNumerador = anterior && anterior.y > this.y + 0.25 * this.tam && pieza.y > this.y + 0.25 * this.tam;
    if (!enElNumerador) this.#xDelNumerador = pieza.x;
    this.#piezas.push(pieza);
    this.#x = Math.min(this.#x, pieza.x);
    this.#fin = Math.max(this.#fin, pieza.fin);
  }
}
