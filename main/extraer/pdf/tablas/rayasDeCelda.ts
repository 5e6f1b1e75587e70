import { PIE } from "../../pies.ts";
import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import { cruza, juntarEnRenglones, PEQUENA, type Renglon, type Tramo, type TrozoDeTabla } from "./renglonesDeTabla.ts";

/** Lo que se separan dos rayas que se tocan, o que van a la misma altura. */
const HOLGURA = 0.5;
/** Bajo la cabecera suele ir una más gruesa. */
const GROSOR = 3;
const LARGO = 8;

interface Altura {
  readonly y: number;
  readonly rayas: readonly Raya[];
  /** Donde acaba la raya de una celda y empieza la de la siguiente. */
  readonly cortes: readonly number[];
}

/**
 * Una página web, y Word, pintan debajo de cada celda su raya, aunque no las separe ninguna de pie: donde acaba una y empieza
 * la siguiente, en varias filas, cambia la columna. Donde a una fila le falta la suya, la celda sigue en la de debajo.
 */
export function ponerLasDePie(rayas: readonly Raya[], trozos: readonly Trozo[]): readonly Raya[] {
  if (rayas.length > RAYAS_DE_UNA_PAGINA) return rayas;
  const dePie = rayas.filter(({ x, fin, arriba, abajo }) => arriba - abajo > Math.max(GROSOR, fin - x));
  const puestas = separarTablas(buscarAlturas(rayas), trozos).flatMap((alturas) => {
    const suyas = alturas.flatMap((altura) => altura.rayas);
    const [x, fin] = [Math.min(...suyas.map((una) => una.x)), Math.max(...suyas.map((una) => una.fin))];
    const [arriba, abajo] = [alturas[0]!.y, alturas.at(-1)!.y];
    const estaDentro = (una: Raya) =>
      una.x > x - GROSOR && una.fin < fin + GROSOR && una.arriba > abajo + GROSOR && una.abajo < arriba - GROSOR;
    if (dePie.some(estaDentro)) return [];
    const lados = [x, ...distintos(alturas.flatMap((altura) => altura.cortes)), fin];
    const escritos = trozos.filter(({ str, width, transform }) => {
      return str.trim() && transform[4]! > x - 1 && transform[4]! + width < fin + 1;
    });
    const sinRaya = buscarFilasSinRaya(alturas, lados, escritos);
    const todas = [...sinRaya.encima.toReversed(), ...alturas.map(({ y }) => y), ...sinRaya.debajo];
    const tumbadas = [...sinRaya.encima, ...sinRaya.debajo].map((y) => ({ x, fin, arriba: y, abajo: y }));
    const entreFilas = todas.slice(1).flatMap((y, i) => {
      const sitio = { abajo: y, arriba: todas[i]! };
      return lados.flatMap((lado) => {
        return cruzaLoEscrito(lado, sitio, escritos) ? [] : [{ x: lado, fin: lado, ...sitio }];
      });
    });
    return [...tumbadas, ...entreFilas];
  });
  return puestas.length > 0 ? [...rayas, ...puestas] : rayas;
}

const distintos = (sitios: readonly number[]): number[] =>
  sitios.toSorted((a, b) => a - b).filter((sitio, i, todos) => i === 0 || sitio - todos[i - 1]! > HOLGURA);

function buscarAlturas(rayas: readonly Raya[]): Altura[] {
  const tumbadas = rayas
    .filter(({ x, fin, arriba, abajo }) => fin - x > LARGO && arriba - abajo < GROSOR)
    .toSorted((una, otra) => otra.abajo - una.abajo || una.x - otra.x);
  const alturas: Raya[][] = [];
  for (const raya of tumbadas) {
    const suya = alturas.at(-1);
    if (suya && suya[0]!.abajo - raya.abajo < HOLGURA) suya.push(raya);
    else alturas.push([raya]);
  }
  return alturas.map((suyas) => {
    const principios = new Set(suyas.map(({ x }) => Math.round(x)));
    const sigueOtra = ({ fin }: Raya) => [-1, 0, 1].some((lejos) => principios.has(Math.round(fin) + lejos));
    return { y: suyas[0]!.abajo, rayas: suyas, cortes: distintos(suyas.filter(sigueOtra).map(({ fin }) => fin)) };
  });
}

/** Las alturas seguidas que se cortan por los mismos sitios, con las enteras que haya entre ellas: bajo el título de unas filas. */
function separarTablas(alturas: readonly Altura[], trozos: readonly Trozo[]): Altura[][] {
  const tablas: Altura[][] = [[]];
  let enteras: Altura[] = [];
  for (const altura of alturas) {
    const ultimas = tablas.at(-1)!;
    if (altura.cortes.length === 0) {
      enteras = ultimas[0] && sonIgualDeAnchas(ultimas[0], altura) ? [...enteras, altura] : [];
      continue;
    }
    const nuevas = [...enteras, altura];
    const sigue = nuevas.every((una, i) => !vaEntreDosTablas([...ultimas, ...nuevas.slice(0, i)], una, trozos));
    if (sigue && seCortanIgual(ultimas, altura, trozos)) ultimas.push(...nuevas);
    else tablas.push([altura]);
    enteras = [];
  }
  return tablas.filter(({ length }) => length > 1);
}

/**
 * Si cada una tiene columnas que la otra no, y no acaban en el mismo sitio o hay un párrafo en medio, coincidieron por
 * casualidad.
 */
function seCortanIgual(ultimas: readonly Altura[], altura: Altura, trozos: readonly Trozo[]): boolean {
  const cortes = ultimas.flatMap((una) => una.cortes);
  const cuantosEstanEn = (unos: readonly number[], otros: readonly number[]) =>
    unos.filter((corte) => otros.some((otro) => Math.abs(otro - corte) < HOLGURA)).length;
  const iguales = cuantosEstanEn(altura.cortes, cortes);
  const vanUnosEnOtros = iguales === altura.cortes.length || cuantosEstanEn(cortes, altura.cortes) === cortes.length;
  const enMedio = { arriba: ultimas.at(-1)?.y ?? altura.y, abajo: altura.y };
  const sonDeUna = () =>
    ultimas.some((una) => sonIgualDeAnchas(una, altura)) &&
    !altura.cortes.some((corte) => cruzaLoEscrito(corte, enMedio, trozos));
  return iguales > 0 && (vanUnosEnOtros || sonDeUna());
}

function sonIgualDeAnchas(una: Altura, otra: Altura): boolean {
  const [lados, otros] = [una, otra].map(({ rayas }) => [rayas[0]!.x, rayas.at(-1)!.fin]);
  return lados!.every((lado, i) => Math.abs(lado - otros![i]!) < HOLGURA);
}

/** El título de la segunda, o el pie de la primera, solo y con más sitio que una fila. */
function vaEntreDosTablas(alturas: readonly Altura[], { y: abajo }: Altura, trozos: readonly Trozo[]): boolean {
  const [anterior, ultima] = alturas.slice(-2);
  if (!anterior || !ultima || ultima.y - abajo < 1.3 * (anterior.y - ultima.y)) return false;
  const suyos = trozos.filter(({ transform: [, , , tam = 0, , y = 0] }) => {
    return y + tam / 4 < ultima.y && y + tam / 4 > abajo;
  });
  // «Tabla 1» cabe en la primera columna.
  const esUnPie =
    PIE.test(suyos.map(({ str }) => str).join("")) && suyos.every(({ transform }) => transform[4]! < ultima.cortes[0]!);
  return (
    esUnPie ||
    alturas.some(({ cortes }) => cortes.some((corte) => cruzaLoEscrito(corte, { arriba: ultima.y, abajo }, trozos)))
  );
}

const cruzaLoEscrito = (corte: number, sitio: Pick<Raya, "arriba" | "abajo">, trozos: readonly Trozo[]): boolean =>
  trozos.some(({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }) => {
    const alto = y + tam / 4;
    // Un nombre que apenas se sale de su celda no llega a la de al lado.
    const seSale = x + width > corte + Math.max(1, tam / 4);
    return str.trim() && alto < sitio.arriba && alto > sitio.abajo && x < corte - 1 && seSale;
  });

const medianaDe = (medidas: readonly number[]): number => medidas.toSorted((a, b) => a - b)[medidas.length >> 1] ?? 0;

/** Los títulos de la página, en letra mayor que la de la tabla, harían pasar sus renglones por exponentes. */
function leerRenglones(alturas: readonly Altura[], trozos: readonly TrozoDeTabla[]): Renglon[] {
  const [arriba, abajo] = [alturas[0]!.y, alturas.at(-1)!.y];
  // La de sus fórmulas también puede ser mayor.
  const tamDe = ({ cuerpo, transform }: TrozoDeTabla) => cuerpo ?? transform[3]!;
  const letras = trozos.filter(({ transform }) => transform[5]! < arriba && transform[5]! > abajo).map(tamDe);
  const menor = Math.min(...letras.filter((tam) => tam >= PEQUENA * Math.max(...letras)));
  const suyos = trozos.filter((trozo) => tamDe(trozo) <= menor / PEQUENA);
  return letras[0] && suyos[0] ? juntarEnRenglones(suyos) : [];
}

const FILAS_POR_RELLENAR = 2;

/**
 * Ni la cabecera de una página web tiene por qué llevar raya encima, ni la última fila debajo: son las que están tan lejos de
 * la raya de al lado como lo escrito en las demás.
 */
function buscarFilasSinRaya(alturas: readonly Altura[], lados: readonly number[], trozos: readonly TrozoDeTabla[]) {
  const renglones = leerRenglones(alturas, trozos);
  const margenes = alturas.slice(1).flatMap(({ y: abajo }, i) => {
    const arriba = alturas[i]!.y;
    const suyos = renglones.filter(({ y }) => y < arriba && y > abajo);
    return suyos[0] ? [{ encima: arriba - suyos[0].y, debajo: suyos.at(-1)!.y - abajo }] : [];
  });
  // El nombre de dos filas, centrado entre ellas, queda más cerca.
  const columnas = lados.slice(1).map((fin, i) => ({ x: lados[i]! + 1, fin: fin - 1 }));
  const encima = medianaDe(margenes.map((margen) => margen.encima));
  const debajo = medianaDe(margenes.map((margen) => margen.debajo));
  const columnaDe = ({ x }: Tramo) => lados.findLastIndex((lado) => lado < x + 1);
  const sonDeVarias = (tramos: readonly Tramo[]) => new Set(tramos.map(columnaDe)).size > 1;
  const [arriba, abajo] = [alturas[0]!.y, alturas.at(-1)!.y];
  // «100», con lo demás por rellenar, como en las filas de encima.
  const esNombre = (uno: Renglon) => !uno.tramos[1] && !cruza(uno, columnas) && columnaDe(uno.tramos[0]!) === 0;
  const deEncima = renglones.filter(({ y }) => y < arriba && y > abajo).slice(-FILAS_POR_RELLENAR);
  const porRellenar = deEncima.length === FILAS_POR_RELLENAR && deEncima.every(esNombre);
  const sigueSinRellenar = ([uno, otro]: readonly Renglon[]) =>
    porRellenar && uno && !otro && esNombre(uno) && Math.abs(abajo - uno.y - encima) < 0.1 * uno.tam;
  // Un nombre a media altura de lo que tiene al lado va solo en su renglón.
  const esFila = (suyos: readonly Renglon[]) =>
    sigueSinRellenar(suyos) ||
    suyos.some(({ tramos }) => sonDeVarias(tramos) && new Set(tramos.map(columnaDe)).size === tramos.length) ||
    (sonDeVarias(suyos.flatMap(({ tramos }) => tramos)) && !suyos.some((renglon) => cruza(renglon, columnas)));
  /** Hasta dónde llega cada una, desde una raya hacia arriba o hacia abajo. */
  const filasDesde = (raya: number, porOrden: readonly Renglon[], cerca: number, lejos: number): number[] => {
    const primero = porOrden.slice(0, 2).find(({ y, tam }) => Math.abs(Math.abs(y - raya) - cerca) < 0.3 * tam);
    if (!primero) return [];
    const otra = porOrden.findIndex(({ y, tam }, i) => {
      return i > 0 && Math.abs(y - porOrden[i - 1]!.y) > cerca + lejos - 0.2 * tam;
    });
    const suyos = otra === -1 ? porOrden : porOrden.slice(0, otra);
    if (!esFila(suyos)) return [];
    const hasta = suyos.at(-1)!.y + (suyos.at(-1)!.y > raya ? lejos : -lejos);
    return [hasta, ...filasDesde(hasta, porOrden.slice(suyos.length), cerca, lejos)];
  };
  const deArriba = renglones.filter(({ y }) => y > arriba).toReversed();
  const deAbajo = renglones.filter(({ y }) => y < abajo);
  return {
    encima: filasDesde(arriba, deArriba, debajo, encima),
    debajo: filasDesde(abajo, deAbajo, encima, debajo),
  };
}
