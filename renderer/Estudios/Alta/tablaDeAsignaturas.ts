/** Los de la columna de los nombres. Un plan de estudios los lleva a la vez: cada módulo, con sus materias y asignaturas. */
const ROTULOS_DE_LOS_NOMBRES = [/^asignaturas?$/i, /^(?:nombre|denominaci[oó]n)$/i, /^materias?$/i, /^m[oó]dulos?$/i];
/** El que hay encima de las de cada curso. */
const ROTULO_DE_UN_CURSO = /^\S+ (?:curso|a[nñ]o|semestre|cuatrimestre)$/i;
const esUnRotulo = (celda: string) =>
  [ROTULO_DE_UN_CURSO, ...ROTULOS_DE_LOS_NOMBRES].some((rotulo) => rotulo.test(celda));

const CODIGO_O_CREDITOS = /^(?:[A-Z]{0,4}-?\d{3,}[A-Z]?|\d+(?:[.,]\d+)?\s*(?:ECTS|cr[eé]ditos?)?)$/i;
/** El número o la viñeta de una lista copiada de un documento, que van separados del nombre como en una tabla. */
const MARCA_DE_LISTA = /^(?:\P{L}*|o|\p{L}[.)])$/u;

/**
 * Copiada de la web de la facultad, la lista es una tabla, con el código, los créditos y el tipo: sólo valen los nombres. Si
 * nada dice cuál es su columna, se queda todo: lo que sobra se quita de un vistazo, y lo que falta no se echa de menos.
 */
export function quedarseConLosNombres(lineas: readonly string[]): readonly string[] {
  if (!lineas.some((linea) => linea.includes("\t"))) return lineas;
  const filas = lineas.map((linea) => linea.split("\t").map((celda) => celda.trim()));
  const suyas = columnasDeLosNombres(filas.filter((celdas) => celdas.filter((celda) => celda !== "").length > 1));
  return filas
    .flatMap((celdas) => {
      if (celdas.length === 1) return celdas;
      return suyas.length > 0
        ? suyas.map((columna) => celdas[columna] ?? "")
        : celdas.filter((celda) => !MARCA_DE_LISTA.test(celda));
    })
    .filter((celda) => !esUnRotulo(celda));
}

/** Son varias si el rótulo se repite, como con un cuatrimestre al lado del otro. Ninguna, si no se sabe. */
function columnasDeLosNombres(filas: readonly (readonly string[])[]): readonly number[] {
  const columnas = Array.from({ length: Math.max(0, ...filas.map(({ length }) => length)) }, (_, i) =>
    filas.map((celdas) => celdas[i] ?? "").filter((celda) => celda !== ""),
  );
  const cuales = (vale: (celdas: readonly string[]) => boolean) =>
    columnas.flatMap((celdas, i) => (vale(celdas) ? [i] : []));
  for (const rotulo of ROTULOS_DE_LOS_NOMBRES) {
    const suyas = cuales(
      (celdas) => celdas.some((celda) => rotulo.test(celda)) && celdas.some((celda) => !esUnRotulo(celda)),
    );
    if (suyas.length > 0) return suyas;
  }
  // El rótulo de encima, que puede ir en cada curso, no es un código.
  const deTexto = cuales(
    (celdas) => celdas.filter((celda) => CODIGO_O_CREDITOS.test(celda)).length * 2 < celdas.length,
  );
  if (cuales((celdas) => celdas.length > 0).length === deTexto.length) return [];
  // El tipo o el profesor se repiten en muchas filas, o van detrás.
  const distintas = (columna: number) => new Set(columnas[columna]).size;
  const masVariada = Math.max(...deTexto.map(distintas));
  return deTexto.filter((columna) => distintas(columna) === masVariada).slice(0, 1);
}
