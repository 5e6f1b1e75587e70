import type { Matriz } from "../giro.ts";
import { NUMEROS } from "../signos/signosAltos.ts";
import type { Trozo } from "../trozo.ts";
import { cabeEn, seTocan } from "./torcidos.ts";
import { CON_RELLENO, SE_VE, type Raya, type Sitio, sitioDeCaja, type Trazado } from "./trazados.ts";

/** La que se marca en un formulario, cuadrada o redonda. */
export interface Casilla extends Sitio {
  marcada: boolean;
  /** De esquina a esquina: sólo puede ser la de un formulario, aunque no haya otra vacía. */
  conAspa?: boolean;
  /** Hecha con una raya por cada lado, como las de un impreso para rellenar a mano. */
  deRayas?: boolean;
  /** Sólo su fondo: el borde, si lo lleva, se pinta aparte. */
  fondo?: "blanco" | "oscuro" | undefined;
  /** Redonda, o con las esquinas redondas, como las de un navegador. */
  conCurvas?: boolean;
}

const LADO = [6, 16] as const;
/** Lo más que mide de grueso uno de los lados. */
const GRUESO = 1.5;
const LADOS = 4;
/** LaTeX deja a la que va en un renglón el alto de sus letras. */
const MAS_ALTA = 1.5;
/** Con menos números no hay cuatro esquinas. */
const CUATRO_ESQUINAS = 12;
/** Un mapa o una gráfica tienen miles de cuadrados pequeños. */
const CASILLAS_DE_UNA_PAGINA = 400;

/** Cada trazado puede ser una casilla nueva o la marca de la última: un visto, un aspa, un punto. */
export function verCasilla(
  casillas: Casilla[],
  [como, [pasos], caja]: Trazado,
  matriz: Matriz,
  enBlanco = false,
): void {
  if (!pasos || !caja || !SE_VE.includes(como)) return;
  const sitio = sitioDeCaja(caja, matriz);
  const ultima = casillas.at(-1);
  const esCerrado = pasos.length > CUATRO_ESQUINAS;
  if (ultima && cabeEn(sitio, ultima)) {
    if (esCerrado) ultima.fondo = undefined;
    const ocupa = Math.max(sitio.ancho / ultima.ancho, sitio.alto / ultima.alto);
    ultima.conAspa ||= ocupa > 0.9 && esAspa(pasos);
    if ((ocupa > 0.3 && ocupa < 0.9) || ultima.conAspa) ultima.marcada = true;
    return;
  }
  const [menor, mayor] = [sitio.ancho, sitio.alto].toSorted((a, b) => a - b) as [number, number];
  const esCuadrada = menor > LADO[0] && mayor < LADO[1] && menor > 0.95 * mayor;
  const fondo = CON_RELLENO.includes(como) ? (enBlanco ? "blanco" : "oscuro") : undefined;
  if (esCuadrada && esCerrado) casillas.push({ ...sitio, marcada: false, fondo, conCurvas: tieneCurvas(pasos) });
}

/**
 * Hay programas que pintan cada lado de una casilla por separado, uno detrás de otro: no son rayas de la tabla en la que está.
 * Las que se tocan son para una letra o una cifra cada una, y no para marcar. Las de un examen que se corrige solo llevan
 * además un fondo, que en la hoja de soluciones dice cuáles son las buenas; en la leyenda de una gráfica lo llevan todas.
 */
export function separarCasillas(
  rayas: readonly Raya[],
  enteras: readonly Casilla[],
  letras: readonly Pick<Trozo, "transform">[],
): [casillas: readonly Casilla[], rayas: readonly Raya[]] {
  const cuadros = rayas.flatMap((_, i) => {
    const lados = rayas.slice(i, i + LADOS);
    const casilla = casillaDe(lados);
    const suyas = casilla ? enteras.filter((otra) => seTocan(casilla, otra, GRUESO)) : [];
    const estaLibre = casilla && suyas.every(({ fondo }) => fondo) && !llevaLetra(casilla, letras);
    const marcada = suyas.some(({ fondo }) => fondo === "oscuro");
    return estaLibre ? [{ casilla: { ...casilla, marcada }, lados }] : [];
  });
  if (cuadros.length > CASILLAS_DE_UNA_PAGINA) return [[], rayas];
  const sueltos = cuadros.filter(
    (uno) => !cuadros.some((otro) => otro !== uno && seTocan(uno.casilla, otro.casilla, GRUESO)),
  );
  const casillas = sueltos.map(({ casilla }) => casilla);
  if (casillas.length < 2 || casillas.every(({ marcada }) => marcada)) return [[], rayas];
  const suyas = new Set(sueltos.flatMap(({ lados }) => lados));
  return [casillas, rayas.filter((raya) => !suyas.has(raya))];
}

/** La letra recuadrada de una fórmula. */
const llevaLetra = ({ x, y, ancho, alto }: Sitio, letras: readonly Pick<Trozo, "transform">[]): boolean =>
  letras.some(({ transform: [, , , , suX = 0, suY = 0] }) => suX > x && suX < x + ancho && suY > y && suY < y + alto);

/** La que hacen cuatro rayas, una por cada lado. */
function casillaDe(lados: readonly Raya[]): Casilla | null {
  const [x, y] = [Math.min(...lados.map((raya) => raya.x)), Math.min(...lados.map((raya) => raya.abajo))];
  const ancho = Math.max(...lados.map((raya) => raya.fin)) - x;
  const alto = Math.max(...lados.map((raya) => raya.arriba)) - y;
  const tieneSuForma = alto > ancho - GRUESO && alto < MAS_ALTA * ancho;
  if (ancho < LADO[0] || Math.max(ancho, alto) > LADO[1] + GRUESO || !tieneSuForma) return null;
  const tumbadas = lados.filter((raya) => raya.arriba - raya.abajo < GRUESO && raya.fin - raya.x > ancho - GRUESO);
  const dePie = lados.filter((raya) => raya.fin - raya.x < GRUESO && raya.arriba - raya.abajo > alto - GRUESO);
  if (tumbadas.length !== 2 || dePie.length !== 2) return null;
  const estanEnFrente =
    Math.abs(tumbadas[0]!.abajo - tumbadas[1]!.abajo) > alto - 2 * GRUESO &&
    Math.abs(dePie[0]!.x - dePie[1]!.x) > ancho - 2 * GRUESO;
  return estanEnFrente ? { x, y, ancho, alto, marcada: false, deRayas: true } : null;
}

function tieneCurvas(pasos: ArrayLike<number>): boolean {
  for (let i = 0; i < pasos.length; i += 1 + NUMEROS[pasos[i]!]!) if (NUMEROS[pasos[i]!]! > 2) return true;
  return false;
}

/** Dos rayas que no son de ningún lado, y se cruzan: «0 x y 1 x y», dos veces. */
function esAspa(pasos: ArrayLike<number>): boolean {
  if (pasos.length !== CUATRO_ESQUINAS || pasos[6] !== 0) return false;
  const inclinaciones = [1, 7].map((i) => (pasos[i + 3]! - pasos[i]!) * (pasos[i + 4]! - pasos[i + 1]!));
  return inclinaciones[0]! * inclinaciones[1]! < 0;
}

/** En un mapa, sólo alguno de sus cuadrados cae delante de un rótulo. */
const CON_ALGO_DETRAS = 0.15;

/** Lo que separa una casilla de lo que dice, en letras. */
const HUECO = 1.2;

/** Lo más que separa dos opciones, en casillas: una puede ocupar varios renglones. */
const RENGLONES_ENTRE_DOS = 6;

/** Las opciones de un test de una página web: cuál está elegida sólo lo dice el dibujo. */
export function ponerCasillas<T extends Trozo>(trozos: readonly T[], casillas: readonly Casilla[]): readonly T[] {
  if (casillas.length === 0 || casillas.length > CASILLAS_DE_UNA_PAGINA) return trozos;
  const estaPorHacer = casillas.every((una) => puedeEstarPorElegir(una, casillas));
  if (!estaPorHacer && !casillas.some(({ marcada, deRayas }) => marcada || deRayas)) return trozos;
  const escritos = trozos.filter(({ str }) => str.trim() !== "");
  const opciones = casillas.flatMap((casilla) => {
    const texto = escritos.find((trozo) => vaDetras(trozo, casilla));
    return texto ? [{ casilla, texto }] : [];
  });
  if (opciones.length < (estaPorHacer ? 1 : CON_ALGO_DETRAS) * casillas.length) return trozos;
  // En la leyenda de una gráfica, o todos los cuadrados llevan algo dentro o no lo lleva ninguno.
  // Las de los puntos de una gráfica tampoco llevan nada al lado.
  const conAspa = opciones.filter(({ casilla }) => casilla.conAspa).length;
  const sonDeFormulario = conAspa === casillas.filter((casilla) => casilla.conAspa).length;
  const deTest = opciones.filter(({ casilla }) => {
    if (estaPorHacer || casilla.deRayas || (casilla.conAspa && sonDeFormulario)) return true;
    const suyas = opciones.filter(({ casilla: otra }) => sonDeLaMisma(casilla, otra));
    return new Set(suyas.map(({ casilla: { marcada } }) => marcada)).size > 1;
  });
  const suCasilla = new Map(deTest.map(({ casilla, texto }) => [texto, casilla]));
  return trozos.flatMap((trozo) => {
    const casilla = suCasilla.get(trozo);
    if (!casilla) return [trozo];
    const str = casilla.marcada ? "☒" : "☐";
    return [{ ...trozo, str, width: casilla.ancho, transform: trozo.transform.with(4, casilla.x) }, trozo];
  });
}

/** En un test por hacer todas están vacías, en columna y con su opción detrás. */
const puedeEstarPorElegir = (una: Casilla, casillas: readonly Casilla[]): boolean =>
  !una.marcada &&
  !una.fondo &&
  una.conCurvas === true &&
  casillas.some(
    (otra) =>
      otra !== una &&
      Math.abs(una.x - otra.x) + Math.abs(una.ancho - otra.ancho) < 1 &&
      Math.abs(una.y - otra.y) < RENGLONES_ENTRE_DOS * una.alto,
  );

/** Van en fila o una debajo de otra. */
const sonDeLaMisma = (una: Sitio, otra: Sitio): boolean =>
  Math.abs(una.ancho - otra.ancho) < 1 && Math.min(Math.abs(una.x - otra.x), Math.abs(una.y - otra.y)) < 1;

function vaDetras({ transform: [, , , tam = 0, x = 0, y = 0] }: Trozo, casilla: Casilla): boolean {
  const hueco = (x - casilla.x - casilla.ancho) / tam;
  const altura = (casilla.y + casilla.alto / 2 - y) / tam;
  return hueco > -0.1 && hueco < HUECO && altura > 0 && altura < 0.7 && casilla.alto < 1.6 * tam;
}
