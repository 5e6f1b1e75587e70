import type { Raya } from "../dibujos/trazados.ts";
import type { Trozo } from "../trozo.ts";
import { HOLGURA } from "./entreRayas.ts";
import type { Columna } from "./filas.ts";
import type { Grupo } from "./nombresDeVarias.ts";
import type { CeldaConRayas } from "./rejas.ts";
import type { Banda } from "./renglonesDeTabla.ts";

/**
 * «A», a media altura de tres filas con raya entre ellas que no llega a él: las rayas dicen qué es de cada fila, y lo que queda
 * fuera vale para todas. Si cada una lleva lo suyo también ahí, son las de un total.
 */
export function separanFilas(rayas: readonly Raya[], sitio: Raya, trozos: readonly Trozo[]): boolean {
  const [primera] = rayas;
  if (!primera) return false;
  const sonDeLasMismas = ({ x, fin }: Raya) =>
    Math.abs(x - primera.x) < HOLGURA && Math.abs(fin - primera.fin) < HOLGURA;
  const llegaAUnLado = [sitio.x - primera.x, sitio.fin - primera.fin].some((lejos) => Math.abs(lejos) < HOLGURA);
  const [fuera, dentro] = [true, false].map((esDeFuera) => {
    const suyos = trozos.filter(({ str, width, transform: [, , , tam = 0, x = 0, y = 0] }) => {
      const [medio, alto] = [x + width / 2, y + tam / 4];
      const estaFuera = medio < primera.x || medio > primera.fin;
      const estaEntre = alto > sitio.abajo && alto < sitio.arriba && medio > sitio.x && medio < sitio.fin;
      return str.trim() && estaEntre && estaFuera === esDeFuera;
    });
    return [...new Set(suyos.map(({ transform }) => Math.round(transform[5]!)))];
  });
  const estaAlLado = (y: number) => dentro!.some((otra) => Math.abs(otra - y) < 2);
  return (
    rayas.every(sonDeLasMismas) &&
    llegaAUnLado &&
    fuera!.length > 0 &&
    (fuera!.length === 1 || !fuera!.some(estaAlLado))
  );
}

/** Las filas de una banda que tiene rayas dentro, con lo que vale para todas; nada si alguna columna está a los dos lados. */
export function porSusRayas(banda: Banda, rayas: readonly Raya[], columnas: readonly Columna[]): Grupo[] | null {
  const [{ x, fin }] = rayas as [Raya];
  const alturas = [banda.arriba, ...rayas.map(({ abajo }) => abajo).toSorted((a, b) => b - a), banda.abajo];
  const filas = alturas.slice(1).map((abajo, i) => {
    const arriba = alturas[i]!;
    const suyos = banda.renglones.filter(({ y, tam }) => y + tam / 4 < arriba && y + tam / 4 > abajo);
    return { ...banda, arriba, abajo, renglones: suyos };
  });
  const comunes = columnas.filter((una) => una.fin < x + HOLGURA || una.x > fin - HOLGURA);
  const estanClaras = columnas.every(
    (una) => comunes.includes(una) || (una.x > x - HOLGURA && una.fin < fin + HOLGURA),
  );
  return estanClaras && filas.every(({ renglones }) => renglones.length > 0)
    ? [{ filas, comunes: comunes.map((columna) => ({ columna, desde: 0, hasta: filas.length })) }]
    : null;
}

/** Dónde empiezan las rayas de entre las filas, si un nombre de la cabecera pasa por encima: vale para las columnas de los dos lados. */
export function ladoQueCruzan({ x, renglones }: Banda, cuerpo: readonly Banda[]): number | undefined {
  const [raya] = cuerpo.flatMap(({ entreFilas = [] }) => entreFilas);
  if (!raya) return undefined;
  const lado = raya.x - x > HOLGURA ? raya.x : raya.fin;
  return renglones.some(({ tramos }) => tramos.some((tramo) => tramo.x < lado && tramo.fin > lado)) ? lado : undefined;
}

/** Así no tapa el hueco que hay entre las dos columnas. */
export const recortarHasta = (lado: number, cabecera: Banda): Banda => ({
  ...cabecera,
  renglones: cabecera.renglones.map((renglon) => ({
    ...renglon,
    tramos: renglon.tramos.map((tramo) => (tramo.x < lado && tramo.fin > lado ? { ...tramo, x: lado } : tramo)),
  })),
});

export function juntarCeldas(celdas: readonly CeldaConRayas[], columna: number): CeldaConRayas[] {
  const [antes, suya] = [celdas[columna - 1]!, celdas[columna]!];
  return celdas.toSpliced(columna - 1, 2, { ...antes, fin: suya.fin, ancho: antes.ancho + suya.ancho });
}
