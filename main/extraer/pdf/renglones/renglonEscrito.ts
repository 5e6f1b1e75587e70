import { escribirFormulas } from "../formulas/formulasSeguidas.ts";
import { escribirRenglon } from "../formulas/renglon.ts";
import { FRASE, IMPORTE } from "../formulas/palabras.ts";
import { mandaSobre, PEQUENA, type Pieza } from "../formulas/pieza.ts";
import { tienePuntosDeGuia } from "../formulas/pulirRenglon.ts";
import { esCodigo, pasoDe } from "./letraDeMaquina.ts";
import type { LineaDePdf } from "./linea.ts";
import { masFrecuente } from "./masFrecuente.ts";
import { separarNumero } from "./numerosDeCodigo.ts";
import { sinPalabrasClave } from "./palabrasClave.ts";
import { A_SU_ALTURA, type Renglon } from "./renglon.ts";
import { escribirCodigo } from "./renglonDeCodigo.ts";
import { pegarSignosDeVector } from "./signosDeVector.ts";
import { HUECO_DE_COLUMNA, partirEnTramos, sonDeOtraCelda } from "./tramos.ts";

/** Un renglón al que ya no le falta nada, y las líneas en que se lee: una sola, o una por cada celda. */
export class RenglonEscrito {
  readonly piezas: readonly Pieza[];
  readonly tramos: readonly (readonly Pieza[])[];
  readonly #y: number;
  readonly #tam: number;

  constructor({ piezas, enOrden, y, tam }: Renglon) {
    this.piezas = piezas;
    this.tramos = partirEnTramos(pegarSignosDeVector(enOrden, tam), tam);
    this.#y = y;
    this.#tam = tam;
  }

  lineas(): LineaDePdf[] {
    return this.vaEntero ? [this.#escribir(this.piezas, false)] : this.celdas();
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

  /** El de un programa, con su número aparte. Si no lleva nada más, cada signo ocuparía lo que en el de encima. */
  numerado(deEncima: number | null): LineaDePdf {
    const { fin, y, tam } = this.piezas[0]!;
    const { numero, resto } = separarNumero(this.piezas);
    if (resto.length === 0) return { texto: "", numero, x: fin, fin, y, tam, alLado: false, paso: deEncima ?? tam / 2 };
    const linea = this.#escribir(resto, false);
    return { ...linea, numero, paso: linea.paso ?? deEncima ?? tam / 2 };
  }

  /** El de un programa, sin el «•» que lleva delante. */
  sinPunto(): LineaDePdf[] {
    const [, ...resto] = this.piezas;
    return resto.length > 0 ? [this.#escribir(resto, false)] : [];
  }

  /** Es de un programa, o de un índice con puntos hasta la página. */
  get vaEntero(): boolean {
    return (
      (esCodigo(this.piezas) && !llevaRotulo(this.piezas)) ||
      (this.piezas.some(({ texto }) => tienePuntosDeGuia(texto)) && this.#importes.length < 2)
    );
  }

  /** «Ventas ...... 1.200    1.500»: lo que los puntos llevan al final son las celdas de una tabla, y no una página. */
  get #importes(): readonly string[] {
    const { tramos } = this;
    const guia = tramos.findLastIndex((tramo) => tramo.some(({ texto }) => tienePuntosDeGuia(texto)));
    const textos = tramos.slice(guia + 1).map((tramo) => tramo.reduce((todo, { texto }) => todo + texto, "").trim());
    return textos.every((texto) => IMPORTE.test(texto) || SIN_DATO.test(texto)) ? textos : [];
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
    const estaEnSuRenglon = esTexto && Math.abs(manda.y - this.#y) < A_SU_ALTURA * this.#tam;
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

const SIN_DATO = /^(?:[*–—-]|\(?x\)?|n\.? ?[ad]\.?)$/i;

/** Los puntos que llevan a sus cifras no son del nombre de una fila. */
function sinGuia(pieza: Pieza): readonly Pieza[] {
  if (!tienePuntosDeGuia(pieza.texto)) return [pieza];
  const texto = pieza.texto.replace(/(?<![\s.])(?:\s*\.){5,}\s*$/, "");
  const fin = pieza.x + ((pieza.fin - pieza.x) * texto.length) / pieza.texto.length;
  return texto ? [{ ...pieza, texto, fin }] : [];
}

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
