import { type Raya, RAYAS_DE_UNA_PAGINA } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import { HOLGURA, leerRenglones } from "./entreRayas.ts";
import { comoReja } from "./rejaDeHuecos.ts";
import type { Reja } from "./rejas.ts";
import { juntarEnRenglones, type Renglon } from "./renglonesDeTabla.ts";

const FILAS_DE_COLOR = 3;

/** Lo más que baja un renglón de una cabecera de varios, en letras. */
const INTERLINEA = 1.4;
const INTERLINEA_ANCHA = 1.8;

/**
 * Una tabla con una fila de color y otra en blanco no necesita rayas entre ellas: están donde cambia el color. Sólo hacen falta
 * si alguna lleva más de un renglón.
 */
export function tablasDeColor(fondos: readonly Raya[], trozos: readonly Trozo[]): readonly Reja[] {
  if (fondos.length < FILAS_DE_COLOR || fondos.length > RAYAS_DE_UNA_PAGINA) return [];
  const tablas: Raya[][] = [];
  for (const fila of juntarCeldas(fondos)) {
    const suya = tablas.find((filas) => sonSeguidas(filas.at(-1)!, fila));
    if (suya) suya.push(fila);
    else tablas.push([fila]);
  }
  return tablas.flatMap((filas) => (filas.length < FILAS_DE_COLOR ? [] : (leerTabla(filas, trozos) ?? [])));
}

/** Hay programas que pintan el fondo de cada celda por separado. */
function juntarCeldas(fondos: readonly Raya[]): Raya[] {
  const filas: Raya[] = [];
  for (const fondo of fondos.toSorted((una, otra) => otra.arriba - una.arriba || una.x - otra.x)) {
    const ultima = filas.at(-1);
    const sigue =
      ultima &&
      Math.abs(ultima.arriba - fondo.arriba) < HOLGURA &&
      Math.abs(ultima.abajo - fondo.abajo) < HOLGURA &&
      fondo.x - ultima.fin < 2 * HOLGURA;
    if (sigue) filas[filas.length - 1] = { ...ultima, fin: Math.max(ultima.fin, fondo.fin) };
    else filas.push(fondo);
  }
  return filas;
}

/** Igual de anchas, y con sitio entre las dos para una sola fila en blanco. */
const sonSeguidas = (una: Raya, otra: Raya): boolean =>
  Math.abs(una.x - otra.x) < HOLGURA &&
  Math.abs(una.fin - otra.fin) < HOLGURA &&
  una.abajo - otra.arriba > -HOLGURA &&
  una.abajo - otra.arriba < 2.2 * Math.max(una.arriba - una.abajo, otra.arriba - otra.abajo);

function leerTabla(filas: readonly Raya[], trozos: readonly Trozo[]): Reja | null {
  const { x, fin, arriba } = filas[0]!;
  const aSuAncho = trozos.filter(({ str, width, transform }) => {
    return str.trim() && transform[4]! > x - HOLGURA && transform[4]! + width < fin + HOLGURA;
  });
  const dentro = aSuAncho.filter(({ transform }) => transform[5]! < arriba && transform[5]! > filas.at(-1)!.abajo);
  const letra = Math.max(...dentro.map(({ transform }) => transform[3]!));
  // Al lado de un título, todo lo de la tabla parecería un exponente.
  const suyos = aSuAncho.filter(({ transform }) => transform[3]! < 1.1 * letra);
  if (!dentro[0]) return null;
  const renglones = juntarEnRenglones(suyos);
  const cambios = filas
    .flatMap((fila) => [fila.arriba, fila.abajo])
    .filter((y, i, todos) => i === 0 || todos[i - 1]! - y > HOLGURA);
  const alturas = [...encimaDe(cambios[0]!, renglones), ...cambios, ...debajoDe(cambios, renglones)];
  const bandas = alturas.slice(1).map((abajo, i) => {
    const sitio = { x, fin, arriba: alturas[i]!, abajo };
    return { ...sitio, renglones: leerRenglones(sitio, trozos) ?? [], esUnaFila: i > 0 };
  });
  const algunaLlevaVarios = bandas.some(({ renglones: deUna, esUnaFila }) => esUnaFila && deUna.length > 1);
  const sonFilas = bandas.every(({ renglones: deUna, esUnaFila }) => deUna[0] && !(esUnaFila && llevaDosFilas(deUna)));
  return algunaLlevaVarios && sonFilas ? comoReja(bandas) : null;
}

/** El color también puede ir de dos en dos filas. */
function llevaDosFilas(renglones: readonly Renglon[]): boolean {
  const llenos = Math.max(...renglones.map(({ tramos }) => tramos.length));
  const empiezan = renglones.filter(
    ({ tramos }) => tramos.length === llenos && tramos.every(({ texto }) => /^\s*[\p{Lu}\d]/u.test(texto)),
  );
  return llenos > 1 && empiezan.length > 1;
}

/** La cabecera puede ir en blanco, encima de la primera de color. */
function encimaDe(y: number, renglones: readonly Renglon[]): readonly number[] {
  const deEncima = renglones.filter((renglon) => renglon.y > y).toReversed();
  const suelto = deEncima.findIndex((uno, i) => uno.y - (deEncima[i - 1]?.y ?? y) > INTERLINEA * uno.tam);
  const ultimo = deEncima.slice(0, suelto === -1 ? undefined : suelto).at(-1);
  return ultimo ? [ultimo.y + ultimo.tam] : [];
}

/** Y la última fila, debajo de la última. */
function debajoDe(cambios: readonly number[], renglones: readonly Renglon[]): readonly number[] {
  const ultimo = cambios.at(-1)!;
  const alto = Math.max(...cambios.slice(1).map((y, i) => cambios[i]! - y));
  const deDebajo = renglones.filter(({ y }) => y < ultimo);
  const [nombre] = deDebajo[0]?.tramos ?? [];
  const suelto = deDebajo.findIndex((uno, i) => {
    // Lo que no empieza donde los nombres de las filas tampoco es el párrafo que va detrás.
    const interlinea = uno.tramos[0]!.x > nombre!.x + uno.tam ? INTERLINEA_ANCHA : INTERLINEA;
    return i > 0 && deDebajo[i - 1]!.y - uno.y > interlinea * uno.tam;
  });
  const suyos = deDebajo.slice(0, suelto === -1 ? undefined : suelto);
  const [primero, abajo] = [suyos[0], suyos.at(-1)];
  const esFila = primero && suyos.some(({ tramos }) => tramos.length > 1) && ultimo - abajo!.y < alto;
  return esFila ? [abajo!.y - 0.4 * abajo!.tam] : [];
}
