import type { Raya } from "../dibujos/trazados.ts";
import { FALTA_ALGO } from "../renglones/frase.ts";
import { medioDeLetra, type Trozo } from "../trozo.ts";
import { type CeldaConRayas, HOLGURA, type Reja } from "./rejas.ts";
import { escritosEn } from "./rejasEscritas.ts";

/** Lo que va a media altura de dos filas es de las dos. */
const A_MEDIAS = 2;

/** Lo que se separan los tramos de una misma raya de pie. */
const ENTRE_TRAMOS = 0.6;

/**
 * LaTeX pinta las rayas de pie de una tabla por tramos, uno en cada fila: donde se cortan todas a la vez acaba una, aunque no
 * lleve raya debajo.
 */
export function partirPorTramos(reja: Reja, rayas: readonly Raya[], trozos: readonly Trozo[]): Reja {
  const dePie = lasDePie(reja, rayas);
  const bordes = reja.celdas.flatMap(({ arriba, abajo }) => [arriba, abajo]);
  const posibles = buscarCortes(dePie).filter((y) => bordes.every((borde) => Math.abs(borde - y) > HOLGURA));
  const conAlgo = sinLasVacias(posibles, bordes, escritosEn(reja, trozos).map(medioDe));
  const cortes = sinLosDeDentro(sinElDeLaCabecera(conAlgo, reja, dePie, trozos), reja, trozos);
  if (cortes.length === 0) return reja;
  const alturas = [...new Set([...bordes, ...cortes])].toSorted((una, otra) => otra - una);
  const celdas: CeldaConRayas[] = [];
  for (const celda of reja.celdas) {
    const lados = alturas.filter((y) => y <= celda.arriba && y >= celda.abajo);
    const entera = { ...celda, fila: alturas.indexOf(celda.arriba), alto: lados.length - 1 };
    const filas = lados.slice(1).map((abajo, i) => {
      return { ...entera, arriba: lados[i]!, abajo, fila: entera.fila + i, alto: 1 };
    });
    const suyas = repartir(entera, filas, trozos);
    if (!suyas) return reja;
    celdas.push(...suyas);
  }
  const unidas = unirSinRaya(celdas, dePie, trozos);
  // Si casi todas ocupan varias columnas, las separan los huecos y no las rayas.
  return unidas.filter(({ ancho }) => ancho > 1).length >= unidas.length / 2 ? reja : { ...reja, celdas: unidas };
}

const lasDePie = (reja: Reja, rayas: readonly Raya[]): readonly Raya[] =>
  rayas.filter(({ x, fin, abajo, arriba }) => {
    const estaDentro = x > reja.x - HOLGURA && fin < reja.fin + HOLGURA;
    return estaDentro && arriba - abajo > HOLGURA && fin - x < HOLGURA && abajo < reja.arriba && arriba > reja.abajo;
  });

/** Si cada tramo va de un lado a otro de una fila, ninguna celda lleva dos, por muchos renglones que tenga. */
export function tieneUnTramoPorFila(reja: Reja, rayas: readonly Raya[]): boolean {
  const filas = reja.celdas.filter(({ alto }) => alto === 1);
  const esDeUna = (tramo: Raya) =>
    filas.some(({ arriba, abajo }) => Math.abs(tramo.arriba - arriba) < 1 && Math.abs(tramo.abajo - abajo) < 1);
  return filas.some(({ fila }) => fila > 0) && lasDePie(reja, rayas).every(esDeUna);
}

/** Una celda puede llevar dentro otra tabla: las de su fila van a la par de ella, o son columnas de números. */
export const llevanOtraDentro = ({ celdas }: Reja, trozos: readonly Trozo[]): boolean =>
  [...Map.groupBy(celdas, ({ fila }) => fila).values()].some((suyas) => {
    const escritas = suyas.map((celda) => escritosEn(celda, trozos)).filter(({ length }) => length > 0);
    const alturas = escritas.map((escritos) => new Set(escritos.map((trozo) => Math.round(medioDe(trozo) / 3))).size);
    const sonNumeros = escritas.some(
      (escritos, i) => alturas[i]! > 2 && escritos.every(({ str }) => !/\p{L}/u.test(str)),
    );
    return sonNumeros || (alturas.length > 1 && alturas[0]! > 1 && new Set(alturas).size === 1);
  });

/** Las alturas a las que se corta cada una de las rayas que pasan por ellas. */
const buscarCortes = (dePie: readonly Raya[]): readonly number[] =>
  [...new Set(dePie.map(({ arriba }) => arriba))].filter((y) =>
    dePie.every(({ abajo, arriba }) => arriba < y + ENTRE_TRAMOS || abajo > y - ENTRE_TRAMOS),
  );

/** Una fila en blanco es el aire que otra lleva encima o debajo. */
function sinLasVacias(cortes: readonly number[], bordes: readonly number[], escritos: readonly number[]): number[] {
  const quedan = new Set(cortes);
  const alturas = [...new Set([...bordes, ...cortes])].toSorted((una, otra) => otra - una);
  for (const [i, abajo] of alturas.entries()) {
    const arriba = alturas.slice(0, i).findLast((y) => quedan.has(y) || bordes.includes(y));
    if (arriba === undefined || escritos.some((y) => y < arriba && y > abajo)) continue;
    if (!quedan.delete(abajo)) quedan.delete(arriba);
  }
  return [...quedan];
}

/** «Intervalo», «de edad» y «(años)»: el nombre de una columna puede ir en dos filas, o en tres, si ninguno de ellos es de varias. */
function sinElDeLaCabecera(
  cortes: readonly number[],
  { celdas }: Reja,
  dePie: readonly Raya[],
  trozos: readonly Trozo[],
): readonly number[] {
  const primera = Math.min(...celdas.map(({ fila }) => fila));
  const nombres = celdas.filter(({ fila }) => fila === primera);
  const { arriba, abajo } = nombres[0] ?? { arriba: 0, abajo: Infinity };
  const suyos = cortes.filter((y) => y > abajo).toSorted((una, otra) => otra - una);
  if (suyos.length === 0 || suyos.length > 2 || nombres.length === celdas.length) return cortes;
  const medios = [...suyos, abajo].map((pie, i) => (pie + (suyos[i - 1] ?? arriba)) / 2);
  const sonDeUna = nombres.slice(1).every(({ x, alto }) => alto === 1 && medios.every((y) => hayRaya(dePie, x, y)));
  const esUna = sonDeUna && nombres[0]!.alto === 1 && suyos.every((corte) => siguenDebajo(nombres, corte, trozos));
  return esUna ? cortes.filter((y) => !suyos.includes(y)) : cortes;
}

/** «Nombre | Cargo» y, debajo, «Ana | Directora», son de dos filas aunque entre ellas no haya raya. */
function siguenDebajo(nombres: readonly CeldaConRayas[], corte: number, trozos: readonly Trozo[]): boolean {
  const mitades = nombres.flatMap((celda) => {
    const suyos = escritosEn(celda, trozos);
    // «Agudas», en medio de «camión» y «café», es de las dos filas.
    if (suyos[0] && suyos.every((trozo) => Math.abs(medioDe(trozo) - corte) < A_MEDIAS)) return [];
    const escrito = (son: (trozo: Trozo) => boolean) =>
      suyos
        .filter(son)
        .map(({ str }) => str)
        .join(" ")
        .trim();
    return [[escrito((trozo) => medioDe(trozo) > corte), escrito((trozo) => medioDe(trozo) < corte)] as const];
  });
  const siguen = mitades.every(([antes, resto]) => !resto || (!/^\p{Ll}/u.test(antes) && /^[\p{Ll}(]/u.test(resto)));
  // Un dato de cada columna no deja ninguna en blanco.
  return siguen || mitades.some(([antes, resto]) => antes && (!resto || antes.endsWith(":") || FALTA_ALGO.test(antes)));
}

/**
 * «Rojo, amarillo | 24 Ω» y, debajo, «naranja, rojo», sin nada al lado: lo que no cabía en el nombre se escribió en otra fila, y
 * en una tabla con raya entre las demás sigue siendo la misma. «Leer | sí» y «Escribir», o «Aves | gallo» y « | pato», son dos.
 */
function sinLosDeDentro(cortes: readonly number[], { celdas }: Reja, trozos: readonly Trozo[]): readonly number[] {
  if (new Set(celdas.map(({ fila }) => fila)).size < 3) return cortes;
  return cortes.filter((corte) => {
    const suyas = celdas.filter(({ arriba, abajo }) => corte < arriba && corte > abajo);
    const hayOtro = cortes.some((y) => y !== corte && suyas.some(({ arriba, abajo }) => y < arriba && y > abajo));
    const [nombre, ...datos] = suyas.map((celda) => {
      const escritos = escritosEn(celda, trozos);
      const debajo = escritos.filter((trozo) => medioDe(trozo) < corte);
      const encima = escritos.filter((trozo) => medioDe(trozo) > corte);
      return { encima: encima.at(-1)?.str ?? "", debajo: debajo[0]?.str ?? "" };
    });
    const sigueElNombre = nombre?.encima && /^\p{Ll}/u.test(nombre.debajo);
    const siguen = datos.filter(({ debajo }) => debajo);
    const faltaElResto = siguen.length > 0 && siguen.every(({ encima }) => encima.endsWith(","));
    const estaEntera = sigueElNombre && datos.every(({ encima, debajo }) => encima && !debajo);
    return hayOtro || !(faltaElResto || estaEntera);
  });
}

const hayRaya = (dePie: readonly Raya[], donde: number, altura: number): boolean =>
  dePie.some(({ x, abajo, arriba }) => Math.abs(x - donde) < HOLGURA && abajo < altura && arriba > altura);

const medioDe = ({ transform }: Trozo): number => medioDeLetra({ y: transform[5]!, tam: transform[3]! });

/** Una celda en cada fila, o la misma en todas si lo que lleva está en medio de ellas. */
function repartir(
  entera: CeldaConRayas,
  filas: readonly CeldaConRayas[],
  trozos: readonly Trozo[],
): readonly CeldaConRayas[] | null {
  const escritos = escritosEn(entera, trozos);
  if (!escritos[0] || filas.length === 1) return filas;
  const medios = escritos.map(medioDe);
  const medio = (Math.max(...medios) + Math.min(...medios)) / 2;
  const vaEnMedio = Math.abs(medio - (entera.arriba + entera.abajo) / 2) < 0.3 * escritos[0].transform[3]!;
  const vaEntreDos = escritos.some((trozo) => {
    return filas.slice(1).some(({ arriba }) => Math.abs(medioDe(trozo) - arriba) < 0.3 * trozo.transform[3]!);
  });
  if (vaEntreDos) return vaEnMedio ? [entera] : null;
  // «Mamíferos», a la altura de la segunda de tres filas; a una casilla de datos le pueden faltar las otras dos.
  const esSuNombre = entera.columna === 0 && new Set(medios.map(Math.round)).size === 1;
  return vaEnMedio && esSuNombre ? [entera] : filas;
}

/** El nombre de varias columnas no lleva raya entre ellas en su fila; dos nombres son de dos, aunque tampoco la lleven. */
const unirSinRaya = (celdas: readonly CeldaConRayas[], dePie: readonly Raya[], trozos: readonly Trozo[]) =>
  celdas
    .toSorted((una, otra) => una.fila - otra.fila || una.columna - otra.columna)
    .reduce<CeldaConRayas[]>((unidas, celda) => {
      const anterior = unidas.at(-1);
      const vanSeguidas = anterior?.fila === celda.fila && anterior.alto === celda.alto;
      const sonDos = () => [anterior!, celda].every((una) => escritosEn(una, trozos).length > 0);
      if (!vanSeguidas || hayRaya(dePie, celda.x, (celda.arriba + celda.abajo) / 2) || sonDos()) {
        return [...unidas, celda];
      }
      return [...unidas.slice(0, -1), { ...anterior, ancho: anterior.ancho + celda.ancho, fin: celda.fin }];
    }, []);
