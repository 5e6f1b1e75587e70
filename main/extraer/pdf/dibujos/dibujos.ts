import { OPS, type PDFPageProxy } from "unpdf/pdfjs";
import { buscarSignosEnBlanco, type EnBlanco } from "../signos/signosEnBlanco.ts";
import { type Matriz, mover } from "../giro.ts";
import { type Elevado, type Perdido, Pluma, type Tilde } from "../signos/pluma.ts";
import type { SignoAlto } from "../signos/signosAltos.ts";
import { type Alto, enMedioDe, type Trozo } from "../trozo.ts";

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
  /** El documento dice que está en una fórmula: no es de una tabla ni un subrayado. */
  readonly esDeFormula?: boolean;
}

export interface Sitio {
  readonly x: number;
  readonly y: number;
  readonly ancho: number;
  readonly alto: number;
}

/** Los puntos de una lista que va dentro de otra son, en una página web, sólo un contorno. */
export interface PuntoDeLista extends Sitio {
  readonly contorno?: boolean;
}

/** Un signo de una fórmula que no es una letra, sino un trazado. */
export interface SignoDibujado {
  readonly str: string;
  readonly width: number;
  readonly transform: readonly number[];
  readonly alto?: Alto | undefined;
}

/** Lo que se pinta en una página: cuántos trazos, dónde va cada imagen y qué rayas hay. */
export interface Dibujado {
  readonly trazos: number;
  readonly imagenes: readonly Sitio[];
  readonly rayas: readonly Raya[];
  /** Los recortes en los que hay algo escrito, si caben en unos renglones. */
  readonly recortes: readonly Raya[];
  /** Lo que es tan pequeño como el punto de una lista. */
  readonly puntos: readonly PuntoDeLista[];
  readonly signos: readonly SignoDibujado[];
  /** Las rayas que acaban en una punta, y hacia dónde señala. */
  readonly flechas: ReadonlyMap<Raya, string>;
  readonly perdidos: readonly Perdido[];
  readonly tildes: readonly Tilde[];
  readonly unidas: readonly Perdido[];
  readonly elevados: readonly Elevado[];
  readonly altos: readonly SignoAlto[];
  readonly estirados: readonly Alto[];
  /** Todas las letras de la página, según se pintan. */
  readonly escrito: string;
  readonly letras: readonly Trozo[];
  readonly iguales: ReadonlyMap<string, string>;
  readonly cifras: Pluma["cifras"];
  readonly pegadas: Pluma["pegadas"];
  readonly papel: number;
  /** Es una imagen de lado a lado, y sus letras no se ven: se escribieron para poder buscarlas. */
  readonly escaneada: boolean;
  readonly enBlanco: EnBlanco;
}

const ALTO_DE_FORMULA = 100;
const INVISIBLE = 3;
/** Lo que un navegador dice entre el sitio de una imagen y la imagen. */
const NO_PINTAN = [
  OPS.setStrokeRGBColor,
  OPS.setFillRGBColor,
  OPS.setGState,
  OPS.beginMarkedContentProps,
  OPS.endMarkedContent,
];
const DE_LADO_A_LADO = 0.8;

/**
 * Las imágenes no se abren: de cada una queda el hueco que se le había hecho, sin nada pintado dentro. Las fórmulas de
 * muchas páginas web son dibujos de trazos, cada una en su recorte, y valen por una imagen.
 */
export async function mirarDibujos(pagina: PDFPageProxy, giro: Matriz): Promise<Dibujado> {
  // Un dibujo estropeado no impide leer el texto.
  const { fnArray, argsArray } = await pagina.getOperatorList().catch(() => ({ fnArray: [], argsArray: [] }));
  const imagenes: Sitio[] = [];
  const rayas: Raya[] = [];
  const puntos: PuntoDeLista[] = [];
  const signos: SignoDibujado[] = [];
  const flechas = new Map<Raya, string>();
  const dibujadas = new Set<Raya>();
  const recortes = new Set<Raya>();
  const guardadas: Matriz[] = [];
  const pluma = new Pluma(pagina);
  let recorte: Raya | undefined;
  let matriz = giro;
  let deAntes: Raya | undefined;
  let recta: Raya | undefined;
  let grosor = 1;
  let sinPintar = false;
  for (const [i, orden] of fnArray.entries()) {
    const datos = argsArray[i] as readonly unknown[] | null;
    if (orden === OPS.save || orden === OPS.paintFormXObjectBegin) guardadas.push(matriz);
    if (orden === OPS.transform) sinPintar = true;
    else if (!NO_PINTAN.includes(orden)) {
      if (orden === OPS.restore && sinPintar) imagenes.push(sitioDe(matriz));
      sinPintar = false;
    }
    if (orden === OPS.restore || orden === OPS.paintFormXObjectEnd) matriz = guardadas.pop() ?? giro;
    pluma.seguir(orden, datos, matriz);
    if (orden === OPS.showText && recorte && recorte.arriba - recorte.abajo < ALTO_DE_FORMULA) recortes.add(recorte);
    if (orden === OPS.setLineWidth) grosor = Number(datos?.[0]);
    if (orden === OPS.constructPath) {
      const trazado = datos as unknown as Trazado;
      const [como, [pasos], caja] = trazado;
      const trazadas = rayasDe(trazado, matriz);
      const suyas = trazadas
        .filter((raya) => esFina(raya) && !esDeUnEspacio(raya, deAntes))
        .map((raya) => ({ ...raya, hueco: raya.x - pluma.fin }));
      deAntes = trazadas.at(-1);
      const punta = recta && caja ? puntaDe(recta, sitioDeCaja(caja, matriz)) : "";
      // Hay programas que pintan la punta dos veces, una su relleno y otra su borde.
      if (punta) flechas.set(recta!, (flechas.get(recta!) ?? punta) === punta ? punta : "↔");
      else if (suyas.length > 0) recta = suyas.length === 1 && puedeSerFlecha(suyas[0]!) ? suyas[0] : undefined;
      rayas.push(...suyas);
      pluma.raya = suyas.at(-1) ?? pluma.raya;
      if (como === OPS.endPath) {
        const esquinas = puntosDe(pasos, matriz)?.flat();
        recorte = esquinas?.length ? entre(esquinas) : undefined;
        pluma.recorte = recorte ?? pluma.recorte;
      } else if (recorte && recorte.arriba - recorte.abajo < ALTO_DE_FORMULA && pasos) {
        const { signo, raya } = signoDe(pasos, recorte, Math.abs(1000 * matriz[0]));
        if (signo) signos.push(signo);
        else if (CON_RELLENO.includes(como) && !puntosDe(pasos, matriz)) dibujadas.add(recorte);
        if (raya) rayas.push(raya);
      }
      if (pasos && pasos.length > LARGO_DE_FLECHA) {
        const contorno = CON_RAYA.includes(como);
        if (contorno || CON_RELLENO.includes(como)) {
          puntos.push(...puntoDe(caja, matriz).map((punto) => (contorno ? { ...punto, contorno } : punto)));
        }
      }
      if (CON_RAYA.includes(como) && pasos?.length === LARGO_DE_UNA_RAYA) {
        puntos.push(...puntoDe(cajaDeRaya(pasos, grosor / 2), matriz));
      }
    }
    // Hay programas que pintan una raya estirando una imagen de un solo punto.
    if (orden === OPS.paintSolidColorImageMask) {
      const { x, y, ancho, alto } = sitioDe(matriz);
      rayas.push(...[{ x, fin: x + ancho, abajo: y, arriba: y + alto, hueco: x - pluma.fin }].filter(esFina));
    }
    if (orden === OPS.transform) matriz = mover(matriz, datos as unknown as Matriz);
    if (orden === OPS.paintFormXObjectBegin && datos?.[0]) matriz = mover(matriz, datos[0] as Matriz);
    if (orden === OPS.paintFormXObjectBegin) puntos.push(...puntoDe(datos?.[1], matriz));
  }
  const [izquierda = 0, abajo = 0, derecha = 0, arriba = 0] = pagina.view;
  const papel = (derecha - izquierda) * (arriba - abajo);
  const letrasInvisibles = fnArray.some(
    (orden, i) => orden === OPS.setTextRenderingMode && (argsArray[i] as readonly number[])[0] === INVISIBLE,
  );
  return {
    trazos: fnArray.filter((orden) => orden === OPS.constructPath).length,
    imagenes: [
      ...imagenes,
      ...Array.from(dibujadas, ({ x, fin, abajo: y, arriba: techo }) => ({ x, y, ancho: fin - x, alto: techo - y })),
    ],
    rayas: [...rayas, ...pluma.rayas],
    recortes: [...recortes],
    puntos: [...puntos, ...puntosDeImagen(imagenes)],
    signos: [...signos, ...pluma.saltados],
    flechas,
    perdidos: pluma.perdidos,
    tildes: pluma.tildes,
    unidas: pluma.unidas,
    elevados: pluma.elevados,
    altos: pluma.altos,
    estirados: pluma.estirados,
    escrito: pluma.escrito,
    letras: pluma.letras,
    iguales: pluma.iguales,
    cifras: pluma.cifras,
    pegadas: pluma.pegadas,
    papel,
    escaneada: letrasInvisibles && imagenes.some(({ ancho, alto }) => ancho * alto > DE_LADO_A_LADO * papel),
    enBlanco: buscarSignosEnBlanco(pagina, fnArray, argsArray),
  };
}

type Trazado = readonly [orden: number, trazados: readonly (ArrayLike<number> | null)[], caja?: unknown];
/** Cuántos números lleva detrás cada paso de un trazado: ir, raya, curva, media curva y cerrar. */
const NUMEROS = [2, 2, 6, 4, 0];
/** Uno más largo es el de un mapa, y no el de una tabla. */
const LARGO_DE_TRAZADO = 10_000;
const GROSOR = 3;
/** La de un quebrado es tan corta como su número. */
const LARGO_DE_RAYA = 2.5;
const CON_RAYA = [OPS.stroke, OPS.closeStroke, OPS.fillStroke, OPS.eoFillStroke, OPS.closeFillStroke];
const CON_RELLENO = [OPS.fill, OPS.eoFill];

type Punto = readonly [x: number, y: number];

/** Los puntos de cada figura de un trazado, si no lleva curvas. */
function puntosDe(trazado: ArrayLike<number> | null | undefined, matriz: Matriz): Punto[][] | null {
  const figuras: Punto[][] = [];
  for (let i = 0; trazado && i < trazado.length; i += 1 + NUMEROS[trazado[i]!]!) {
    const paso = trazado[i]!;
    const [, , , , x, y] = mover(matriz, [1, 0, 0, 1, trazado[i + 1]!, trazado[i + 2]!]);
    if (paso === 0) figuras.push([[x, y]]);
    else if (paso === 1) figuras.at(-1)?.push([x, y]);
    else if (paso === 4) figuras.at(-1)?.push(figuras.at(-1)![0]!);
    else return null;
  }
  return figuras;
}

const entre = (puntos: readonly Punto[]): Raya => {
  const [xs, ys] = [puntos.map(([x]) => x), puntos.map(([, y]) => y)];
  return { x: Math.min(...xs), fin: Math.max(...xs), abajo: Math.min(...ys), arriba: Math.max(...ys) };
};

/** En las páginas web, las raíces y las flechas de los vectores son dibujos: por dónde empieza el trazado de cada una. */
const RAICES = ["95 702", "263 681", "983 90", "424 2398", "424 2478", "473 2713", "473 2793", "702 80"];
const FLECHA = "377 20";
/** La flecha de «AB», el gorro de «ABC», y las puntas y el pico de una llave tumbada, debajo o encima de algo. */
const TUMBADOS: Readonly<Record<string, string>> = {
  "0 241": "→",
  "529 0": "ˆ",
  "1181 0": "ˆ",
  "0 6": "︸",
  "199572 214": "︷︷",
  "399994 0": "︸",
  "6 548": "︷",
  "200428 334": "︸︸",
  "400000 542": "︷",
};
/** Lo que encierra una matriz de tres filas o más. */
const ALTOS: Readonly<Record<string, string>> = {
  "863 9": "(",
  "76 0": ")",
  "403 1759": "[",
  "347 1759": "]",
  "145 15": "|",
};
const ANCHO_DE_RAIZ = 0.85;

function signoDe(trazado: ArrayLike<number>, { x, fin, abajo, arriba }: Raya, tam: number) {
  const empieza = `${trazado[1]} ${trazado[2]}`;
  if (empieza === FLECHA) return { signo: { str: "\u20d7", width: fin - x, transform: [tam, 0, 0, tam, x, abajo] } };
  const enMedio = enMedioDe({ arriba, abajo }, x, tam);
  const tumbado = TUMBADOS[empieza];
  if (tumbado) return { signo: { str: tumbado, width: fin - x, transform: enMedio } };
  const alto = ALTOS[empieza];
  if (alto) return { signo: { str: alto, width: fin - x, transform: enMedio, alto: { arriba, abajo } } };
  if (!RAICES.includes(empieza)) return {};
  const width = ANCHO_DE_RAIZ * tam;
  return {
    signo: { str: "√", width, transform: [tam, 0, 0, tam, x, arriba - width], alto: { arriba, abajo } },
    raya: { x: x + width, fin, abajo: arriba - 0.1 * tam, arriba: arriba - 0.05 * tam },
  };
}

/** Las rayas derechas de un trazado. Muchos programas las pintan como un rectángulo relleno muy fino. */
function rayasDe([orden, [trazado]]: Trazado, matriz: Matriz): Raya[] {
  if (!trazado || trazado.length > LARGO_DE_TRAZADO || !(CON_RAYA.includes(orden) || CON_RELLENO.includes(orden))) {
    return [];
  }
  const figuras = puntosDe(trazado, matriz);
  if (!figuras) return [];
  return CON_RELLENO.includes(orden)
    ? figuras.map(entre)
    : figuras.flatMap((puntos) => puntos.slice(1).map((punto, i) => entre([puntos[i]!, punto])));
}

/** LaTeX dibuja con tres rayas el «␣» de los textos de un programa: la de en medio no es un guion bajo. */
const esDeUnEspacio = ({ x, abajo }: Raya, pata: Raya | undefined): boolean =>
  pata !== undefined &&
  pata.arriba - pata.abajo > 2 * (pata.fin - pata.x) &&
  pata.arriba - pata.abajo < LARGO_DE_RAYA &&
  Math.abs(pata.x - x) < 0.5 &&
  Math.abs(pata.abajo - abajo) < 0.5;

function esFina({ x, fin, abajo, arriba }: Raya): boolean {
  const [ancho, alto] = [fin - x, arriba - abajo];
  return Math.min(ancho, alto) < GROSOR && Math.max(ancho, alto) > LARGO_DE_RAYA;
}

/** El triángulo de su punta: ir, dos rayas y cerrar. */
const LARGO_DE_FLECHA = 10;
/** El de uno que lleva dentro su número es más grande. */
const TAMANO_DE_PUNTO = [1.5, 16] as const;

/** Lo que mide la raya de una flecha que va entre dos letras, en puntos: la de un eje es más larga. */
const LARGO_ENTRE_LETRAS = [7, 60] as const;
/** Lo que ocupa su punta. */
const PUNTA = [0.8, 8] as const;
const MEDIA_PUNTA = 1.5;

const puedeSerFlecha = ({ x, fin, abajo, arriba }: Raya): boolean =>
  fin - x > LARGO_ENTRE_LETRAS[0] && fin - x < LARGO_ENTRE_LETRAS[1] && arriba - abajo < 1;

/** Hacia dónde señala lo que se pinta después de una raya, si es tan pequeño como una punta y está en uno de sus cabos. */
export function puntaDe({ x, fin, abajo }: Raya, { x: desde, y, ancho, alto }: Sitio): "→" | "←" | "" {
  // Las de un equilibrio son media punta; la esquina redonda de un recuadro, que tampoco está en medio, es más alta.
  const estaEnMedio = Math.abs(y + alto / 2 - abajo) < (alto < MEDIA_PUNTA ? 1 : 0.5);
  // Una raya muy corta es la de otro quebrado, o la de una raíz.
  if (Math.max(ancho, alto) > PUNTA[1] || Math.min(ancho, alto) < PUNTA[0] || !estaEnMedio) return "";
  const lejosDe = (cabo: number) => Math.abs(desde + ancho / 2 - cabo);
  if (Math.min(lejosDe(x), lejosDe(fin)) > PUNTA[1] / 2) return "";
  return lejosDe(fin) < lejosDe(x) ? "→" : "←";
}

/** Ir y una raya. */
const LARGO_DE_UNA_RAYA = 6;

/** Lo que ocupa una raya derecha: si es tan gruesa como larga, es un cuadrado. */
function cajaDeRaya(pasos: ArrayLike<number>, medio: number): readonly number[] {
  const [x, y, suX, suY] = [pasos[1]!, pasos[2]!, pasos[4]!, pasos[5]!];
  const [ancho, alto] = [x === suX ? medio : 0, y === suY ? medio : 0];
  return [Math.min(x, suX) - ancho, Math.min(y, suY) - alto, Math.max(x, suX) + ancho, Math.max(y, suY) + alto];
}

/** El sitio de un cuadrado o de un círculo pequeños. */
const puntoDe = (caja: unknown, matriz: Matriz): Sitio[] => (caja ? [sitioDeCaja(caja, matriz)].filter(esUnPunto) : []);

function sitioDeCaja(caja: unknown, matriz: Matriz): Sitio {
  const [izquierda, abajo, derecha, arriba] = caja as readonly [number, number, number, number];
  return sitioDe(mover(matriz, [derecha - izquierda, 0, 0, arriba - abajo, izquierda, abajo]));
}

function esUnPunto({ ancho, alto }: Sitio): boolean {
  const [menor, mayor] = [ancho, alto].sort((a, b) => a - b) as [number, number];
  return menor > TAMANO_DE_PUNTO[0] && mayor < TAMANO_DE_PUNTO[1] && menor > 0.8 * mayor;
}

/** Los puntos de una lista que son imágenes. Las que van pegadas son el relleno de un dibujo. */
function puntosDeImagen(imagenes: readonly Sitio[]): Sitio[] {
  const clave = (x: number, y: number) => `${Math.round(x)} ${Math.round(y)}`;
  const sitios = new Set(imagenes.map(({ x, y }) => clave(x, y)));
  return imagenes.filter((imagen) => {
    const { x, y, ancho, alto } = imagen;
    const pegadas = [clave(x - ancho, y), clave(x + ancho, y), clave(x, y - alto), clave(x, y + alto)];
    return esUnPunto(imagen) && !pegadas.some((sitio) => sitios.has(sitio));
  });
}

const sitioDe = ([a, b, c, d, e, f]: Matriz): Sitio => ({
  x: e + Math.min(0, a, c, a + c),
  y: f + Math.min(0, b, d, b + d),
  ancho: Math.abs(a) + Math.abs(c),
  alto: Math.abs(b) + Math.abs(d),
});
