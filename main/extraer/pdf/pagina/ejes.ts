import { sePisan } from "../tablas/filas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { acabaLaFrase } from "../renglones/frase.ts";
import type { Trozo } from "../trozo.ts";

/** En una lista, los puntos van en unas pocas columnas. */
const COLUMNAS_DE_PUNTOS = 10;

/**
 * Los puntos de una gráfica, que R escribe como letras, no dicen nada, y parecerían los de una lista. Los que van en un renglón
 * escrito, como los redondeles de «V ○ F ○», no son suyos.
 */
export function quitarNube<T extends Trozo>(trozos: readonly T[]): readonly T[] {
  const puntos = new Set(trozos.filter(({ str }) => /^\s*[●○][●○\s]*$/.test(str)));
  if (puntos.size <= COLUMNAS_DE_PUNTOS) return trozos;
  const renglones = new Set(trozos.flatMap(({ str, transform }) => (/\p{L}/u.test(str) ? [transform[5]!] : [])));
  const sueltos = [...puntos].filter(({ transform }) => !renglones.has(transform[5]!));
  const columnas = new Set(sueltos.map(({ transform }) => Math.round(transform[4]!)));
  return columnas.size > COLUMNAS_DE_PUNTOS ? trozos.filter((trozo) => !puntos.has(trozo)) : trozos;
}

/** Otros programas ponen en cada punto una raya, una cruz o unas tijeras: el mismo signo, solo en muchísimos renglones. */
const MARCA_DE_PUNTO = /^([−–|+*∗△▽◇✁])(?:\s*\1)*$/u;
const RENGLONES_DE_UNA_NUBE = 20;

/** En un programa, una raya o un asterisco solos en su renglón son suyos. */
const esMarca = ({ texto, paso }: LineaDePdf): boolean => paso === null && MARCA_DE_PUNTO.test(texto);

export function quitarMarcas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const renglones = [...Map.groupBy(lineas, ({ y }) => y).values()].filter((renglon) => renglon.every(esMarca));
  const deCadaSigno = Map.groupBy(renglones, ([linea]) => linea!.texto[0]);
  const nubes = [...deCadaSigno.values()].filter(({ length }) => length >= RENGLONES_DE_UNA_NUBE);
  const sobran = new Set(nubes.flat(2));
  return sobran.size > 0 ? lineas.filter((linea) => !sobran.has(linea)) : lineas;
}

export const NUMERO = /^[−-]?\d+(?:[.,]\d+)?$/;
export const NUMEROS_DE_UN_EJE = 3;

/** Los números de un eje vertical, cada uno a la altura de lo que vale, se leen seguidos y no un párrafo cada uno. */
export function juntarEjes(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const juntas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length; i++) {
    let hasta = i;
    while (esDelEje(lineas, i, hasta)) hasta += 1;
    const eje = lineas.slice(i, hasta);
    if (eje.length >= NUMEROS_DE_UN_EJE) {
      juntas.push({ ...eje.at(-1)!, texto: eje.map(({ texto }) => texto).join(" "), paso: null });
      i = hasta - 1;
    } else juntas.push(lineas[i]!);
  }
  return juntas;
}

export const valorDe = ({ texto }: LineaDePdf): number => Number.parseFloat(texto.replace("−", "-").replace(",", "."));

/**
 * Si esta línea sigue el eje que empieza en otra: por lo que sube el segundo número se sabe dónde van los demás. Los que crecen
 * hacia abajo, de renglón en renglón, son las respuestas de un test si llevan encima su pregunta, y no el rótulo de una leyenda.
 */
function esDelEje(lineas: readonly LineaDePdf[], desde: number, i: number): boolean {
  const [primera, segunda, linea] = [lineas[desde]!, lineas[desde + 1]!, lineas[i]];
  const estaSuelta = linea && !linea.alLado && !lineas[i + 1]?.alLado && linea.celda === undefined;
  if (!estaSuelta || !NUMERO.test(linea.texto) || !sePisan(linea, primera)) return false;
  if (i < desde + 2) return true;
  const cadaUno = (segunda.y - primera.y) / (valorDe(segunda) - valorDe(primera));
  if (cadaUno < 0 && Math.abs(segunda.y - primera.y) < 2 * linea.tam) {
    const deEncima = lineas.findLast(({ texto }, j) => j < desde && !NUMERO.test(texto));
    if (deEncima && acabaLaFrase(deEncima)) return false;
  }
  return Math.abs(primera.y + cadaUno * (valorDe(linea) - valorDe(primera)) - linea.y) < 0.5 * linea.tam;
}
