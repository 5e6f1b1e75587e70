import type { Raya } from "../dibujos/trazados.ts";
import type { Columna } from "./filas.ts";
import { A_MEDIAS, cabia, EN_MINUSCULA } from "./filasDeRenglones.ts";
import { type Banda, enColumna, entre, escritoEn, type Renglon } from "./renglonesDeTabla.ts";

/** Una cosa sola, escrita a media altura de varias filas seguidas, que vale para todas. */
interface Comun {
  readonly columna: Columna;
  readonly desde: number;
  readonly hasta: number;
}

/** Varias filas seguidas, con lo que hay en ellas que es de más de una. */
export interface Grupo {
  readonly filas: readonly Banda[];
  readonly comunes: readonly Comun[];
}

interface GrupoConSitio extends Pick<Grupo, "comunes"> {
  readonly filas: readonly Raya[];
}

/** Lo que ocupa una celda de la fila `i` de su grupo, o nada si es la de más arriba, que sigue en ella. */
export function sitioEnGrupo({ filas, comunes }: GrupoConSitio, columna: Columna, i: number) {
  const { arriba, abajo } = filas[i]!;
  const comun = comunes.find((una) => una.columna === columna && i >= una.desde && i < una.hasta);
  if (!comun) return { arriba, abajo, alto: 1 };
  const { desde, hasta } = comun;
  return i === desde ? { arriba, abajo: filas[hasta - 1]!.abajo, alto: hasta - desde } : null;
}

/** La clase de dos horas de un horario: va sola, justo en medio de dos filas que en su columna no llevan nada. */
export function agruparPorLoDeEnMedio(banda: Banda, columnas: readonly Columna[]): Grupo[] | null {
  const [deNombres, ...demas] = columnas;
  const conNombre = banda.renglones.filter((uno) => enColumna(uno, deNombres!).length > 0);
  const entreFilas = banda.renglones.filter((uno) => !conNombre.includes(uno));
  const saltos = conNombre.slice(1).map(({ y }, i) => conNombre[i]!.y - y);
  const { tam } = banda.renglones[0]!;
  const vanALaPar = saltos.length > 1 && Math.max(...saltos) - Math.min(...saltos) < 0.1 * tam;
  if (!vanALaPar || !entreFilas[0]) return null;
  const comunes = entreFilas.flatMap((renglon) => {
    const desde = conNombre.findIndex(({ y }, i) => {
      return Math.abs((y + (conNombre[i + 1]?.y ?? -Infinity)) / 2 - renglon.y) < 0.1 * tam;
    });
    return demas.flatMap((columna) => {
      return enColumna(renglon, columna).length > 0 ? [{ columna, desde, hasta: desde + 2 }] : [];
    });
  });
  const estanSolas = comunes.every(({ columna, desde, hasta }) => {
    return desde >= 0 && conNombre.slice(desde, hasta).every((fila) => enColumna(fila, columna).length === 0);
  });
  return estanSolas ? [{ filas: comoFilas(banda, conNombre), comunes }] : null;
}

/** «Sólo hace falta si se especi-» y, en la fila de debajo, «fica otro»: una explicación, escrita una vez al lado de varias cosas. */
export const frasesDeVarias = (filas: readonly Banda[], [, ...demas]: readonly Columna[]): Comun[] =>
  demas.flatMap((columna) => {
    const sigue = filas.map(({ renglones: [primero] }, i) => {
      const encima = i > 0 && escritoEn(filas[i - 1]!.renglones.at(-1)!, columna);
      const suyo = escritoEn(primero!, columna);
      const faltaAlgo = encima && !/[.:;!?]\s*$/.test(encima.texto);
      return faltaAlgo && suyo && EN_MINUSCULA.test(suyo.texto) && !cabia(suyo, encima, columna);
    });
    return filas.flatMap((_, desde) => {
      if (sigue[desde] || !sigue[desde + 1]) return [];
      const cuantas = sigue.slice(desde + 1).findIndex((una) => !una);
      const hasta = cuantas === -1 ? filas.length : desde + 1 + cuantas;
      const estaPartida = filas.slice(desde, hasta - 1).some(({ renglones }) => {
        return /\S \S*\p{Ll}{2}-\s*$/u.test(escritoEn(renglones.at(-1)!, columna)!.texto);
      });
      return estaPartida ? [{ columna, desde, hasta }] : [];
    });
  });

const comoFilas = (banda: Banda, renglones: readonly Renglon[]): Banda[] =>
  renglones.map((renglon, i) => ({
    ...banda,
    renglones: [renglon],
    arriba: i === 0 ? banda.arriba : entre(renglones[i - 1]!, renglon),
    abajo: renglones[i + 1] ? entre(renglon, renglones[i + 1]!) : banda.abajo,
  }));

/**
 * «Mamíferos», en medio de «perro», «gato» y «ballena». Cada nombre está justo en medio de sus filas, así que la primera y
 * él dicen cuál es la última. Nada si no hay ninguno que sea de varias.
 */
export function agruparPorNombre(banda: Banda, columnas: readonly Columna[]): Grupo[] | null {
  const escritosEn = (columna: Columna) => banda.renglones.filter((uno) => enColumna(uno, columna).length > 0);
  const nombres = escritosEn(columnas[0]!);
  // Si hay uno en el primer renglón, y ninguno entre dos, lo que los sigue puede ser de su misma fila.
  const estanEnUnaFila = nombres.every((nombre) => columnas.slice(1).some((una) => enColumna(nombre, una).length > 0));
  if (nombres[0] === banda.renglones[0] && estanEnUnaFila) return null;
  for (const columna of columnas.slice(1).toReversed()) {
    const renglones = escritosEn(columna);
    // Más juntos van un numerador y su denominador.
    const sonFilas = renglones.every(({ y, tam }, i) => i === 0 || renglones[i - 1]!.y - y > 0.9 * tam);
    const grupos = sonFilas && renglones.length > nombres.length ? repartir(renglones, nombres) : null;
    const filas = comoFilas(banda, renglones);
    const conComunes = grupos?.flatMap(([desde, hasta]) => {
      const suyas = filas.slice(desde, hasta);
      const comunes = buscarComunes(suyas, banda.renglones, columnas);
      const [primera, ultima] = [0, suyas.length];
      return comunes
        ? [{ filas: suyas, comunes: comunes.map((una) => ({ columna: una, desde: primera, hasta: ultima })) }]
        : [];
    });
    if (conComunes && conComunes.length === grupos!.length) return conComunes;
  }
  return null;
}

const medioDe = (renglones: readonly Renglon[]) => (renglones[0]!.y + renglones.at(-1)!.y) / 2;

/** Desde qué fila y hasta cuál es cada nombre. */
function repartir(filas: readonly Renglon[], nombres: readonly Renglon[]): [number, number][] | null {
  const grupos: [number, number][] = [];
  let desde = 0;
  for (const { y, tam } of nombres) {
    const primera = desde;
    const hasta = filas.findIndex((_, i) => i >= primera && medioDe(filas.slice(primera, i + 1)) < y + 0.3 * tam) + 1;
    if (hasta === 0 || medioDe(filas.slice(primera, hasta)) < y - 0.3 * tam) return null;
    grupos.push([primera, hasta]);
    desde = hasta;
  }
  return desde === filas.length ? grupos : null;
}

/** Cada columna lleva algo en las filas del grupo, o una sola cosa en medio de todas. */
function buscarComunes(
  filas: readonly Banda[],
  renglones: readonly Renglon[],
  columnas: readonly Columna[],
): Columna[] | null {
  const suyas = filas.flatMap((fila) => fila.renglones);
  const { tam } = suyas[0]!;
  const dentro = renglones.filter(({ y }) => y + tam / 4 < filas[0]!.arriba && y + tam / 4 > filas.at(-1)!.abajo);
  const comunes: Columna[] = [];
  for (const columna of columnas) {
    const escritos = dentro.filter((renglon) => enColumna(renglon, columna).length > 0);
    const vanEnSuFila = escritos.every((renglon) => suyas.includes(renglon));
    if (vanEnSuFila && (filas.length === 1 || escritos.length !== 1)) continue;
    const vaEnMedio = Math.abs(medioDe(escritos) - medioDe(suyas)) < 0.3 * tam;
    // Una sola, a la altura de la primera o de la última, es de su fila, y a las demás les falta la suya.
    if (vanEnSuFila && !vaEnMedio) continue;
    if (!vaEnMedio) return null;
    comunes.push(columna);
  }
  const propias = columnas.filter((columna) => !comunes.includes(columna));
  return filas.length === 1 || (comunes[0] === columnas[0] && sonDatos(suyas, propias)) ? comunes : null;
}

/** «1.915 €» o «0,97»: entera, y no el principio de otra más larga. */
const CANTIDAD = /^\s*[−-]?[\d.]+(?:,\d+|(?:,\d+)?\s*[%€$])\s*$/;

/** Con un nombre a media altura también van los renglones de una frase. */
function sonDatos(filas: readonly Renglon[], columnas: readonly Columna[]): boolean {
  const escritos = columnas.map((columna) => ({
    columna,
    tramos: filas.flatMap((renglon) => escritoEn(renglon, columna) ?? []),
  }));
  const hayFrase = escritos.some(({ tramos: [primero, ...demas] }) => {
    return /^\p{Lu}/u.test(primero?.texto ?? "") && demas.some(({ texto }) => EN_MINUSCULA.test(texto));
  });
  const hayAlgoAMedias = escritos.some(({ tramos }) => tramos.slice(0, -1).some(({ texto }) => A_MEDIAS.test(texto)));
  // Un renglón que no cabía en el de encima suele llevar varias palabras.
  const sonSueltas = escritos.every(({ tramos }) => tramos.every(({ texto }) => !/\S\s+\S/.test(texto)));
  // Dos renglones de cifras en una sola columna pueden ser un número largo, o dos: «de −32768» y «a 32767».
  const esFormula = filas.length > 2 || columnas.length > 1;
  const cabian = escritos.some(({ columna, tramos }) =>
    tramos
      .slice(1)
      .some((tramo, i) => (esFormula && !/\p{L}{3}/u.test(tramo.texto)) || cabia(tramo, tramos[i]!, columna)),
  );
  const sonCantidades = escritos.every(({ tramos }) => tramos.every(({ texto }) => CANTIDAD.test(texto)));
  // «Insectos | Mantis» y, debajo, «Arácnidos | Araña tigre»: una frase no sigue con mayúscula en todas a la vez.
  const empiezanTodas =
    columnas.length > 1 && escritos.every(({ tramos }) => tramos.every(({ texto }) => /^\s*[\p{Lu}\d]/u.test(texto)));
  return !hayFrase && !hayAlgoAMedias && (sonSueltas || cabian || sonCantidades || empiezanTodas);
}
