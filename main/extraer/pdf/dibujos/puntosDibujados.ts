import type { PuntoDeLista } from "./puntosDeLista.ts";
import type { Raya, Sitio } from "./trazados.ts";
import { BORDE_DE_ORDEN, enMedioDe, type Trozo } from "../trozo.ts";

/** Lo que separa un punto de su texto, en letras; si hay otro igual y llevan frases, puede ser más. */
const HUECO = 1.2;
const HUECO_DE_VARIOS = 3;
const LARGO_DE_FRASE = 25;
/** Con tantos que no llevan nada al lado, el que cae delante de un renglón puede ser uno más. */
const PUNTOS_DE_UN_FONDO = 20;

const RENGLONES_CERCANOS = 6;

/** Lo más que mide uno que no lleva nada dentro; en las letras grandes de una diapositiva, parte de la suya. */
const PUNTO_SOLO = 8;
const PARTE_DE_LETRA = 0.5;
const cabeDelante = (alto: number, tam: number): boolean => alto < Math.max(PUNTO_SOLO, PARTE_DE_LETRA * tam);

/** Hay listas con los puntos dibujados, y no escritos: las de Beamer, y las de LaTeX en español. */
export function ponerPuntosDibujados<T extends Trozo>(
  todos: readonly T[],
  dibujados: readonly PuntoDeLista[],
  rayas: readonly Raya[],
  esDeOrden: (letra: string) => boolean = () => false,
): readonly T[] {
  const trozos = dibujados.length > 0 ? sacarNumeros(todos, dibujados, esDeOrden) : todos;
  const mayor = trozos.reduce((tam, { transform }) => Math.max(tam, transform[3]!), 0);
  const puntos = dibujados.filter(({ alto }) => cabeDelante(alto, mayor));
  const escritos = puntos.length > 0 ? trozos.filter(({ str }) => str.trim() !== "") : [];
  const conAlgo = puntos.flatMap((punto) => {
    const texto = textoDe(punto, escritos);
    if (!texto || rayas.some((raya) => cruza(raya, punto))) return [];
    const borde = esDeOrden(texto.texto.fontName ?? "") ? BORDE_DE_ORDEN : 0;
    return [{ punto, ...texto, hueco: texto.hueco - borde }];
  });
  const conTexto = conAlgo.filter(({ esRotulo }) => !esRotulo);
  const posibles = conTexto.filter(({ vaSolo }) => vaSolo);
  const esUnFondo = puntos.length - posibles.length >= PUNTOS_DE_UN_FONDO;
  // En un esquema también hay puntas de flecha y cuadrados al lado de una palabra, pero no uno debajo de otro.
  const deLista = posibles.filter(({ punto, x, largo, hueco }) => {
    const iguales = posibles.filter(
      (otro) => Math.abs(otro.punto.x - punto.x) + Math.abs(otro.x - x) < 1 && Math.abs(otro.punto.y - punto.y) > 1,
    );
    // En un circuito, las bolitas sin rellenar llevan al lado un rótulo.
    if (hueco < HUECO && !punto.contorno) return (largo > LARGO_DE_FRASE && !esUnFondo) || iguales.length > 0;
    return iguales.length > 0 && [largo, ...iguales.map((otro) => otro.largo)].some((suyo) => suyo > LARGO_DE_FRASE);
  });
  // En una lista con otra dentro bastan el punto de fuera y el primero de los que cuelgan de su frase, que es sólo un contorno.
  const pegados = posibles.filter(({ hueco }) => hueco < HUECO);
  type Posible = (typeof posibles)[number];
  const vaDentro = ({ punto }: Posible, x: number, y: number, tam: number) => {
    const baja = (y - punto.y) / tam;
    return baja > 0.8 && baja < 3 && punto.x > x && punto.x < x + 3 * tam;
  };
  const cuelga = (uno: Posible, { punto, x, texto }: Posible) =>
    !punto.contorno && vaDentro(uno, x, punto.y, texto.transform[3]!);
  const numeros = escritos.filter(({ str }) => /^\d{1,2}\.$/.test(str));
  const cuelgaDeUnNumero = (uno: Posible) =>
    uno.punto.contorno &&
    numeros.some(({ width, transform: [, , , tam = 0, x = 0, y = 0] }) => vaDentro(uno, x + width, y, tam));
  const anidados = pegados.filter(
    (uno) => cuelgaDeUnNumero(uno) || pegados.some((otro) => cuelga(uno, otro) || cuelga(otro, uno)),
  );
  const deDentro = pegados.filter(({ punto }) => anidados.some((otro) => Math.abs(otro.punto.x - punto.x) < 1));
  // Lo escrito en la celda de al lado puede llegar casi hasta uno, pero no hasta el de encima o el de debajo; y si llega a
  // todos los de una lista, son como los de otra.
  const junto = conAlgo.filter((uno) => {
    const { punto, x, texto, hueco, vaSolo, esRotulo } = uno;
    const vaEnSuLista = (otro: Posible) =>
      otro !== uno &&
      Math.abs(otro.punto.x - punto.x) + Math.abs(otro.x - x) < 1 &&
      Math.abs(otro.punto.y - punto.y) < RENGLONES_CERCANOS * texto.transform[3]!;
    const esIgual = (otro: Posible) =>
      Math.abs(otro.hueco - hueco) < 0.02 && Math.abs(otro.punto.ancho - punto.ancho) < 0.1;
    // «1833-1868», entre otros puntos de su lista, es uno más; el «2» de los colores de una gráfica, no.
    if (esRotulo) return vaSolo && /\d{4}/.test(texto.str) && deLista.some(vaEnSuLista);
    const esDeOtra = deLista.some(esIgual) && conTexto.some(vaEnSuLista);
    return /\p{L}{2}/u.test(texto.str) && (esDeOtra || (!vaSolo && deLista.some(vaEnSuLista)));
  });
  const deTrozo = new Map([...deLista, ...deDentro, ...junto].map(({ punto, texto }) => [texto, punto]));
  return trozos.flatMap((trozo, i) => {
    // La tilde de «Éstas» está más alta, y puede venir antes que su letra.
    const letra = /^[´`¨˜ˆ]$/.test(trozo.str) ? trozos[i + 1] : trozo;
    const punto = letra && deTrozo.get(letra);
    if (!punto) return [trozo];
    deTrozo.delete(letra);
    const { alto, transform } = letra;
    const enSuRenglon = alto ? enMedioDe(alto, punto.x, transform[3]!) : transform.with(4, punto.x);
    return [{ ...letra, str: "•", width: punto.ancho, transform: enSuRenglon, alto: undefined }, trozo];
  });
}

/**
 * El número que va dentro del punto de una lista: «❶ Leer el enunciado» es «1. Leer…». El de una orden, con su fondo, es lo que
 * hay que escribir: «con 0 no hay límite».
 */
function sacarNumeros<T extends Trozo>(
  trozos: readonly T[],
  puntos: readonly PuntoDeLista[],
  esDeOrden: (letra: string) => boolean,
): readonly T[] {
  const numerados = trozos.flatMap((numero, i) => {
    if (esDeOrden(numero.fontName ?? "")) return [];
    const texto = /^\d{1,2}$/.test(numero.str) && trozos.slice(i + 1, i + 3).find(({ str }) => str.trim() !== "");
    return texto && puntos.some((punto) => loNumera(numero, texto, punto)) ? [{ numero, texto }] : [];
  });
  // En los nodos de un grafo es tan grande como lo demás; en una lista de letra pequeña, también, y van uno debajo de otro.
  const deLista = numerados.filter(
    ({ numero, texto }) =>
      numero.transform[3]! < texto.transform[3]! ||
      numerados.some(
        (otro) =>
          Math.abs(Number(otro.numero.str) - Number(numero.str)) === 1 &&
          Math.abs(otro.texto.transform[4]! - texto.transform[4]!) < 1,
      ),
  );
  const textos = new Map(deLista.map(({ numero, texto }) => [numero, texto]));
  return trozos.map((trozo) => {
    const texto = textos.get(trozo);
    if (!texto) return trozo;
    const x = trozo.transform[4]!;
    return { ...trozo, str: `${trozo.str}. `, width: texto.transform[4]! - x, transform: texto.transform.with(4, x) };
  });
}

/** El «10» puede sobresalir de su punto. */
function loNumera(numero: Trozo, texto: Trozo, { x, y, ancho, alto }: PuntoDeLista): boolean {
  const [, , , tam = 0, suX = 0, suY = 0] = numero.transform;
  const [, , , letra = 0, desde = 0, altura = 0] = texto.transform;
  const estaDentro =
    Math.abs(suX + numero.width / 2 - x - ancho / 2) < 0.2 * ancho && y < suY && y + alto > suY + tam / 2;
  const hueco = (desde - suX - numero.width) / letra;
  return estaDentro && tam <= letra && Math.abs(suY - altura) < 0.3 * letra && hueco > 0 && hueco < HUECO;
}

/** En la leyenda de un gráfico, cada cuadrado va en medio de su raya. */
const cruza = ({ x, fin, abajo, arriba }: Raya, punto: Sitio): boolean =>
  x < punto.x && fin > punto.x + punto.ancho && abajo > punto.y && arriba < punto.y + punto.alto;

/** Lo que lleva al lado un punto de un esquema o de un gráfico: «c», «D3» o «0,5»; pero «C++» y «01001000…» son de una lista. */
const ROTULO = /^(?!\.{3}$)\s*\p{L}?[\d\s.,%−-]{0,12}$/u;

/** Lo primero que hay escrito a la derecha de un punto que empieza su renglón, y las letras que lleva seguidas. */
function textoDe<T extends Trozo>({ x, y, ancho, alto }: Sitio, escritos: readonly T[]) {
  const medio = y + alto / 2;
  const suRenglon = escritos.filter(({ transform, alto: suyo }) => {
    // Un sumatorio se pinta desde lo más alto de él.
    if (suyo) return suyo.abajo < medio && suyo.arriba > medio;
    const altura = (medio - transform[5]!) / transform[3]!;
    return altura > 0 && altura < 0.7;
  });
  const detras = suRenglon
    .filter(({ transform }) => transform[4]! >= x + ancho)
    .toSorted((a, b) => a.transform[4]! - b.transform[4]!);
  const [texto] = detras;
  if (!texto) return undefined;
  const tam = texto.transform[3]!;
  const vaSolo = suRenglon.every((otro) => {
    const suX = otro.transform[4]!;
    return suX >= x + ancho || suX + otro.width < x - 1.6 * tam;
  });
  const suX = texto.transform[4]!;
  const hueco = (suX - x - ancho) / tam;
  if (alto <= 0.2 * tam || !cabeDelante(alto, tam) || hueco >= HUECO_DE_VARIOS) return undefined;
  const corte = detras.findIndex(
    ({ transform }, i) => i > 0 && transform[4]! - detras[i - 1]!.transform[4]! - detras[i - 1]!.width > tam,
  );
  const seguidas = detras.slice(0, corte === -1 ? undefined : corte);
  const esRotulo = detras.every(({ str }) => ROTULO.test(str));
  return { texto, x: suX, hueco, vaSolo, esRotulo, largo: seguidas.reduce((suma, { str }) => suma + str.length, 0) };
}

/** La llamada a la nota de un punto con fondo de color va detrás de su recuadro, y no de su frase. */
export function acercarLlamadas<T extends Trozo>(trozos: readonly T[], rayas: readonly Raya[]): readonly T[] {
  let punto: Trozo[] | null = null;
  const esNumerador = ({ width, transform: [, , , tam = 0, x = 0, y = 0] }: Trozo) =>
    rayas.some((raya) => raya.x < x + 1 && raya.fin > x + width - 1 && raya.abajo < y && raya.abajo > y - 0.6 * tam);
  return trozos.map((trozo) => {
    const [, , , tam = 0, x = 0, y = 0] = trozo.transform;
    if (trozo.str.trim() === "•") punto = [];
    else if (trozo.str.trim()) {
      const [primero, ultimo] = [punto?.[0], punto?.at(-1)];
      punto?.push(trozo);
      if (!primero || !ultimo || !/^\d{1,3}$/.test(trozo.str)) return trozo;
      const suTam = primero.transform[3]!;
      const sube = y - primero.transform[5]!;
      const fin = ultimo.transform[4]! + ultimo.width;
      const esLlamada = tam < 0.8 * suTam && sube > 0.3 * suTam && sube < 0.5 * suTam && x > fin + 0.7 * suTam;
      if (!esLlamada || esNumerador(trozo)) return trozo;
      return { ...trozo, transform: trozo.transform.with(4, fin).with(5, ultimo.transform[5]! + sube) };
    }
    return trozo;
  });
}
