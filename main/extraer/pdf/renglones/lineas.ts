import type { Raya, Sitio } from "../dibujos/trazados.ts";
import { juntarRecortadas } from "../formulas/recortadas.ts";
import {
  altoDe,
  enFila,
  escribirRenglon,
  FRASE,
  IMPORTE,
  mandaSobre,
  PEQUENA,
  type Pieza,
  tienePuntosDeGuia,
} from "../formulas/renglon.ts";
import { escribirFormulas } from "../formulas/formulasSeguidas.ts";
import { numerosDeIsotopo } from "../../isotopos.ts";
import { enderezarLetras } from "../../resultado.ts";
import { asentarPiezas } from "./asentarPiezas.ts";
import { sinPalabrasClave } from "./palabrasClave.ts";
import { filasDeCodigo } from "./filasDeCodigo.ts";
import { DE_ANCHO_IGUAL, esCodigo, pasoDe } from "./letraDeMaquina.ts";
import { juntarNumerales } from "./numeralesDePuntos.ts";
import { numerosDeCodigo, separarNumero } from "./numerosDeCodigo.ts";
import { conSuParrafo, sigueSuParrafo } from "./parrafos.ts";
import { PUNTO_SUELTO, puntosDeCodigo } from "./puntosDeCodigo.ts";
import { escribirCodigo } from "./renglonDeCodigo.ts";
import { pegarSignosDeVector } from "./signosDeVector.ts";
import { CRECE } from "../signos/signosAltos.ts";
import { type AlMargen, type Alto, anchoSinEspacio, DE_COLUMNAS } from "../trozo.ts";

/** Un trozo de texto con su sitio en la página, tal como lo da el lector de PDF. */
export interface TrozoDePdf extends AlMargen {
  readonly str: string;
  /** Matriz a, b, c, d, e, f: (c, d) da el tamaño de la letra y (e, f) el sitio. */
  readonly transform: readonly number[];
  readonly width?: number;
  readonly fontName?: string;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** El párrafo en el que está, si el documento lo dice. */
  readonly parrafo?: string | undefined;
  /** La letra del texto en el que está, si es de una fórmula pintada aparte. */
  readonly cuerpo?: number | undefined;
  /** La altura del renglón en el que se lee una fórmula de una página web. */
  readonly renglon?: number | undefined;
  /** Lo que ocupa, si es más que una letra. */
  readonly alto?: Alto | undefined;
}

export interface LineaDePdf extends AlMargen {
  readonly texto: string;
  readonly tam: number;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  /** Está en el mismo renglón que la anterior, a su derecha y separada: otra celda, otra columna, el número de un índice. */
  readonly alLado: boolean;
  /** Acaba en el número de su página o de su fórmula, o es una cuenta, y la siguiente no la continúa. */
  readonly esDeIndice?: boolean;
  /** Es de una suma con su raya: lo que hay debajo es otro sumando, o lo que da. */
  readonly seSuma?: boolean;
  /** Lo que ocupa cada signo, si toda la línea es de letra de ancho fijo. */
  readonly paso: number | null;
  /** Lo que separa los renglones de los programas del documento, si es de uno. */
  readonly interlinea?: number | undefined;
  /** Dónde empieza el programa de antes, si puede ser el mismo. */
  readonly margen?: number;
  /** El del renglón de un programa, que no está en sus columnas. */
  readonly numero?: string | undefined;
  readonly enNegrita?: boolean;
  /** De la portada, y no es su título: quién lo hizo, dónde o cuándo. */
  readonly esFirma?: boolean;
  /** El del documento, aunque vaya en la letra de su texto. */
  readonly esTitulo?: boolean;
  /** La opción de un test que se distingue de las demás por su letra, su raya o su color. */
  readonly resaltada?: boolean;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** Hasta dónde puede llegar, si está en un recuadro. */
  readonly borde?: number;
  /** En el recuadro de un esquema, si lo empieza, si sigue a la de antes o si va debajo de ella, en el mismo párrafo. */
  readonly enSuCaja?: "empieza" | "sigue" | "baja";
  /** Lo de al lado está en otro recuadro como el suyo. */
  readonly cierraSuCaja?: boolean;
  /** El recuadro con texto de corrido en que está, si tiene otro igual al lado. */
  readonly tarjeta?: Raya;
  /** Es un rótulo de un dibujo: lo que tiene al lado o debajo no hace con él una tabla. */
  readonly enUnDibujo?: boolean;
  /** El dibujo de trazos en el que está escrita. */
  readonly dibujo?: Sitio;
  /** Los trozos de los que sale, cada uno en su sitio. */
  readonly piezas?: readonly Pieza[] | undefined;
}

/** Si al final no es de un programa, va delante de lo que numera. */
export const conSuNumero = (linea: LineaDePdf): LineaDePdf =>
  linea.numero === undefined ? linea : { ...linea, numero: undefined, texto: `${linea.numero} ${linea.texto}`.trim() };

/** Un hueco mayor no es el de dos palabras, ni siquiera en un renglón muy estirado. */
export const HUECO_DE_COLUMNA = 0.75;

/** La de «AB» puede estar pintada entre las dos letras, y a trozos. */
const FLECHA_EN_MEDIO = /(?<![\p{L}\p{M}])(\p{Lu})\u20d6*\u20d7(\p{Lu})(?![\p{L}\p{M}])/gu;

export function lineasDePaginaPdf(
  trozos: readonly TrozoDePdf[],
  esDeAnchoFijo: (letra: string) => boolean = () => false,
  rayas: readonly Raya[] = [],
  recortes: readonly Raya[] = [],
  esNegrita: (letra: string) => boolean = () => false,
  esCursiva: (letra: string) => boolean = () => false,
): LineaDePdf[] {
  // Un programa en columnas puede llevar un comentario en chino sin dejar de serlo.
  const asiaticas = new Set(
    trozos.flatMap(({ str, fontName = "" }) =>
      fontName !== DE_COLUMNAS && DE_ANCHO_IGUAL.test(str) ? [fontName] : [],
    ),
  );
  const piezas = trozos.flatMap(
    ({ str, transform, width = 0, fontName = "", celda, parrafo, cuerpo, renglon, alto, alMargen }): Pieza[] => {
      if (!str.trim()) return [];
      const [, , c = 0, d = 0, x = 0, y = 0] = transform;
      const tam = Math.round(Math.hypot(c, d) * 10) / 10;
      const ancho = anchoSinEspacio(str, width, tam);
      const fija = esDeAnchoFijo(fontName) && !asiaticas.has(fontName);
      const texto = enderezarLetras(str).replace(FLECHA_EN_MEDIO, "$1$2\u20d7");
      return [
        {
          texto,
          x,
          fin: x + ancho,
          y,
          tam,
          fija,
          negrita: esNegrita(fontName),
          cursiva: esCursiva(fontName),
          celda,
          parrafo,
          cuerpo,
          renglon,
          alto,
          alMargen,
        },
      ];
    },
  );
  const renglones: Renglon[] = [];
  for (const pieza of asentarPiezas(juntarRecortadas(conSuParrafo(juntarNumerales(piezas)), rayas, recortes))) {
    const [penultimo, ultimo] = [renglones.at(-2), renglones.at(-1)];
    if (ultimo && (penultimo?.esNumeradorDe(ultimo, pieza) || penultimo?.esMasaDe(ultimo, pieza))) {
      renglones.pop();
      penultimo.ponerDetrasDelQuebrado(ultimo, pieza);
    } else if (ultimo?.admite(pieza)) ultimo.poner(pieza);
    else renglones.push(new Renglon(pieza));
  }
  const escritos = renglones.map((renglon) => renglon.piezas);
  const [numeros, puntos] = [numerosDeCodigo(escritos, esCodigo), puntosDeCodigo(escritos, esCodigo)];
  const filas = filasDeCodigo(renglones.filter(({ piezas: [primera] }) => !numeros.has(primera!)));
  let paso: number | null = null;
  return renglones.flatMap((renglon) => {
    if (puntos.has(renglon.piezas[0]!)) return renglon.sinPunto();
    if (filas.has(renglon)) return renglon.celdas();
    if (!numeros.has(renglon.piezas[0]!)) return renglon.lineas();
    const linea = renglon.numerado(paso);
    ({ paso } = linea);
    return linea;
  });
}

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

/** El exponente de un paréntesis grande va en su esquina. */
const CIERRA = /[)\]}|∣][\u0304\u0305]?\s*$/u;

/** Los de «x^(x^(⋰^x))» suben uno tras otro hasta el último exponente. */
const PUNTO_DE_TORRE = /^[.·⋅]\s*$/;

/** Lo que está a la misma altura, con sus exponentes, sus subíndices y sus fracciones. */
class Renglon {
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

  get #y(): number {
    return this.#manda.y;
  }

  get #tam(): number {
    return this.#manda.tam;
  }

  admite(pieza: Pieza): boolean {
    const tam = Math.max(this.#tam, pieza.tam, 1);
    const desvio = Math.abs(pieza.y - this.#y) / tam;
    const anterior = this.#piezas.at(-1)!;
    if (desvio > 0.35 && sonDeOtraCelda(anterior, pieza)) return false;
    // El punto de una lista no tiene subíndice: lo que hay más abajo es un programa, con su recuadro.
    if (desvio > 0.6 && PUNTO_SUELTO.test(anterior.texto)) return false;
    // Ni lo es el número o el asterisco de la nota siguiente, si la de encima acaba en pocas letras: «366.».
    const baja = (this.#y - pieza.y) / tam;
    if (baja > 0.6 && /^(?:\d{1,3}|[*∗†‡§]+)$/.test(pieza.texto) && ACABA_UNA_NOTA.test(anterior.texto)) return false;
    if (desvio <= 0.35) {
      if (pieza.x > anterior.x - tam) return true;
      if (this.#piezas.some((otra) => sePisan(otra, pieza))) return false;
      // Word escribe sus fórmulas a saltos; una frase que cae fuera del renglón es otra cosa, como una nota al margen.
      const cerca = [pieza, ...this.#piezas].some(({ texto }) => FRASE.test(texto) || /[•◦]/.test(texto)) ? 0.6 : 4;
      return pieza.fin > this.#x - cerca * tam && pieza.x < this.#fin;
    }
    if (pieza.x > this.#fin + 0.8 * tam || pieza.x < this.#xDelNumerador - 1.5 * tam) return false;
    const esPequena = pieza.tam <= 0.9 * this.#tam || anterior.tam <= 0.9 * pieza.tam;
    if (pieza.x > anterior.fin - 0.4 * tam) {
      // El numerador de una fracción es tan grande como el resto, pero no lleva frases.
      if (desvio <= 0.9) return esPequena ? desvio < 0.6 || !vaDebajo(anterior, pieza) : !FRASE.test(pieza.texto);
      const { abajo } = altoDe(anterior);
      // El exponente de «|BC⃗|» va tan alto como la flecha.
      const arriba = Math.max(...this.#piezas.slice(-4).map((suya) => altoDe(suya).arriba));
      const vaConElla = CIERRA.test(anterior.texto) && pieza.y < arriba && pieza.y + 0.5 * pieza.tam > abajo;
      const tope =
        anterior.y > this.#y && PUNTO_DE_TORRE.test(anterior.texto)
          ? 3
          : vaConElla || pieza.y === anterior.y
            ? 1.7
            : 1.4;
      // El de «e», si lleva una integral o un quebrado, sube lo que ellos bajan.
      const vaPegada = pieza.y > this.#y && pieza.x - anterior.fin < 0.08 * tam && /\p{L}$/u.test(anterior.texto);
      const cuelga = vaConElla || vaPegada || Math.abs(pieza.y - anterior.y) < 0.6 * anterior.tam;
      return desvio <= tope && esPequena && cuelga;
    }
    // El exponente y el subíndice de la misma letra, que si van delante de ella acaban juntos.
    const esCorta = pieza.texto.length < 12 && anterior.texto.length < 12;
    // El subíndice de «{f_n}_(n=1)^∞» puede llegar antes, y en varias piezas.
    const primera = this.#piezas[this.#piezas.findLastIndex(({ y }) => y !== anterior.y) + 1]!;
    const empieza = pieza.y > this.#y ? primera : anterior;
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
    return desvio <= 0.9 && anterior.y > this.#y + 0.25 * tam && (esPequena || !FRASE.test(pieza.texto));
  }

  /** Un quebrado que empieza su renglón: sólo se nota cuando detrás llega algo a media altura entre sus dos partes. */
  esNumeradorDe(debajo: Renglon, detras: Pieza): boolean {
    const tam = Math.max(this.#tam, debajo.#tam);
    return (
      !sonDeOtraCelda(this.#piezas[0]!, debajo.#piezas[0]!) &&
      this.#y - debajo.#y < 1.7 * tam &&
      detras.tam > 0.8 * tam &&
      detras.y < this.#y - 0.3 * tam &&
      detras.y > debajo.#y + 0.3 * tam &&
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
    const vaDelante = pieza.fin <= this.#x && Math.abs(pieza.y - this.#y) < 0.25 * pieza.tam;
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
    const enElNumerador = anterior && anterior.y > this.#y + 0.25 * this.#tam && pieza.y > this.#y + 0.25 * this.#tam;
    if (!enElNumerador) this.#xDelNumerador = pieza.x;
    this.#piezas.push(pieza);
    this.#x = Math.min(this.#x, pieza.x);
    this.#fin = Math.max(this.#fin, pieza.fin);
  }

  get piezas(): readonly Pieza[] {
    return this.#piezas;
  }

  /** El de un programa, con su número aparte. Si no lleva nada más, cada signo ocuparía lo que en el de encima. */
  numerado(deEncima: number | null): LineaDePdf {
    const { fin, y, tam } = this.#piezas[0]!;
    const { numero, resto } = separarNumero(this.#piezas);
    if (resto.length === 0) return { texto: "", numero, x: fin, fin, y, tam, alLado: false, paso: deEncima ?? tam / 2 };
    const linea = this.#escribir(resto, false);
    return { ...linea, numero, paso: linea.paso ?? deEncima ?? tam / 2 };
  }

  /** El de un programa, sin el «•» que lleva delante. */
  sinPunto(): LineaDePdf[] {
    const [, ...resto] = this.#piezas;
    return resto.length > 0 ? [this.#escribir(resto, false)] : [];
  }

  /** Es de un programa, o de un índice con puntos hasta la página. */
  get vaEntero(): boolean {
    return (
      (esCodigo(this.#piezas) && !llevaRotulo(this.#piezas)) ||
      (this.#piezas.some(({ texto }) => tienePuntosDeGuia(texto)) && this.#importes.length < 2)
    );
  }

  /** «Ventas ...... 1.200    1.500»: lo que los puntos llevan al final son las celdas de una tabla, y no una página. */
  get #importes(): readonly string[] {
    const { tramos } = this;
    const guia = tramos.findLastIndex((tramo) => tramo.some(({ texto }) => tienePuntosDeGuia(texto)));
    const textos = tramos.slice(guia + 1).map((tramo) => tramo.reduce((todo, { texto }) => todo + texto, "").trim());
    return textos.every((texto) => IMPORTE.test(texto) || SIN_DATO.test(texto)) ? textos : [];
  }

  get tramos(): readonly (readonly Pieza[])[] {
    const piezas = pegarSignosDeVector(this.#desordenado ? enFila(this.#piezas) : this.#piezas, this.#tam);
    const llamada = finDeLaLlamada(piezas, this.#tam);
    const tramos: Pieza[][] = [];
    let fin = -Infinity;
    for (const [i, pieza] of piezas.entries()) {
      const anterior = tramos.at(-1)?.at(-1);
      const hueco = (pieza.x - fin) / this.#tam;
      const vaConElla =
        sigueSuParrafo(anterior, pieza) ||
        cierraSusComillas(anterior, pieza) ||
        (hueco < HUECO_DE_PUNTO && esElPuntoDe(pieza, anterior));
      const estaSeparada = hueco > HUECO_DE_COLUMNA && !vaConElla && i > llamada;
      if (!anterior || estaSeparada || sonDeOtraCelda(anterior, pieza)) tramos.push([]);
      tramos.at(-1)!.push(pieza);
      fin = Math.max(fin, pieza.fin);
    }
    return tramos;
  }

  lineas(): LineaDePdf[] {
    return this.vaEntero ? [this.#escribir(this.#piezas, false)] : this.celdas();
  }

  /** Cada cosa en su línea, aunque todas vayan en letra de máquina. */
  celdas(): LineaDePdf[] {
    // Los que no llevan a ninguna cifra son lo que dice su celda.
    const quitar = this.#importes.length > 1 ? sinGuia : (pieza: Pieza) => pieza;
    const tramos = this.tramos.map((tramo) => tramo.flatMap(quitar)).filter((tramo) => tramo[0]);
    return tramos
      .map((tramo, i) => this.#escribir(tramo, i > 0, tramos.length === 1))
      .filter(({ texto }) => texto !== "");
  }

  #escribir(piezas: readonly Pieza[], alLado: boolean, vaSolo = false): LineaDePdf {
    const tamanos = new Map<number, number>();
    for (const { tam, cuerpo = tam, texto } of piezas) {
      tamanos.set(cuerpo, (tamanos.get(cuerpo) ?? 0) + texto.trim().length);
    }
    const [primera, ultima] = [piezas[0]!, piezas.at(-1)!];
    const paso = esCodigo(piezas) ? pasoDe(piezas) : null;
    // Las celdas de una tabla no siempre están justo a la misma altura.
    const manda = piezas.reduce((una, otra) => (mandaSobre(otra, una) ? otra : una));
    // Al lado de un icono grande, una frase no es su exponente.
    const vaAparte = this.#tam > 1.5 * manda.tam && FRASE.test(manda.texto);
    const esTexto = manda.tam > PEQUENA * this.#tam || vaAparte;
    const estaEnSuRenglon = esTexto && Math.abs(manda.y - this.#y) < 0.35 * this.#tam;
    const { y, tam } = estaEnSuRenglon ? manda : { y: this.#y, tam: this.#tam };
    return {
      texto: paso ? escribirCodigo(piezas, paso) : (vaSolo ? escribirFormulas : escribirRenglon)(piezas, y, tam),
      tam: masFrecuente(tamanos),
      x: primera.x,
      fin: ultima.fin,
      y: this.#y,
      alLado,
      paso,
      enNegrita: piezas.every(({ negrita, texto }) => negrita || !/[\p{L}\d]/u.test(texto)),
      celda: primera.celda,
      ...(primera.alMargen && { alMargen: primera.alMargen }),
      piezas,
    };
  }
}

/** «el icono “ ” de la licencia»: el dibujo que se quita de entre unas comillas no deja dos columnas. */
const cierraSusComillas = (anterior: Pieza | undefined, pieza: Pieza): boolean =>
  anterior !== undefined && /[“«]$/.test(anterior.texto.trimEnd()) && /^[”»]/.test(pieza.texto.trimStart());

/** «CALL xROT ( N,      X, Y,      C )»: lo que se le da a una rutina, debajo de lo que se da a las demás, no son celdas suyas. */
function finDeLaLlamada(piezas: readonly Pieza[], tam: number): number {
  const cuantos = (texto: string, signo: string) => texto.split(signo).length - 1;
  const hasta = piezas.findIndex(({ fija }) => !fija);
  let [abiertos, dejaHueco] = [0, false];
  for (const [i, { texto, x }] of piezas.slice(0, hasta === -1 ? undefined : hasta).entries()) {
    if (abiertos > 0 && x - piezas[i - 1]!.fin > HUECO_DE_COLUMNA * tam) dejaHueco = true;
    abiertos += cuantos(texto, "(") - cuantos(texto, ")");
    if (dejaHueco && abiertos === 0) return i;
  }
  return -1;
}

const SIN_DATO = /^(?:[*–—-]|\(?x\)?|n\.? ?[ad]\.?)$/i;

/** Los puntos que llevan a sus cifras no son del nombre de una fila. */
function sinGuia(pieza: Pieza): readonly Pieza[] {
  if (!tienePuntosDeGuia(pieza.texto)) return [pieza];
  const texto = pieza.texto.replace(/(?<![\s.])(?:\s*\.){5,}\s*$/, "");
  const fin = pieza.x + ((pieza.fin - pieza.x) * texto.length) / pieza.texto.length;
  return texto ? [{ ...pieza, texto, fin }] : [];
}

/** En una web, cuanto menor es la letra, más lejos queda de ella el punto de una lista. */
const HUECO_DE_PUNTO = 1.5;

const esElPuntoDe = ({ celda }: Pieza, punto: Pieza | undefined): boolean =>
  celda !== undefined && celda === punto?.celda && PUNTO_SUELTO.test(punto.texto);

/** Dos celdas de una tabla apretada van más juntas que dos palabras. */
export const sonDeOtraCelda = (una: Pick<Pieza, "celda">, otra: Pick<Pieza, "celda">): boolean =>
  una.celda !== undefined && otra.celda !== undefined && una.celda !== otra.celda;

/**
 * «Diodo      diodeht», o una orden y lo que hace: lo escrito en letra de ancho fijo es otra celda, y no sigue a lo demás.
 * Una tabla también puede ir entera en esa letra.
 */
function llevaRotulo(todas: readonly Pieza[]): boolean {
  const piezas = sinPalabrasClave(todas);
  const [primera, segunda] = piezas as [Pieza, Pieza?];
  if (!segunda) return false;
  // Puede que sólo la última celda vaya en otra letra.
  const otra = piezas.findIndex(({ fija }) => !fija);
  const [antes, detras] = [piezas[otra - 1], piezas[otra]];
  // «maxreq   3   # de 1 a 7»: si lo siguiente es un comentario, es el valor de una opción.
  const loComentan = piezas.slice(otra + 1).find(({ texto }) => texto.trim() !== "");
  const esOtraCelda =
    antes &&
    detras &&
    detras.x - antes.fin > 2 * antes.tam &&
    /^(?:\p{L}{2}|\p{L}$|\d+$)/u.test(detras.texto) &&
    !(loComentan?.fija && /^\s*(?:#|\/\/) /.test(loComentan.texto));
  const vaAparte = segunda.x - primera.fin > HUECO_DE_COLUMNA * primera.tam;
  // «\orden», al margen y en letra más pequeña, y «{⟨texto⟩}», lo que se le escribe detrás.
  const estaAlMargen =
    primera.tam < segunda.tam &&
    /^\\[\w@]+$/.test(primera.texto) &&
    /^[{[]/.test(segunda.texto) &&
    piezas.some(esComodin);
  return (
    (vaAparte && (estaAlMargen || (!primera.fija && /\p{L}{3}/u.test(primera.texto)))) ||
    esOtraCelda ||
    piezas.some((pieza) => sonDeOtraCelda(primera, pieza))
  );
}

const esComodin = ({ texto, fija }: Pieza): boolean => !fija && texto.includes("⟨");

/** El tamaño con más caracteres; si empatan, el que salió antes. */
export function masFrecuente(tamanos: ReadonlyMap<number, number>): number {
  let elegido = 0;
  let mayor = -1;
  for (const [tam, caracteres] of tamanos) if (caracteres > mayor) [elegido, mayor] = [tam, caracteres];
  return elegido;
}
