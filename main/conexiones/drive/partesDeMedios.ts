import { dosCifras } from "../../../comun/texto/numeros.ts";

/** Cada copia de los ficheros es un juego de partes con el mismo sello. Todo lo que hay que saber va en sus nombres. */
export const COMIENZO_DE_PARTE = "ORVELA-medios_";
const NOMBRE_DE_PARTE = new RegExp(
  `^${COMIENZO_DE_PARTE}(?<sello>.+)_p(?<va>\\d{2,})de(?<de>\\d{2,})\\.zip(?<cifrada>\\.cifrada)?$`,
);

export interface ParteLeida {
  readonly sello: string;
  readonly va: number;
  readonly de: number;
  readonly cifrada: boolean;
}

export interface JuegoDePartes<T> {
  readonly sello: string;
  readonly de: number;
  /** Por su número, sin repetidas. */
  readonly partes: readonly (T & ParteLeida)[];
  readonly faltan: readonly number[];
}

/** «2026-03-02-10-00-00», en la hora universal: ordenados como texto quedan por tiempo. */
export const selloDe = (momento: Date): string => momento.toISOString().slice(0, 19).replaceAll(/[T:]/g, "-");

/** Con el reloj puesto atrás, o en el mismo segundo, la copia nueva tiene que seguir siendo la última. */
export function selloDespuesDe(ultimo: string | undefined): string {
  const ahora = selloDe(new Date());
  if (ultimo === undefined || ahora > ultimo) return ahora;
  const [dia, hora] = [ultimo.slice(0, 10), ultimo.slice(11).replaceAll("-", ":")];
  return selloDe(new Date(Date.parse(`${dia}T${hora}Z`) + 1000));
}

export const nombreDeParteDeMedios = (sello: string, parte: number, partes: number, cifrada: boolean): string =>
  `${COMIENZO_DE_PARTE}${sello}_p${dosCifras(parte)}de${dosCifras(partes)}.zip${cifrada ? ".cifrada" : ""}`;

export function leerNombreDeParte(nombre: string): ParteLeida | null {
  const { sello, va: suNumero, de: total, cifrada } = NOMBRE_DE_PARTE.exec(nombre)?.groups ?? {};
  const [va, de] = [Number(suNumero), Number(total)];
  return sello && va >= 1 && va <= de ? { sello, va, de, cifrada: cifrada !== undefined } : null;
}

/** Los juegos que forman esos ficheros, primero el más nuevo. */
export function juntarPartes<T extends { readonly nombre: string }>(ficheros: readonly T[]): JuegoDePartes<T>[] {
  const leidas = ficheros.flatMap((fichero) => {
    const parte = leerNombreDeParte(fichero.nombre);
    return parte ? [{ ...fichero, ...parte }] : [];
  });
  const porSello = Map.groupBy(leidas, ({ sello }) => sello);
  return [...porSello.entries()]
    .sort(([uno], [otro]) => (uno < otro ? 1 : -1))
    .map(([sello, suyas]) => {
      const partes = [...new Map(suyas.toReversed().map((parte) => [parte.va, parte])).values()].sort(
        (una, otra) => una.va - otra.va,
      );
      const de = partes[0]!.de;
      const estan = new Set(partes.map(({ va }) => va));
      const todas = Array.from({ length: de }, (_, i) => i + 1);
      return { sello, de, partes, faltan: todas.filter((numero) => !estan.has(numero)) };
    });
}
