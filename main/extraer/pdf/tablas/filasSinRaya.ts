import type { Raya } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import { HOLGURA, leerRenglones } from "./entreRayas.ts";
import { filasCentradas, separarCentradas } from "./filasCentradas.ts";
import { A_MEDIAS, comoBandas, EN_MINUSCULA, filasPorColumnas, leerFilas, puedeSeguir } from "./filasDeRenglones.ts";
import { agruparPorNombre, type Grupo, sitioEnGrupo } from "./nombresDeVarias.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";
import { type Banda, enColumna, escritoEn, ponerQuebrados, type Renglon } from "./renglonesDeTabla.ts";
import { conSusRenglones, esUnaSolaFila } from "./unaSolaFila.ts";

const FILAS_CON_RAYA = 2;

/** Una fila por cada una de las que van sin raya en medio: «A | Vista», «D | Huesos», aunque alguna siga en otro renglón. */
export function conSusFilas(reja: Reja, escritos: readonly Trozo[], rayas: readonly Raya[] = []): Reja {
  const filas = [...Map.groupBy(reja.celdas, ({ fila }) => fila).values()];
  if (filas.length > FILAS_CON_RAYA + 1 || reja.conHuecos || reja.celdas.some(({ alto }) => alto > 1)) return reja;
  const trozos = ponerQuebrados(
    escritos,
    rayas.filter((raya) => reja.celdas.some((celda) => vaDentro(raya, celda))),
  );
  const justas = buscarJustas(reja, trozos);
  let puestas = 0;
  const celdas = filas.flatMap((suyas) => {
    const { arriba, abajo } = suyas[0]!;
    const sitio = { x: reja.x, fin: reja.fin, arriba, abajo };
    const esDeDatos = puestas > 0 || llevaVariasCifras(sitio, suyas, trozos);
    const grupos = (esDeDatos && agrupar(sitio, suyas, justas, trozos)) || [{ filas: [sitio], comunes: [] }];
    return grupos.flatMap((grupo) =>
      grupo.filas.flatMap((_, i) => {
        puestas += 1;
        return suyas.flatMap((celda) => {
          const suyo = sitioEnGrupo(grupo, celda, i);
          return suyo ? [{ ...celda, ...suyo, fila: puestas - 1 }] : [];
        });
      }),
    );
  });
  return celdas.length > reja.celdas.length ? { ...reja, celdas } : reja;
}

/** La de un quebrado, y no la que separa dos celdas. */
const vaDentro = ({ x, fin, abajo }: Raya, celda: Raya): boolean =>
  x > celda.x && fin < celda.fin && abajo > celda.abajo + HOLGURA && abajo < celda.arriba - HOLGURA;

/** Sin cabecera, la primera también puede ser de varias filas: en el nombre de una columna no hay dos cifras, una debajo de otra. */
const llevaVariasCifras = (sitio: Raya, celdas: readonly CeldaConRayas[], trozos: readonly Trozo[]): boolean => {
  const renglones = leerRenglones(sitio, trozos) ?? [];
  return celdas.slice(1).some((celda) => {
    const escritos = renglones.flatMap((renglon) => escritoEn(renglon, celda) ?? []);
    return escritos.length > 1 && escritos.every(({ texto }) => /^\s*[−-]?\d[\d.,]*(?:\s*[%€])?\s*$/.test(texto));
  });
};

const RENGLONES_DE_UNA_FILA = 3;

/**
 * Las columnas tan anchas como lo que llevan, con el mismo margen a los dos lados: en ellas no se parte ningún renglón. En
 * una justificada llegan varios al borde, o el que llega sigue debajo; pero no en todas a la vez.
 */
function buscarJustas(reja: Reja, trozos: readonly Trozo[]): ReadonlySet<number> {
  const renglones = leerRenglones(reja, trozos) ?? [];
  const columnas = new Map(reja.celdas.flatMap((celda) => (celda.ancho === 1 ? [[celda.columna, celda]] : [])));
  const justas = [...columnas.values()].flatMap((celda) => {
    const escritos = renglones.flatMap((renglon) => escritoEn(renglon, celda) ?? []);
    const [x, fin] = [Math.min(...escritos.map((uno) => uno.x)), Math.max(...escritos.map((uno) => uno.fin))];
    // En una pegada a la derecha, o centrada, sólo lo más ancho llega de lado a lado.
    const vaALaIzquierda = escritos.every((uno) => uno.x - x < 0.5);
    const alBorde = escritos.filter((uno) => fin - uno.fin < 0.5 && (vaALaIzquierda || uno.x - x < 0.5));
    const siguiente = escritos[escritos.indexOf(alBorde[0]!) + 1];
    const esJusta =
      Math.abs(x - celda.x - celda.fin + fin) < HOLGURA &&
      (!vaALaIzquierda || new Set(alBorde.map(({ texto }) => texto.trim().replace(/\d/g, "0"))).size === 1);
    // «default», «smime_sign», «pkcs7»: si ya empieza en minúscula, cada palabra puede ser de una fila.
    const sonPalabras = escritos.every(({ texto }) => /^\p{Ll}\S*\s*$/u.test(texto));
    const sigueUnaFrase = EN_MINUSCULA.test(siguiente?.texto ?? "") && !sonPalabras;
    const sigue = A_MEDIAS.test(alBorde[0]?.texto ?? "") || sigueUnaFrase;
    return esJusta ? [{ columna: celda.columna, sigue }] : [];
  });
  const loSonTodas =
    justas.length === columnas.size &&
    renglones.length > RENGLONES_DE_UNA_FILA &&
    ![...columnas.values()].some((una) => puedeSeguir(una, renglones));
  return new Set(justas.flatMap(({ columna, sigue }) => (sigue && !loSonTodas ? [] : [columna])));
}

function agrupar(
  sitio: Raya,
  celdas: readonly CeldaConRayas[],
  justas: ReadonlySet<number>,
  trozos: readonly Trozo[],
): Grupo[] | null {
  const renglones = leerRenglones(sitio, trozos);
  // Los puntos de un gráfico también van en sus columnas.
  if (!renglones?.some(({ tramos }) => tramos.some(({ texto }) => /[\p{L}\d]/u.test(texto)))) return null;
  if (esUnaSolaFila(conSusRenglones(celdas, renglones))) return null;
  const banda = { ...sitio, renglones };
  const centradas = separarCentradas(renglones, celdas);
  if (centradas) return [{ filas: comoBandas(centradas, banda), comunes: [] }];
  const filas = filasCentradas(banda, celdas) ?? filasSinRaya(banda, celdas, justas);
  const conNombre = agruparPorNombre(banda, celdas);
  if (conNombre && soloBajaUna(conNombre, celdas)) return null;
  return conNombre ?? (filas && [{ filas, comunes: [] }]);
}

/** «Ruta | **id** | Su número», con «obligatorio» debajo de «id» y en otra letra: lo que sólo baja en una celda es de una fila. */
function soloBajaUna([grupo, otro]: readonly Grupo[], celdas: readonly CeldaConRayas[]): boolean {
  const letras = grupo!.filas.map(({ renglones: [renglon] }) => renglon!.letra);
  return !otro && celdas.length > 2 && grupo!.comunes.length === celdas.length - 1 && letras[0] !== letras.at(-1);
}

/** Cada una empieza con su nombre, y con algo más al lado; en alguna sigue debajo. Sólo si hay más sitio entre ellas sigue el nombre. */
function filasSinRaya(banda: Banda, celdas: readonly CeldaConRayas[], justas: ReadonlySet<number>): Banda[] | null {
  const { renglones } = banda;
  const deUnRenglon = celdas.filter(({ columna }) => justas.has(columna));
  const porEllas = deUnRenglon[0] ? filasPorColumnas(banda, deUnRenglon) : null;
  const llevan = (renglon: Renglon) => celdas.filter((celda) => enColumna(renglon, celda).length > 0);
  // «Área bajo» y, solo en el renglón de debajo, «la curva»: Word también parte los nombres al ancho justo.
  const llenas = porEllas?.filter((fila) => new Set(fila.renglones.flatMap(llevan)).size > 1).length;
  const lasDicenTodas = deUnRenglon.length === celdas.length && renglones.length > 2;
  if (porEllas && (llenas === 0 || llenas === porEllas.length || lasDicenTodas)) return porEllas;
  const filas = leerFilas(banda, celdas);
  const nombres = renglones.filter((renglon) => llevan(renglon).includes(celdas[0]!)).length;
  const estanClaras = filas?.every(({ renglones: [primero] }) => {
    return llevan(primero!).includes(celdas[0]!) && llevan(primero!).length > 1;
  });
  const sonTodas = estanClaras && (filas!.length === nombres || estanSeparadas(filas!));
  return sonTodas && filas!.length < renglones.length ? filas! : null;
}

/** Entre dos filas se baja más que entre dos renglones de la misma. */
function estanSeparadas(filas: readonly Banda[]): boolean {
  const saltosDe = (renglones: readonly Renglon[]) => renglones.slice(1).map(({ y }, i) => renglones[i]!.y - y);
  const dentro = filas.flatMap(({ renglones }) => saltosDe(renglones));
  const entreFilas = filas.slice(1).map(({ renglones: [primero] }, i) => filas[i]!.renglones.at(-1)!.y - primero!.y);
  return Math.min(...entreFilas) > Math.max(...dentro) + 0.1 * filas[0]!.renglones[0]!.tam;
}
