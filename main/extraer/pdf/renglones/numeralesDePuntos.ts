import type { Pieza } from "../formulas/pieza.ts";

const SON_PUNTOS = /^•(?: ?•)*\s*$/;
/** Lo que separa dos filas, en letras: los puntos de una lista no van más juntos que sus renglones. */
const ENTRE_FILAS = 0.8;

const vaDebajo = (una: Pieza | undefined, otra: Pieza): boolean =>
  una !== undefined &&
  SON_PUNTOS.test(una.texto) &&
  SON_PUNTOS.test(otra.texto) &&
  Math.abs(una.x - otra.x) < 0.1 * otra.tam &&
  una.y > otra.y &&
  una.y - otra.y < ENTRE_FILAS * otra.tam;

/** Lo que puede apartarse de su número el nombre que lleva al lado, en letras. */
const HASTA_SU_NOMBRE = 3;

const esSuNombre = (nombre: Pieza | undefined, filas: readonly Pieza[]): nombre is Pieza => {
  const [primera, ultima] = [filas[0]!, filas.at(-1)!];
  if (!nombre || !SON_PUNTOS.test(primera.texto) || !/^\p{L}/u.test(nombre.texto)) return false;
  const { x, y, tam } = nombre;
  const hueco = x - Math.max(...filas.map(({ fin }) => fin));
  return hueco > 0 && hueco < HASTA_SU_NOMBRE * tam && y < primera.y + 0.1 * tam && y > ultima.y - 0.5 * tam;
};

/**
 * Los números aztecas y mayas son puntos, en filas de cinco y unos encima de otros: «∙∙∙∙∙ ∙∙∙» es un 8, y no varios puntos de una
 * lista. Cada uno va en el renglón de su nombre, y en su misma celda.
 */
export function juntarNumerales(piezas: readonly Pieza[]): readonly Pieza[] {
  if (!piezas.some((pieza, i) => vaDebajo(piezas[i - 1], pieza))) return piezas;
  const grupos: Pieza[][] = [];
  for (const [i, pieza] of piezas.entries()) {
    if (vaDebajo(piezas[i - 1], pieza)) grupos.at(-1)!.push(pieza);
    else grupos.push([pieza]);
  }
  const nombres = grupos.map((filas, i) => {
    const nombre = grupos[i + 1]?.[0];
    return esSuNombre(nombre, filas) ? nombre : undefined;
  });
  // Un punto solo es un 1 si en su renglón hay otros números.
  const deVarias = nombres.filter((nombre, i) => nombre && grupos[i]!.length > 1);
  const sonNumeros = nombres.map((nombre) =>
    deVarias.some((otro) => nombre && Math.abs(nombre.y - otro!.y) < 0.1 * nombre.tam),
  );
  return grupos.flatMap((filas, i) => {
    const nombre = nombres[i];
    if (sonNumeros[i - 1] && nombres[i - 1] === filas[0]) return filas.slice(1);
    if (!nombre || !sonNumeros[i]) return filas;
    const cuantos = filas.reduce((suma, { texto }) => suma + texto.split("•").length - 1, 0);
    const texto = "∙".repeat(cuantos).replace(/∙{5}(?=∙)/g, "$& ");
    return [{ ...nombre, texto: `${texto} ${nombre.texto}`, x: filas[0]!.x }];
  });
}
