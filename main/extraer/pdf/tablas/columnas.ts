import type { Celda } from "../../markdown.ts";
import { centroDe, type Lado, LADOS, separarPegadas } from "./celdasPegadas.ts";
import { type CeldaDePdf, type Columna, ES_CASILLA, type Fila, sePisan } from "./filas.ts";
import { esDeDobleEntrada, textoDe } from "./frases.ts";
import { juntarRotas } from "./textoDeCelda.ts";

export interface Colocada extends Celda {
  /** Ocupa varias columnas, pero no va en medio de ellas: es un texto largo que no cabía en la suya. */
  readonly seSale?: boolean;
  /** Acaba donde la última de sus columnas: «Total», pegado a su cifra, no vale para ninguna. */
  readonly vaPegada?: boolean;
  /** En la última de sus columnas sólo está el final de un texto largo, que no es de ella. */
  readonly seMete?: boolean;
}

/** Dos nombres muy juntos de la cabecera parecen uno, que uniría sus columnas: entonces mandan las demás filas. */
export function buscarColumnas(filas: readonly Fila[]): Columna[] {
  const porAncho = (unas: readonly Fila[]) =>
    unas
      .filter(({ celdas }) => celdas.length > 1)
      .flatMap(({ celdas }) => celdas)
      .sort((a, b) => a.fin - a.x - (b.fin - b.x));
  const todas = columnasDe(porAncho(filas), filas);
  const sinCabecera = columnasDe([...porAncho(filas.slice(1)), ...porAncho(filas.slice(0, 1))], filas);
  // «Descripción», en medio de dos columnas, pisa las dos: hay filas que no caben en una.
  const faltan = filas.filter(({ celdas }) => celdas.length > todas.length).length > 1;
  const seReparte = () => separarPegadas(filas, sinCabecera)[0]!.celdas.length === sinCabecera.length;
  const mandanLasDemas =
    sinCabecera.length > todas.length
      ? faltan || seReparte()
      : sinCabecera.length === todas.length && agrupa(filas[0]!, sinCabecera);
  return mandanLasDemas ? sinCabecera : todas;
}

/** «Plural», justo en medio de dos columnas, puede caber en una de ellas. */
const agrupa = ({ celdas }: Fila, columnas: readonly Columna[]): boolean =>
  celdas.some((celda) => {
    const suyas = columnas.filter((columna) => sePisan(columna, celda));
    const deTodas = { x: suyas[0]?.x ?? 0, fin: suyas.at(-1)?.fin ?? 0 };
    return suyas.length > 1 && Math.abs(centroDe(deTodas) - centroDe(celda)) < 0.1 * celda.lineas[0]!.tam;
  });

/** Si casi siempre las ocupa la misma celda, dos columnas son una: lo que las separa es el hueco de una fórmula. */
export function unirColumnas(columnas: readonly Columna[], filas: readonly Fila[]): readonly Columna[] {
  const unidas: Columna[] = [];
  for (const columna of columnas) {
    const anterior = unidas.at(-1);
    const cuantas = (ocupan: (celdas: readonly CeldaDePdf[]) => boolean) =>
      filas.filter(({ celdas }) => celdas.length > 1 && ocupan(celdas)).length;
    const lasDos = (celda: CeldaDePdf) => sePisan(anterior!, celda) && sePisan(columna, celda);
    const juntas = anterior && cuantas((celdas) => celdas.some(lasDos));
    const aparte =
      anterior &&
      cuantas(
        (celdas) => !celdas.some(lasDos) && [anterior, columna].every((una) => celdas.some((c) => sePisan(una, c))),
      );
    if (juntas && juntas > 1 && juntas > 2 * aparte!) unidas[unidas.length - 1] = { x: anterior.x, fin: columna.fin };
    else unidas.push(columna);
  }
  return unidas;
}

export function juntarEnSuColumna(fila: Fila, columnas: readonly Columna[]): Fila {
  const celdas: CeldaDePdf[] = [];
  for (const celda of fila.celdas.toSorted((a, b) => a.x - b.x)) {
    const anterior = celdas.at(-1);
    const suyas = columnas.filter((columna) => sePisan(columna, celda));
    if (anterior && suyas.length === 1 && sePisan(suyas[0]!, anterior)) {
      celdas[celdas.length - 1] = { ...anterior, fin: celda.fin, lineas: [...anterior.lineas, ...celda.lineas] };
    } else celdas.push(celda);
  }
  return { ...fila, celdas };
}

/** Las celdas estrechas, que van delante, dicen dónde están las columnas; las anchas pueden ocupar varias. */
function columnasDe(celdas: readonly CeldaDePdf[], filas: readonly Fila[]): Columna[] {
  const columnas: Columna[] = [];
  for (const { x, fin } of celdas) {
    const pisadas = columnas.filter((columna) => sePisan(columna, { x, fin }));
    if (pisadas.length === 0) columnas.push({ x, fin });
    else if (pisadas.length === 1) {
      pisadas[0]!.x = Math.min(pisadas[0]!.x, x);
      pisadas[0]!.fin = Math.max(pisadas[0]!.fin, fin);
    }
  }
  columnas.sort((a, b) => a.x - b.x);
  const deDobleEntrada = esDeDobleEntrada(filas, filas.length - 1);
  const sonCasillas = (columna: Columna) =>
    celdas.some((celda) => sePisan(columna, celda) && ES_CASILLA.test(textoDe(celda)));
  const sonNumeros = (columna: Columna) =>
    celdas.every((celda) => !sePisan(columna, celda) || /^[+−-]?\d[\d.,/]*$/.test(textoDe(celda)));
  const deSigno = (columna: Columna) =>
    celdas.every((celda) => !sePisan(columna, celda) || /^[+−↗↘]$/.test(textoDe(celda)));
  // Un rótulo a la izquierda y sus números a la derecha son la misma columna si nunca coinciden en una fila; la raíz de
  // Ruffini y los coeficientes, no.
  for (let i = columnas.length - 2; i >= 0; i--) {
    const [una, otra] = [columnas[i]!, columnas[i + 1]!];
    const coinciden = filas.some(({ celdas }) =>
      celdas.some((celda) => sePisan(una, celda) && celdas.some((c) => c !== celda && sePisan(otra, c))),
    );
    const conBlancos = deDobleEntrada && sonCasillas(una) && sonCasillas(otra);
    const esUnaRaiz = i === 0 && sonNumeros(una) && sonNumeros(otra);
    // «+» es el signo entre «−∞» y «1», que van en otra fila, y no el de uno de los dos.
    const entreSignos = deSigno(una) !== deSigno(otra);
    if (!coinciden && !conBlancos && !esUnaRaiz && !entreSignos) columnas.splice(i, 2, { x: una.x, fin: otra.fin });
  }
  return columnas;
}

function vaEnMedio({ x, fin, lineas }: CeldaDePdf, suyas: readonly Columna[]): boolean {
  const { tam } = lineas[0]!;
  return x > suyas[0]!.x + tam && Math.abs(x + fin - suyas[0]!.x - suyas.at(-1)!.fin) / 2 < tam;
}

/** «11:15 | Recreo»: sola en su fila, y justo en medio de todas las columnas, pero no donde las demás de la suya. */
export function valeParaTodas(
  celda: Columna,
  columnas: readonly Columna[],
  escritas: readonly Columna[],
  tam: number,
): boolean {
  const lejosDe = (otra: Columna, lado: Lado) => Math.abs(lado(otra) - lado(celda));
  const suya = columnas.find((columna) => sePisan(columna, celda));
  const deLaSuya = escritas.filter((otra) => otra !== celda && suya && sePisan(otra, suya));
  const vaConEllas = LADOS.some(
    (lado) => deLaSuya.filter((otra) => lejosDe(otra, lado) < 0.1 * tam).length > deLaSuya.length / 2,
  );
  const deTodas = { x: columnas[0]!.x, fin: columnas.at(-1)!.fin };
  const esDeLaSuya = suya && (deLaSuya.length < 2 || vaConEllas);
  return columnas.length > 2 && !esDeLaSuya && lejosDe(deTodas, centroDe) < 0.1 * tam;
}

/** «Pasivo», justo en medio de «Capital» y de «33.400», es de las dos columnas aunque sólo pise la primera. */
const cuantasAgrupa = (celda: CeldaDePdf, columnas: readonly Columna[]): number =>
  columnas.findLastIndex(({ fin }, i) => {
    const lejos = Math.abs(centroDe({ x: columnas[0]!.x, fin }) - centroDe(celda));
    return i > 0 && lejos < 0.05 * celda.lineas[0]!.tam;
  }) + 1;

export function colocar({ celdas }: Fila, columnas: readonly Columna[], filas: readonly Fila[]): Colocada[] {
  const puestas: Colocada[] = [];
  let libre = 0;
  const seguidas = celdas.toSorted((a, b) => a.x - b.x);
  const [primera, segunda, otra] = seguidas;
  const comun = segunda ?? primera!;
  const suyas = segunda ? columnas.slice(1) : columnas;
  const estaSola = !otra && (!segunda || primera!.fin < columnas[1]!.x);
  const escritas = () => filas.flatMap((fila) => fila.celdas);
  if (estaSola && valeParaTodas(comun, suyas, escritas(), comun.lineas[0]!.tam)) {
    const nombre = segunda ? [{ texto: textoDe(primera!), ancho: 1, alto: 1 }] : [];
    return [...nombre, { texto: textoDe(comun), ancho: suyas.length, alto: 1 }];
  }
  for (const [i, celda] of seguidas.entries()) {
    const primera = Math.max(
      libre,
      columnas.findIndex((columna) => sePisan(columna, celda)),
    );
    // Una celda larga se mete en la columna de al lado, pero la ocupa la que hay en ella.
    const siguiente = columnas.findIndex((columna) => seguidas[i + 1] && sePisan(columna, seguidas[i + 1]!));
    const hasta = siguiente > primera ? siguiente : Infinity;
    const pisadas = columnas.filter((columna, j) => j >= primera && j < hasta && sePisan(columna, celda)).length || 1;
    const ancho =
      filas[0]?.celdas === celdas ? Math.max(pisadas, cuantasAgrupa(celda, columnas.slice(primera, hasta))) : pisadas;
    for (; libre < primera; libre++) puestas.push({ texto: "", ancho: 1, alto: 1 });
    const suyas = columnas.slice(primera, primera + ancho);
    const acabaConElla = (una: Columna) => Math.abs(celda.fin - una.fin) < 0.1 * celda.lineas[0]!.tam;
    const vaPegada = ancho > 1 && i === 0 && acabaConElla(suyas.at(-1)!) && filas[0]?.celdas !== celdas;
    const seSale = ancho > 1 && (vaPegada || !vaEnMedio(celda, suyas));
    const seMete = seSale && celda.fin < (suyas.at(-1)!.x + suyas.at(-1)!.fin) / 2;
    const otraColumna = columnas[primera + ancho]?.x;
    const lineas = otraColumna === undefined ? celda.lineas : juntarRotas({ ...celda, fin: otraColumna });
    puestas.push({ texto: textoDe({ ...celda, lineas }), ancho, alto: 1, seSale, seMete, vaPegada });
    libre = primera + ancho;
  }
  return puestas;
}

/** En dos renglones muy estirados también hay huecos, pero sus palabras no caen una debajo de otra. */
export function estanAlineadas(filas: readonly Fila[], columnas: readonly Columna[]): boolean {
  const conVarias = columnas
    .slice(1)
    .map((columna) => filas.flatMap(({ celdas }) => celdas.filter((celda) => sePisan(columna, celda)).slice(0, 1)))
    .filter((celdas) => celdas.length > 1);
  const alineadas = conVarias.filter((celdas) => {
    const { tam } = celdas[0]!.lineas[0]!;
    return LADOS.some((lado) => {
      const lados = celdas.map(lado).sort((a, b) => a - b);
      const medio = lados[lados.length >> 1]!;
      const cuantosVanCon = (uno: number, cerca: number) =>
        lados.filter((otro) => Math.abs(otro - uno) < cerca * tam).length;
      // Dos fichas seguidas pueden no empezar en el mismo sitio, pero lo de cada una va justo debajo de lo suyo.
      return cuantosVanCon(medio, 0.5) > lados.length / 2 || lados.every((uno) => cuantosVanCon(uno, 0.01) > 2);
    });
  });
  return alineadas.length > 0 && alineadas.length >= conVarias.length / 2;
}
