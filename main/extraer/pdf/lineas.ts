import { ponerExtremos } from "./integrales.ts";
import { juntarMatrices } from "./matrices.ts";
import { juntarQuebrados } from "./quebrados.ts";
import type { Raya } from "./dibujos.ts";
import {
  CRECE,
  escribirCodigo,
  escribirRenglon,
  FRASE,
  mandaSobre,
  type Pieza,
  tienePuntosDeGuia,
  vaEnColumnas,
} from "./renglon.ts";

/** Un trozo de texto con su sitio en la página, tal como lo da el lector de PDF. */
export interface TrozoDePdf {
  readonly str: string;
  /** Matriz a, b, c, d, e, f: (c, d) da el tamaño de la letra y (e, f) el sitio. */
  readonly transform: readonly number[];
  readonly width?: number;
  readonly fontName?: string;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** La letra del texto en el que está, si es de una fórmula pintada aparte. */
  readonly cuerpo?: number | undefined;
}

export interface LineaDePdf {
  readonly texto: string;
  readonly tam: number;
  readonly x: number;
  readonly fin: number;
  readonly y: number;
  /** Está en el mismo renglón que la anterior, a su derecha y separada: otra celda, otra columna, el número de un índice. */
  readonly alLado: boolean;
  /** Acaba en el número de su página o de su fórmula, o es una cuenta, y la siguiente no la continúa. */
  readonly esDeIndice?: boolean;
  /** Lo que ocupa cada signo, si toda la línea es de letra de ancho fijo. */
  readonly paso: number | null;
  /** La celda de tabla en la que está, si el documento lo dice. */
  readonly celda?: number | undefined;
  /** Los trozos de los que sale, cada uno en su sitio. */
  readonly piezas?: readonly Pieza[];
}

/** Un hueco mayor no es el de dos palabras, ni siquiera en un renglón muy estirado. */
export const HUECO_DE_COLUMNA = 0.75;

/** En chino, japonés y coreano todas las letras ocupan lo mismo, y no por eso son código. */
const DE_ANCHO_IGUAL = /[\u3040-\u30ff\u4e00-\u9fff\uac00-\ud7af]/;

export function lineasDePaginaPdf(
  trozos: readonly TrozoDePdf[],
  esDeAnchoFijo: (letra: string) => boolean = () => false,
  rayas: readonly Raya[] = [],
): LineaDePdf[] {
  const asiaticas = new Set(trozos.filter(({ str }) => DE_ANCHO_IGUAL.test(str)).map(({ fontName }) => fontName));
  const piezas = trozos.flatMap(({ str, transform, width = 0, fontName = "", celda, cuerpo }): Pieza[] => {
    if (!str.trim()) return [];
    const [, , c = 0, d = 0, x = 0, y = 0] = transform;
    const tam = Math.round(Math.hypot(c, d) * 10) / 10;
    const ancho = width - (/\s$/.test(str) ? Math.min(0.25 * tam, width / 2) : 0);
    const fija = esDeAnchoFijo(fontName) && !asiaticas.has(fontName);
    return [{ texto: str, x, fin: x + ancho, y, tam, fija, celda, cuerpo }];
  });
  const renglones: Renglon[] = [];
  for (const pieza of ponerExtremosDetras(
    bajarRaices(
      alinearNumeros(juntarMatrices(ponerExtremos(juntarQuebrados(juntarBarras(devolverAcentos(piezas)), rayas)))),
    ),
  )) {
    const [penultimo, ultimo] = [renglones.at(-2), renglones.at(-1)];
    if (ultimo && penultimo?.esNumeradorDe(ultimo, pieza)) {
      renglones.pop();
      penultimo.ponerDetrasDelQuebrado(ultimo, pieza);
    } else if (ultimo?.admite(pieza)) ultimo.poner(pieza);
    else renglones.push(new Renglon(pieza));
  }
  const enteros: Renglon[] = [];
  for (const renglon of renglones) if (!enteros.at(-1)?.seguirCon(renglon)) enteros.push(renglon);
  return enteros.flatMap((renglon) => renglon.lineas());
}

const ACABA_EN_ACENTO = /(?<=[\u{1d400}-\u{1d7ff}])[\u0302-\u0307\u20d7]\s*$/u;
const LETRA_DE_FORMULA = /^[\u{1d400}-\u{1d7ff}]/u;

/** El gorro de una letra se pinta antes que ella, y detrás de un quebrado llega con lo último del denominador. */
function devolverAcentos(piezas: readonly Pieza[]): readonly Pieza[] {
  const acentoPara = (una: Pieza | undefined, otra: Pieza | undefined): string | undefined =>
    una?.tam === otra?.tam && Math.abs(una!.y - otra!.y) > 0.3 * una!.tam && LETRA_DE_FORMULA.test(otra!.texto)
      ? ACABA_EN_ACENTO.exec(una!.texto)?.[0].trim()
      : undefined;
  return piezas.map((pieza, i) => {
    const suyo = i > 0 ? acentoPara(piezas[i - 1], pieza) : undefined;
    const ajeno = i < piezas.length - 1 ? acentoPara(pieza, piezas[i + 1]) : undefined;
    if (!suyo && !ajeno) return pieza;
    const texto = ajeno ? pieza.texto.replace(ACABA_EN_ACENTO, "") : pieza.texto;
    return { ...pieza, texto: suyo ? texto.replace(LETRA_DE_FORMULA, `$&${suyo}`) : texto };
  });
}

/** Una barra muy alta son varias, una encima de otra, y la de al lado de otra letra puede venir con ella: «(t)|». */
function juntarBarras(piezas: readonly Pieza[]): readonly Pieza[] {
  const juntas: Pieza[] = [];
  let primera = 0;
  for (const pieza of piezas) {
    const { texto, x, y, tam, fija } = pieza;
    const [anterior, barra] = [juntas.at(-1), /^[|∣‖]/.exec(texto)?.[0]];
    const solapa = anterior && barra && anterior.texto.trimEnd().endsWith(barra) ? (anterior.fin - x) / tam : 0;
    if (!anterior || fija || solapa < 0.15 || solapa > 0.6 || Math.abs(y - primera) > 5 * tam) {
      juntas.push(pieza);
      primera = y;
      continue;
    }
    if (anterior.texto.trim() === barra) juntas[juntas.length - 1] = { ...anterior, y: (primera + y) / 2 };
    const resto = texto.slice(1);
    if (resto.trim()) juntas.push({ ...pieza, texto: resto, x: anterior.fin });
  }
  return juntas;
}

/** El número de un paso puede ser tan grande que ocupe dos renglones: va con el primero. */
const alinearNumeros = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((pieza, i) => {
    const texto = piezas[i + 1];
    const esGrande = texto && /^\d{1,2}[.)]?$/.test(pieza.texto.trim()) && texto.tam < 0.75 * pieza.tam;
    const loNumera = esGrande && FRASE.test(texto.texto) && texto.x >= pieza.fin && texto.y > pieza.y;
    return loNumera && texto.y < pieza.y + pieza.tam ? { ...pieza, y: texto.y, tam: texto.tam } : pieza;
  });

/** Algunas fuentes cuelgan la raíz del renglón de encima; va con lo que lleva dentro. */
const bajarRaices = (piezas: readonly Pieza[]): readonly Pieza[] =>
  piezas.map((pieza, i) => {
    const dentro = piezas[i + 1];
    const esSuya = pieza.texto === "√" && dentro && Math.abs(dentro.x - pieza.fin) < 0.2 * pieza.tam;
    return esSuya ? { ...pieza, y: dentro.y } : pieza;
  });

/** El extremo de arriba de una suma llega antes que ella, y en medio de una fórmula parecería otro renglón. */
function ponerExtremosDetras(piezas: readonly Pieza[]): readonly Pieza[] {
  const puestas: Pieza[] = [];
  for (const pieza of piezas) {
    const esExtremo = ({ x, fin, y, tam }: Pieza) =>
      tam <= 0.8 * pieza.tam && y > pieza.y && x < pieza.fin && fin > pieza.x + 0.05 * pieza.tam;
    const delante = esSuma(pieza) ? puestas.findLastIndex((otra) => !esExtremo(otra)) : -1;
    const laDeDelante = puestas[delante];
    const sigue = laDeDelante && (vaDetrasDe(laDeDelante, pieza) || /^[([{⌊⌈]$/.test(laDeDelante.texto));
    puestas.splice(sigue ? delante + 1 : puestas.length, 0, pieza);
  }
  return puestas;
}

/** Los signos que crecen pueden colgar de más arriba que el renglón en el que están. */
function vaDetrasDe({ texto, fin, y }: Pick<Pieza, "texto" | "fin" | "y">, pieza: Pieza): boolean {
  const [hueco, subida] = [(pieza.x - fin) / pieza.tam, (pieza.y - y) / pieza.tam];
  return !CRECE.test(texto) && hueco > -0.4 && hueco < 0.8 && subida > -0.4 && subida < 1.9;
}

/** La tilde de «lím» puede ir en otra pieza. */
const CON_EXTREMOS = /(?:[∑∏∐⨁⨂⋀⋁∫∬∭⋃⋂]|l[íi]m|m[áa]x|m[íi]n|sup|inf|ı[mn]|^ax)$/;

const esSuma = ({ texto }: Pieza) => /^[∑∏∐⨁⨂⋀⋁∫∬∭∮⋃⋂]$/.test(texto);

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
    if (desvio <= 0.35) {
      if (pieza.x > anterior.x - tam) return true;
      // Word escribe sus fórmulas a saltos; una frase que cae fuera del renglón es otra cosa, como una nota al margen.
      const cerca = [pieza, ...this.#piezas].some(({ texto }) => FRASE.test(texto) || /[•◦]/.test(texto)) ? 0.6 : 4;
      return pieza.fin > this.#x - cerca * tam && pieza.x < this.#fin;
    }
    // Debajo de una suma puede haber dos renglones.
    const salto = (anterior.y - pieza.y) / pieza.tam;
    const esOtroRenglon = pieza.tam === anterior.tam && salto > 0.8 && salto < 1.2 && !FRASE.test(pieza.texto);
    const esDeLaSuma = esOtroRenglon && pieza.tam <= 0.8 * this.#alturaDeLaSuma(pieza) && this.#esUnaSuma(pieza);
    const vuelveAtras = pieza.x < this.#xDelNumerador - 1.5 * tam && !(esDeLaSuma && pieza.x > this.#x - tam);
    if (pieza.x > this.#fin + 0.8 * tam || vuelveAtras) return false;
    if (this.#esUnaSuma(pieza)) return Math.abs(pieza.y - this.#y) <= 3.3 * this.#alturaDeLaSuma(pieza);
    const vaDetras = pieza.x > anterior.fin - 0.4 * tam;
    // Un paréntesis grande que empieza su renglón cuelga de más arriba que lo que lleva dentro.
    const estaAbierto = this.#piezas.every(({ texto, fija }) => /^[([{⌊⌈]$/.test(texto.trim()) && !fija);
    const bajada = (this.#y - pieza.y) / tam;
    if (estaAbierto && bajada > 0.9 && bajada < 1.9 && Math.abs(pieza.x - this.#fin) < 0.4 * tam) return true;
    const puedeColgar = esSuma(pieza) || /^[()[\]{}⌊⌋⌈⌉]$/.test(pieza.texto);
    if (puedeColgar && vaDetrasDe({ ...this.#manda, fin: this.#fin }, pieza)) return true;
    const esPequena = pieza.tam <= 0.9 * this.#tam || anterior.tam <= 0.9 * pieza.tam;
    // Encima y debajo de una suma o de un límite van, en pequeño, sus extremos.
    const pequenas = this.#piezas.toReversed().findIndex((suya) => esSuma(suya) || suya.tam > 0.8 * this.#tam);
    const operador = this.#piezas.slice(-Math.max(pequenas + 1, 2)).find(({ texto }) => CON_EXTREMOS.test(texto));
    const estaDebajo = operador && pieza.x < operador.fin + 0.15 * tam; // el de una integral, justo donde ella acaba
    if (estaDebajo && pieza.tam <= 0.8 * this.#tam && pieza.texto.length < 12) {
      return desvio <= 1.5;
    }
    // Los extremos de una integral ya resuelta van detrás de su corchete: «[x²]₀¹».
    const cierra = this.#piezas.slice(-2).find(({ texto }) => /^[)\]}|]$/.test(texto));
    if (cierra && esPequena && Math.abs(pieza.x - cierra.fin) < 0.2 * tam) return desvio <= 1.5;
    if (vaDetras) {
      // El numerador de una fracción es tan grande como el resto, pero no lleva frases.
      if (desvio <= 0.9) return esPequena || !FRASE.test(pieza.texto);
      return desvio <= 1.4 && esPequena && Math.abs(pieza.y - anterior.y) < 0.6 * anterior.tam;
    }
    // Debajo de un exponente, el subíndice de la misma letra.
    const esCorta = pieza.texto.length < 12 && anterior.texto.length < 12;
    if (esCorta && esPequena && pieza.tam === anterior.tam && Math.abs(pieza.x - anterior.x) < 0.2 * tam) {
      return desvio <= 1.6 && pieza.y < anterior.y && anterior.y - pieza.y < 1.3 * pieza.tam;
    }
    // Debajo de un numerador va su denominador.
    return desvio <= 0.9 && anterior.y > this.#y + 0.25 * tam && (esPequena || !FRASE.test(pieza.texto));
  }

  /** Una suma con su extremo de arriba, a la que le faltan el de abajo y lo que se suma. */
  #esUnaSuma(detras: Pieza): boolean {
    const grande = this.#alturaDeLaSuma(detras);
    return this.#piezas.some(esSuma) && this.#piezas.every((pieza) => esSuma(pieza) || pieza.tam <= 0.8 * grande);
  }

  #empiezaLoSumado = (pieza: Pieza): boolean =>
    !esSuma(pieza) && this.#esUnaSuma(pieza) && pieza.tam > 0.8 * this.#alturaDeLaSuma(pieza);

  /** Si lo primero que se suma es un quebrado, el renglón va por en medio de los extremos de la suma. */
  #alturaDeLoSumado({ y, tam }: Pieza): number {
    const alturas = this.#piezas.filter((pieza) => !esSuma(pieza)).map((pieza) => pieza.y);
    const medio = (Math.max(...alturas) + Math.min(...alturas)) / 2;
    return Math.max(...alturas) - medio > 0.9 * tam && Math.abs(y - medio) > 0.35 * tam ? medio : y;
  }

  #alturaDeLaSuma = (detras: Pieza): number =>
    Math.max(detras.tam, ...this.#piezas.filter(esSuma).map(({ tam }) => tam));

  /** Un quebrado que empieza su renglón: sólo se nota cuando detrás llega algo a media altura entre sus dos partes. */
  esNumeradorDe(debajo: Renglon, detras: Pieza): boolean {
    const tam = Math.max(this.#tam, debajo.#tam);
    return (
      this.#y - debajo.#y < 1.7 * tam &&
      detras.tam > 0.8 * tam &&
      detras.y < this.#y - 0.3 * tam &&
      detras.y > debajo.#y + 0.3 * tam &&
      Math.abs(this.#xTrasElParentesis + this.#fin - debajo.#x - debajo.#fin) < 0.6 * tam &&
      Math.abs(detras.x - Math.max(this.#fin, debajo.#fin)) < tam &&
      ![...this.#piezas, ...debajo.#piezas].some(({ texto }) => FRASE.test(texto))
    );
  }

  /** El extremo de una suma llega antes que ella y parece otro renglón hasta que se ve a qué altura sigue lo demás. */
  seguirCon(otro: Renglon): boolean {
    const hueco = otro.#x - this.#fin;
    const aLaMisma = Math.abs(this.#y - otro.#y) < 0.1 * this.#tam && Math.abs(this.#tam - otro.#tam) < 0.1 * this.#tam;
    const empiezaPorUnExtremo = otro.#piezas[0]!.y > otro.#y + 0.5 * otro.#tam;
    if (sonDeOtraCelda(this.#piezas.at(-1)!, otro.#piezas[0]!)) return false;
    if (!aLaMisma || !empiezaPorUnExtremo || hueco < -0.3 * this.#tam || hueco > HUECO_DE_COLUMNA * this.#tam) {
      return false;
    }
    for (const pieza of otro.#piezas) this.poner(pieza);
    this.#manda = otro.#manda;
    return true;
  }

  /** Un paréntesis grande delante de un quebrado no es de su numerador. */
  get #xTrasElParentesis(): number {
    return this.#piezas[this.#piezas.findLastIndex(({ texto }) => CRECE.test(texto)) + 1]?.x ?? this.#x;
  }

  ponerDetrasDelQuebrado(denominador: Renglon, pieza: Pieza): void {
    for (const suya of [...denominador.#piezas, pieza]) this.poner(suya);
    this.#manda = pieza;
  }

  poner(pieza: Pieza): void {
    const anterior = this.#piezas.at(-1);
    if (anterior && this.#empiezaLoSumado(pieza)) {
      this.#manda = { ...pieza, texto: "", y: this.#alturaDeLoSumado(pieza) };
    } else if (mandaSobre(pieza, this.#manda)) this.#manda = pieza;
    if (anterior && pieza.x < anterior.x - 0.5 * pieza.tam && Math.abs(pieza.y - anterior.y) < 0.1 * pieza.tam) {
      this.#desordenado = true;
    }
    const enElNumerador = anterior && anterior.y > this.#y + 0.25 * this.#tam && pieza.y > this.#y + 0.25 * this.#tam;
    if (!enElNumerador) this.#xDelNumerador = pieza.x;
    this.#piezas.push(pieza);
    this.#x = Math.min(this.#x, pieza.x);
    this.#fin = Math.max(this.#fin, pieza.fin);
  }

  lineas(): LineaDePdf[] {
    const suma = this.#piezas.find(esSuma);
    const alturas = this.#piezas.filter((pieza) => pieza !== suma).map(({ y }) => y);
    // Una suma que no suma nada, en una explicación de cómo se escribe, va por en medio de sus extremos.
    if (suma && this.#esUnaSuma(suma) && Math.max(...alturas) - Math.min(...alturas) > suma.tam) {
      this.#manda = { ...suma, texto: "", y: (Math.max(...alturas) + Math.min(...alturas)) / 2 };
    }
    if (
      (esCodigo(this.#piezas) && !llevaRotulo(this.#piezas)) ||
      this.#piezas.some(({ texto }) => tienePuntosDeGuia(texto))
    ) {
      return [this.#escribir(this.#piezas, false)];
    }
    const piezas = this.#desordenado ? this.#piezas.toSorted((a, b) => a.x - b.x) : this.#piezas;
    const tramos: Pieza[][] = [];
    let fin = -Infinity;
    for (const pieza of piezas) {
      const anterior = tramos.at(-1)?.at(-1);
      if (!anterior || pieza.x - fin > HUECO_DE_COLUMNA * this.#tam || sonDeOtraCelda(anterior, pieza)) tramos.push([]);
      tramos.at(-1)!.push(pieza);
      fin = Math.max(fin, pieza.fin);
    }
    return tramos.map((tramo, i) => this.#escribir(tramo, i > 0)).filter(({ texto }) => texto !== "");
  }

  #escribir(piezas: readonly Pieza[], alLado: boolean): LineaDePdf {
    const tamanos = new Map<number, number>();
    for (const { tam, cuerpo = tam, texto } of piezas) {
      tamanos.set(cuerpo, (tamanos.get(cuerpo) ?? 0) + texto.trim().length);
    }
    const [primera, ultima] = [piezas[0]!, piezas.at(-1)!];
    const paso = esCodigo(piezas) ? pasoDe(piezas) : null;
    return {
      texto: paso ? escribirCodigo(piezas, paso) : ponerAcentosDetras(escribirRenglon(piezas, this.#y, this.#tam)),
      tam: masFrecuente(tamanos),
      x: primera.x,
      fin: ultima.fin,
      y: this.#y,
      alLado,
      paso,
      celda: primera.celda,
      piezas,
    };
  }
}

/** En una fórmula, la flecha de un vector o el gorro de una letra llegan delante de ella: «m⃗a» es «ma⃗». */
const ponerAcentosDetras = (texto: string): string =>
  texto.replace(/(\u20d7|(?<![\p{L}\p{M}])[\u0302-\u0307])(\p{L})/gu, "$2$1");

/** Dos celdas de una tabla apretada van más juntas que dos palabras. */
export const sonDeOtraCelda = (una: Pick<Pieza, "celda">, otra: Pick<Pieza, "celda">): boolean =>
  una.celda !== undefined && otra.celda !== undefined && una.celda !== otra.celda;

/** Un comentario en cursiva o el número del renglón no quitan que lo demás sea código; el punto de una lista, sí. */
function esCodigo(piezas: readonly Pieza[]): boolean {
  if (/^[•●▪◦]/.test(piezas[0]!.texto)) return false;
  const letras = (unas: readonly string[]) => unas.reduce((suma, texto) => suma + texto.trim().length, 0);
  // Los puntos que llevan al número de un índice son igual de anchos en cualquier letra.
  const guia = /\d\s*$/.test(piezas.at(-1)!.texto) ? /(?:\.\s*){6,}/g : "";
  const fijas = piezas.filter(({ fija }) => fija).map(({ texto }) => texto.replace(guia, ""));
  return letras(fijas) > 0.7 * letras(piezas.map(({ texto }) => texto));
}

/**
 * «Diodo      diodeht»: lo escrito en letra de ancho fijo es otra celda, y no lo que sigue a su nombre. Una tabla también
 * puede ir entera en esa letra.
 */
const llevaRotulo = ([primera, segunda, ...demas]: readonly Pieza[]): boolean =>
  segunda !== undefined &&
  ((!primera!.fija && /\p{L}{3}/u.test(primera!.texto) && segunda.x - primera!.fin > HUECO_DE_COLUMNA * primera!.tam) ||
    [segunda, ...demas].some((pieza) => sonDeOtraCelda(primera!, pieza)));

/** Lo que ocupa cada signo: lo que hay del medio de una palabra al de la siguiente o, si va sola, lo que mide. */
function pasoDe(piezas: readonly Pieza[]): number {
  const tam = Math.max(...piezas.map((pieza) => (pieza.fija ? pieza.tam : 0)));
  const fijas = piezas.filter((pieza) => pieza.fija && pieza.tam >= 0.85 * tam);
  const larga = fijas.reduce((a, b) => (b.texto.length > a.texto.length ? b : a));
  const medido = Math.abs(larga.fin - larga.x) / larga.texto.length || 1; // del revés, acaba antes de empezar
  if (!vaEnColumnas(fijas, medido)) return medido;
  let [distancia, columnas] = [0, 0];
  for (const [i, { texto, x, fin }] of fijas.slice(1).entries()) {
    const anterior = fijas[i]!;
    const medios = (x + fin - anterior.x - anterior.fin) / 2;
    const letras = (texto.trimEnd().length + anterior.texto.trimEnd().length) / 2;
    const hueco = Math.round(medios / medido - letras);
    if (hueco !== 0 && hueco !== 1) continue;
    distancia += medios;
    columnas += letras + hueco;
  }
  return columnas > 0 ? distancia / columnas : medido;
}

/** El tamaño con más caracteres; si empatan, el que salió antes. */
export function masFrecuente(tamanos: ReadonlyMap<number, number>): number {
  let elegido = 0;
  let mayor = -1;
  for (const [tam, caracteres] of tamanos) if (caracteres > mayor) [elegido, mayor] = [tam, caracteres];
  return elegido;
}

/** Los ejercicios de una ficha pueden ir en letra grande; los títulos de un documento nunca son tanto de su texto. */
const PARTE_QUE_PUEDE_SER_TITULO = 0.25;

/** El nivel de título de cada tamaño de letra que destaca. Una letra grande en párrafos largos, o en los puntos de una lista, no es de título. */
export function tamanosDeTitulo(lineas: readonly LineaDePdf[], cuerpo: number): Map<number, number> {
  const cuenta = new Map<number, { todas: number; largas: number; letras: number; puntos: number }>();
  let letras = 0;
  for (const { texto, tam } of cuerpo > 0 ? lineas : []) {
    letras += texto.length;
    if (tam < 1.15 * cuerpo) continue;
    const deEste = cuenta.get(tam) ?? { todas: 0, largas: 0, letras: 0, puntos: 0 };
    deEste.todas += 1;
    deEste.letras += texto.length;
    if (texto.length > 140) deEste.largas += 1;
    if (/^(?:[•●▪]|– )/.test(texto)) deEste.puntos += 1;
    cuenta.set(tam, deEste);
  }
  let suyas = 0;
  const titulos = [...cuenta]
    .sort(([a], [b]) => b - a)
    .filter(([, { todas, largas, puntos, letras: deEste }]) => {
      if (largas > 0.2 * todas || puntos > 0.1 * todas) return false;
      suyas += deEste;
      return suyas <= PARTE_QUE_PUEDE_SER_TITULO * letras;
    });
  return new Map(titulos.map(([tam], i) => [tam, Math.min(3, i + 1)]));
}
