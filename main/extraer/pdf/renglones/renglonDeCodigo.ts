import { agrupar, type Altura, escribirBajado, seJuntaAlSubindice } from "../../exponentes.ts";
import { numerosDeIsotopo } from "../../isotopos.ts";
import type { Pieza } from "../formulas/pieza.ts";
import { ponerTilde } from "../signos/acentos.ts";

/** Si en un renglón de código cada signo va en medio de una columna más ancha que él: una palabra corta ocupa menos. */
export const vaEnColumnas = (piezas: readonly Pieza[], paso: number): boolean => {
  const fijas = piezas.filter(({ texto, fija }) => fija && /^[!-~]+$/.test(texto));
  const tam = Math.max(...fijas.map((pieza) => pieza.tam));
  return fijas.some((pieza) => {
    const parte = (pieza.fin - pieza.x) / pieza.texto.length / paso;
    return pieza.tam === tam && parte > 0.4 && parte < 0.96;
  });
};

/** Si una letra menor que las del renglón está por encima o por debajo de ellas; las cifras son más altas. */
function alturaDe({ y, tam }: Pieza, letra: Pieza | undefined): Altura {
  if (letra === undefined || tam >= 0.85 * letra.tam) return 0;
  const sube = (y - letra.y) / letra.tam;
  return sube > (/\d$/.test(letra.texto) ? 0.13 : 0.25) ? 1 : sube < -0.08 ? -1 : 0;
}

interface PiezaDeCodigo extends Pieza {
  readonly altura: Altura;
}

/** Cada pieza con su altura. El exponente de «x^(n+1)» y el subíndice de «a_(n+1)» pueden venir en varios trozos. */
function conSuAltura(piezas: readonly Pieza[]): readonly PiezaDeCodigo[] {
  const juntas: PiezaDeCodigo[] = [];
  const [masa, protones, elemento] = piezas;
  // Los de «^14_6C» llegan antes que su letra.
  let letra = elemento && numerosDeIsotopo(elemento.texto, masa!.texto, protones!.texto) ? elemento : undefined;
  for (const pieza of piezas) {
    const anterior = juntas.at(-1);
    const altura = alturaDe(pieza, letra);
    const loSigue = anterior && altura !== 0 && pieza.y === anterior.y && pieza.tam === anterior.tam;
    if (loSigue && pieza.x - anterior.fin < 0.15 * pieza.tam) {
      juntas[juntas.length - 1] = { ...anterior, texto: anterior.texto + pieza.texto, fin: pieza.fin };
    } else juntas.push({ ...pieza, altura });
    if (altura === 0) letra = pieza;
  }
  return juntas;
}

/**
 * El número pequeño que lleva pegado una palabra de un programa es de quien lo explica: «_» sería de la orden. El de
 * «⟨clave_1⟩, …, ⟨clave_n⟩» dice cuál de ellas es.
 */
const cuentaOrdenes = (base: string, suyo: string): boolean =>
  /(?:\p{L}{3}|[⟩}])$/u.test(base) && !/⟨[^⟩]*$/.test(base) && /^\d+\s*$/.test(suyo);

function escribirColgado(base: string, suyo: string, altura: Altura): string {
  if (altura >= 0) return suyo.replace(/\S.*\S|\S/, (potencia) => `^${agrupar(potencia)}`);
  return cuentaOrdenes(base, suyo) ? suyo : escribirBajado(base, suyo);
}

/** Lo menos que aparta de lo escrito a lo que va tras un espacio, en signos. */
function huecoTras(escrito: string, anterior: Pieza | undefined, { texto, fija }: Pieza, enColumnas: boolean): number {
  if (enColumnas) return 0.6;
  // Una letra inclinada aparta algo lo que la cierra: «\cite{clave}».
  if (/^[\]})]/.test(texto)) return 0.5;
  // Lo que va en otra letra es más estrecho que su hueco, y en un renglón muy apretado se le pegaría: «copias en» «/usr/share/doc».
  const sonPalabras = anterior?.fija !== fija && /\p{L}{2}$|(?<!\S)[aeouy]$/u.test(escrito) && /^[\p{L}/]/u.test(texto);
  return sonPalabras ? 0.2 : 0.3;
}

/** Un renglón de código, con los huecos que deja: en letra de ancho fijo, cada uno son tantos espacios. */
export function escribirCodigo(sueltas: readonly Pieza[], paso: number): string {
  const piezas = conSuAltura(sueltas);
  const enColumnas = vaEnColumnas(piezas, paso);
  let texto = "";
  let hasta = Infinity;
  let seEnsancha = false;
  let ultima = { pieza: piezas[0]!, columna: 0 };
  const columnaDe = (pieza: Pieza) => {
    const { texto: escrito, x, fin, fija } = pieza;
    return enColumnas && fija ? (x + fin) / 2 / paso - escrito.trimEnd().length / 2 : x / paso;
  };
  for (const [i, pieza] of piezas.entries()) {
    const { texto: suyo, x, fin } = pieza;
    const anterior = piezas[i - 1];
    const cuelga = pieza.altura !== 0 && x - hasta < paso && /^[\p{L}\p{N}+−–-]/u.test(suyo);
    const colgado = cuelga ? escribirColgado(texto, suyo, pieza.altura) : suyo;
    const seJuntan = Boolean(anterior?.altura) && x - hasta < 0.3 * paso && seJuntaAlSubindice(texto, colgado);
    const escrito = seJuntan ? ` ${colgado}` : colgado;
    const columna = ultima.columna + Math.round(columnaDe(pieza) - columnaDe(ultima.pieza));
    if (enColumnas && pieza.fija) ultima = { pieza, columna };
    const separada = x - hasta > huecoTras(texto, anterior, pieza, enColumnas) * paso && /\S$/.test(texto);
    // Un «<» de otra letra, o un «>>>», pueden ser más anchos que sus columnas, y lo que los sigue no se aparta por eso.
    const esAncha =
      anterior &&
      anterior.texto.length > 1 &&
      anterior.fin - anterior.x > (anterior.texto.trimEnd().length + 0.4) * paso;
    if (anterior && (esAncha || !anterior.fija)) seEnsancha = true;
    const pegado = texto.length + Number(separada);
    // Entre dos palabras seguidas no caben dos espacios.
    const vaSeguida = !enColumnas && x - hasta < 1.5 * paso;
    const hueco = vaSeguida && seEnsancha ? pegado : Math.max(columna, pegado);
    texto =
      ponerTilde(texto, escrito, hasta - x > 0.5 * paso, true) ??
      texto.padEnd(vaSeguida ? Math.min(hueco, texto.length + 1) : hueco) + escrito;
    hasta = fin;
  }
  return texto
    .trimEnd()
    .split(/( {4,})/)
    .map((parte) => (ensenaEspacios(parte) ? parte : comoSeTeclea(parte)))
    .join("");
}

/** Donde todos los espacios son «␣», se explica cuáles hay; entre las comillas de un programa, sólo son los de su texto. */
const ensenaEspacios = (codigo: string): boolean =>
  /\S␣+\S/.test(codigo.replace(/"[^"]*"|['‘’][^'‘’]*['’]|[“”][^“”]*”/g, "")) && !/\S \S/.test(codigo);

const TECLAS: Readonly<Record<string, string>> = {
  "‘": "`",
  "’": "'",
  "“": '"',
  "”": '"',
  ˆ: "^",
  "˜": "~",
  "−": "-",
  "∗": "*",
  "␣": " ",
};

/** LaTeX escribe así los signos de un programa y los espacios de sus textos, y copiado tal cual no funcionaría. */
export const comoSeTeclea = (codigo: string): string =>
  codigo.replace(/[‘’”ˆ˜␣]|“(?=.*[“”"])|(?<![\u2190-\u21ff])[−∗](?![\u2190-\u21ff])/g, (signo) => TECLAS[signo]!);
