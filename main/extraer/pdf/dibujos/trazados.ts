import { OPS } from "unpdf/pdfjs";
import { type Matriz, mover, moverPunto } from "../giro.ts";
import { NUMEROS } from "../signos/signosAltos.ts";
import type { Trozo } from "../trozo.ts";

/** Un plano o un mapa tienen miles de rayas, y no son de una fórmula ni de una tabla. */
export const RAYAS_DE_UNA_PAGINA = 1500;

/** Una raya de la página, tumbada o de pie. */
export interface Raya {
  readonly x: number;
  readonly fin: number;
  readonly abajo: number;
  readonly arriba: number;
  /** Lo que la separa de la última letra que se había escrito. */
  readonly hueco?: number;
  /** Se pinta justo antes que lo que tiene debajo, como la de encima de «A̅». */
  cubre?: boolean;
  /** Dónde está la letra que se pinta justo detrás de ella: en LaTeX, la primera del denominador o de la raíz. */
  sigue?: readonly [x: number, y: number];
  /** Cuántas piezas de la página se pintaron antes que ella. */
  readonly orden?: number | undefined;
  /** El documento dice que está en una fórmula: no es de una tabla ni un subrayado. */
  readonly esDeFormula?: boolean;
  /** Es tan gruesa como un renglón, y lo que lleva encima está escrito en ella: no separa nada. */
  readonly esFondo?: boolean;
  /** La inclinada que va de arriba a la izquierda a abajo a la derecha. */
  readonly baja?: boolean;
}

export interface Sitio {
  readonly x: number;
  readonly y: number;
  readonly ancho: number;
  readonly alto: number;
}

export type Trazado = readonly [orden: number, trazados: readonly (ArrayLike<number> | null)[], caja?: unknown];
/** Uno más largo es el de un mapa, y no el de una tabla. */
const LARGO_DE_TRAZADO = 10_000;
const GROSOR = 3;
/** La más gorda de las que Word pone bajo la cabecera de una tabla mide justo tres puntos. */
const BAJO_LA_CABECERA = { grosor: 3.05, largo: 30 };
/** La de un quebrado es tan corta como su número. */
const LARGO_DE_RAYA = 2.4;
export const CON_RAYA = [OPS.stroke, OPS.closeStroke, OPS.fillStroke, OPS.eoFillStroke, OPS.closeFillStroke];
export const CON_RELLENO = [OPS.fill, OPS.eoFill];
export const SE_VE = [...CON_RAYA, ...CON_RELLENO];

export type Punto = readonly [x: number, y: number];

/** Los puntos de cada figura de un trazado, si no lleva curvas ni es el de un mapa. */
export function puntosDe(trazado: ArrayLike<number> | null | undefined, matriz: Matriz): Punto[][] | null {
  if (!trazado || trazado.length > LARGO_DE_TRAZADO) return null;
  const figuras: Punto[][] = [];
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    const paso = trazado[i]!;
    if (paso === 0) figuras.push([moverPunto(matriz, trazado[i + 1]!, trazado[i + 2]!)]);
    else if (paso === 1) figuras.at(-1)?.push(moverPunto(matriz, trazado[i + 1]!, trazado[i + 2]!));
    else if (paso === 4) figuras.at(-1)?.push(figuras.at(-1)![0]!);
    else return null;
  }
  return figuras;
}

export function entre(puntos: readonly Punto[]): Raya {
  let [izquierda, fin, abajo, arriba] = [Infinity, -Infinity, Infinity, -Infinity];
  for (const [x, y] of puntos) {
    izquierda = Math.min(izquierda, x);
    fin = Math.max(fin, x);
    abajo = Math.min(abajo, y);
    arriba = Math.max(arriba, y);
  }
  return { x: izquierda, fin, abajo, arriba };
}

/** Las rayas derechas de un trazado. Muchos programas las pintan como un rectángulo relleno muy fino. */
export function rayasDe([orden, [trazado]]: Trazado, matriz: Matriz): Raya[] {
  const figuras = SE_VE.includes(orden) ? puntosDe(trazado, matriz) : null;
  if (!figuras) return [];
  return CON_RELLENO.includes(orden)
    ? unirDiscontinua(figuras.flatMap((puntos) => brazosDe(puntos) ?? entre(puntos)))
    : figuras.flatMap((puntos) => puntos.slice(1).map((punto, i) => tramoDe(puntos[i]!, punto)));
}

/** Un navegador pinta de una vez todos los guiones de una raya tumbada: miden lo mismo, y lo que los separa, menos que ellos. */
function unirDiscontinua(guiones: readonly Raya[]): Raya[] {
  const [primero, segundo] = guiones;
  const loEs =
    guiones.length >= GUIONES_DE_UN_TRAZADO &&
    guiones.every(({ x, fin, abajo, arriba }, i) => {
      const hueco = i === 0 ? segundo!.x - primero!.fin : x - guiones[i - 1]!.fin;
      return (
        abajo === primero!.abajo &&
        arriba === primero!.arriba &&
        arriba - abajo < (fin - x) / 2 &&
        Math.abs(fin - x - primero!.fin + primero!.x) < 0.1 &&
        hueco > 0 &&
        hueco < fin - x
      );
    });
  return loEs ? [contorno(guiones)] : [...guiones];
}

const GUIONES_DE_UN_TRAZADO = 4;

/** Hay programas que pintan de una vez la raya de la derecha de una celda y la de debajo, como una «L» muy fina: son dos. */
function brazosDe(puntos: readonly Punto[]): Raya[] | undefined {
  const { x, fin, abajo, arriba } = entre(puntos);
  const esquina = puntos.find(([suX, suY]) => suX > x && suX < fin && suY > abajo && suY < arriba);
  if (!esquina || !puntos.every(estaDerecha) || new Set(puntos.map(String)).size !== 6) return undefined;
  const estaEn = (suX: number, suY: number) => puntos.some((punto) => punto[0] === suX && punto[1] === suY);
  const derecha = estaEn(fin, abajo) && estaEn(fin, arriba);
  const encima = estaEn(x, arriba) && estaEn(fin, arriba);
  const brazos = [
    { x: derecha ? esquina[0] : x, fin: derecha ? fin : esquina[0], abajo, arriba },
    { x, fin, abajo: encima ? esquina[1] : abajo, arriba: encima ? arriba : esquina[1] },
  ];
  return brazos.every(esFina) ? brazos : undefined;
}

/** Lo que la une al punto de antes va tumbado o de pie. */
const estaDerecha = ([x, y]: Punto, i: number, puntos: readonly Punto[]): boolean => {
  const [deAntesX, deAntesY] = puntos.at(i - 1)!;
  return x === deAntesX || y === deAntesY;
};

const tramoDe = (desde: Punto, hasta: Punto): Raya => ({
  ...entre([desde, hasta]),
  ...((hasta[0] - desde[0]) * (hasta[1] - desde[1]) < 0 && { baja: true }),
});

/** Las cuatro curvas de una circunferencia, con su principio y, a veces, su final; puede salir antes de su centro, y volver a él. */
const PASOS_DE_REDONDEL = /^0{1,2}2222[14]*0?$/;
const LARGO_DE_REDONDEL = 40;

/** Lo que ocupa la circunferencia que pinta un trazado, si es eso. */
export function redondelDe([orden, [trazado], caja]: Trazado, matriz: Matriz): Sitio | undefined {
  if (!CON_RAYA.includes(orden) || !trazado || trazado.length > LARGO_DE_REDONDEL || !caja) return undefined;
  let pasos = "";
  for (let i = 0; i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) pasos += trazado[i]!;
  const sitio = sitioDeCaja(caja, matriz);
  return PASOS_DE_REDONDEL.test(pasos) && Math.abs(sitio.ancho - sitio.alto) < 0.05 * sitio.ancho ? sitio : undefined;
}

/** LaTeX dibuja con tres rayas el «␣» de los textos de un programa: la de en medio no es un guion bajo. */
export const esDeUnEspacio = ({ x, abajo }: Raya, pata: Raya | undefined): boolean =>
  pata !== undefined &&
  pata.arriba - pata.abajo > 2 * (pata.fin - pata.x) &&
  pata.arriba - pata.abajo < LARGO_DE_RAYA &&
  Math.abs(pata.x - x) < 0.5 &&
  Math.abs(pata.abajo - abajo) < 0.5;

export function esFina({ x, fin, abajo, arriba }: Raya): boolean {
  const [ancho, alto] = [fin - x, arriba - abajo];
  const esDeCabecera = alto < BAJO_LA_CABECERA.grosor && ancho > BAJO_LA_CABECERA.largo;
  return esDeCabecera || (Math.min(ancho, alto) < GROSOR && Math.max(ancho, alto) > LARGO_DE_RAYA);
}

/**
 * La de un quebrado muy pequeño de una página web mide tres puntos de la pantalla por uno, y menos si la hoja va reducida; la de
 * algún guion bajo, lo mismo. También los guiones de un borde discontinuo, pero ésos vienen todos en un trazado.
 */
export const esCortisima = ({ x, fin, abajo, arriba }: Raya): boolean =>
  fin - x > 1.4 && fin - x < GROSOR && arriba - abajo > 0.3 && fin - x > 2.9 * (arriba - abajo);

/** Así de corta y de pie no es nada ella sola, pero puede ser un guion de una raya discontinua. */
export const esGuionDePie = ({ x, fin, abajo, arriba }: Raya): boolean =>
  esCortisima({ x: abajo, fin: arriba, abajo: x, arriba: fin });

/** Un navegador pinta uno a uno los puntos, cuadrados, de una raya de rellenar. */
export const esPuntoDeRaya = ({ x, fin, abajo, arriba }: Raya): boolean =>
  fin - x > 0.3 && fin - x < 1.6 && Math.abs(fin - x - arriba + abajo) < 0.05;

/**
 * Lo que mide, en letras, la raya con la que LaTeX dibuja un guion bajo. En un programa de letra pequeña es cortísima, y en un
 * subíndice, tan larga como en el texto.
 */
export const GUION_BAJO = [0.25, 0.46] as const;

export const mideComoGuionBajo = ({ x, fin, abajo, arriba }: Raya, tam = Infinity): boolean =>
  arriba === abajo && fin - x > GUION_BAJO[0] * tam && fin - x < GUION_BAJO[1] * tam;

/**
 * Lo que miden y lo que bajan del pie, en letras, el de Times y el de Courier. Tan largo también puede ser el lado de una caja, si
 * no se pinta justo detrás de una letra.
 */
const DE_TIMES = { largo: 0.5, baja: 0.1 };
const DE_COURIER = { largo: 0.63, baja: 0.22, seAparta: 0.2 };

/**
 * En muchos artículos, la raya imita el guion bajo de su letra, que es más largo y va por debajo del pie. Con una letra encima,
 * la subraya.
 */
export function esGuionImitado(raya: Raya, tam: number, pie: number, letras: readonly Trozo[]): boolean {
  const { x, fin, abajo, arriba, hueco = -1, sigue } = raya;
  // Lo que se pinta justo debajo de ella es lo que lleva una raíz, que en una tabla apretada puede tocar la fila de encima.
  if (sigue && Math.abs(sigue[0] - x) < 0.1 * tam && abajo > sigue[1] && abajo - sigue[1] < tam) return false;
  const [largo, baja] = [(fin - x) / tam, (pie - (abajo + arriba) / 2) / tam];
  const mideComo = (guion: typeof DE_TIMES) =>
    Math.abs(largo - guion.largo) <= 0.05 && Math.abs(baja - guion.baja) <= 0.02;
  const vaPegado = hueco >= 0 && hueco < DE_COURIER.seAparta * tam;
  if (!mideComo(DE_TIMES) && !(mideComo(DE_COURIER) && vaPegado)) return false;
  return !letras.some(({ width, transform: [, , , suTam = 0, suX = 0, suPie = 0] }) => {
    const medio = suX + width / 2;
    return medio > x && medio < fin && Math.abs(suPie - pie) < 0.5 * suTam;
  });
}

export const estaInclinada = ({ x, fin, abajo, arriba }: Raya): boolean => Math.min(fin - x, arriba - abajo) > 0.5;

export function sitioDeCaja(caja: unknown, matriz: Matriz): Sitio {
  const [izquierda, abajo, derecha, arriba] = caja as readonly [number, number, number, number];
  return sitioDe(mover(matriz, [derecha - izquierda, 0, 0, arriba - abajo, izquierda, abajo]));
}

export const sitioDe = ([a, b, c, d, e, f]: Matriz): Sitio => ({
  x: e + Math.min(0, a, c, a + c),
  y: f + Math.min(0, b, d, b + d),
  ancho: Math.abs(a) + Math.abs(c),
  alto: Math.abs(b) + Math.abs(d),
});

export const sitioDeRaya = ({ x, fin, abajo, arriba }: Raya): Sitio => ({
  x,
  y: abajo,
  ancho: fin - x,
  alto: arriba - abajo,
});

const ALTO_DE_RENGLON = 12;

/** De las miles de rayas de una malla, las que no están a la altura de ninguna letra son sólo del dibujo. */
export function quitarMalla(rayas: readonly Raya[], escritos: readonly Trozo[]): readonly Raya[] {
  if (rayas.length <= RAYAS_DE_UNA_PAGINA) return rayas;
  const franjaDe = (y: number) => Math.floor(y / ALTO_DE_RENGLON);
  const conLetras = new Set(
    escritos.flatMap(({ str, transform }) =>
      str.trim() ? [-1, 0, 1].map((mas) => franjaDe(transform[5]!) + mas) : [],
    ),
  );
  return rayas.filter(({ abajo, arriba }) => arriba - abajo > ALTO_DE_RENGLON || conLetras.has(franjaDe(abajo)));
}

/** Menos seguidos pueden ser signos, o los bordes de unas casillas. */
const GUIONES = 8;

/** Hay programas que pintan aparte cada guion, o cada punto, de una raya discontinua: se ven, y son, una sola. */
export function unirGuiones(rayas: readonly Raya[]): readonly Raya[] {
  const enteras: Raya[] = [];
  for (let i = 0; i < rayas.length;) {
    let hasta = i + 1;
    while (rayas[hasta] && sigueElGuion(rayas[hasta - 1]!, rayas[hasta]!)) hasta += 1;
    const guiones = rayas.slice(i, hasta);
    if (guiones.length >= GUIONES) enteras.push({ ...guiones[0]!, ...contorno(guiones) });
    else enteras.push(...guiones.filter((guion) => !esGuionDePie(guion) && !esPuntoDeRaya(guion)));
    i = hasta;
  }
  return enteras;
}

const contorno = (rayas: readonly Raya[]): Raya =>
  entre(
    rayas.flatMap(({ x, fin, abajo, arriba }): Punto[] => [
      [x, abajo],
      [fin, arriba],
    ]),
  );

const largoDe = ({ x, fin, abajo, arriba }: Raya) => Math.max(fin - x, arriba - abajo);

function sigueElGuion(guion: Raya, otro: Raya): boolean {
  const coinciden = (...lados: readonly ("x" | "fin" | "abajo" | "arriba")[]) =>
    lados.every((lado) => Math.abs(guion[lado] - otro[lado]) < 0.1);
  const sonGuiones = Math.max(largoDe(guion), largoDe(otro)) < GROSOR;
  if (!sonGuiones || !(coinciden("x", "fin") || coinciden("abajo", "arriba"))) return false;
  const hueco = largoDe(contorno([guion, otro])) - largoDe(guion) - largoDe(otro);
  return hueco > 0 && hueco < GROSOR;
}

/** Las que van pegadas a la misma altura, una detrás de otra, son una sola: nadie las ve aparte. */
export function unirSeguidas(rayas: readonly Raya[], hueco: number): readonly Raya[] {
  const enteras: Raya[] = [];
  for (const raya of rayas) {
    const anterior = enteras.at(-1);
    const vaPegada =
      anterior?.abajo === raya.abajo &&
      anterior.arriba === raya.arriba &&
      [raya.x - anterior.fin, anterior.x - raya.fin].some((entre) => Math.abs(entre) < hueco);
    if (vaPegada) {
      enteras[enteras.length - 1] = {
        ...anterior,
        x: Math.min(anterior.x, raya.x),
        fin: Math.max(anterior.fin, raya.fin),
      };
    } else enteras.push(raya);
  }
  return enteras;
}
