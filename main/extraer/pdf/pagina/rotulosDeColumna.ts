import { MARCA, sePisan } from "../tablas/filas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";

const LARGO_DE_ROTULO = 40;

const esRotulo = ({ texto, paso, celda }: LineaDePdf): boolean =>
  /\p{L}{3}/u.test(texto) &&
  !MARCA.test(texto) &&
  texto.length < LARGO_DE_ROTULO &&
  paso === null &&
  celda === undefined;

/**
 * «Mitosis» y «Meiosis», uno al lado de otro, encima de dos listas que se pintan una detrás de otra: juntos no se sabría de
 * cuál es cada una, así que cada uno baja hasta la suya.
 */
export function bajarRotulos(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas = [...lineas];
  for (let i = 0; i < puestas.length; i++) {
    if (puestas[i]!.alLado || !esRotulo(puestas[i]!)) continue;
    for (let cual = i + 1; puestas[cual]?.alLado && esRotulo(puestas[cual]);) {
      const rotulo = puestas[cual]!;
      const hasta = finDeLaColumna(puestas, ultimoDelRenglon(puestas, i) + 1, rotulo);
      if (hasta === -1) break;
      puestas.splice(hasta, 0, { ...rotulo, alLado: false });
      puestas.splice(cual, 1);
    }
  }
  return puestas;
}

function ultimoDelRenglon(lineas: readonly LineaDePdf[], i: number): number {
  while (lineas[i + 1]?.alLado) i += 1;
  return i;
}

const esPunto = ({ texto }: LineaDePdf): boolean => /^[•▪◦●○■–-](?: |$)/.test(texto);

/**
 * «Características», al final de la columna izquierda, encabeza lo que va debajo de las dos: se pinta antes que la derecha, y
 * partiría la frase que pasa de una a otra.
 */
export function bajarEncabezados(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  const puestas = [...lineas];
  for (let i = 1; i < puestas.length; i++) {
    const hasta = loQueEncabeza(puestas, i);
    if (hasta === -1) continue;
    const [encabezado] = puestas.splice(i, 1);
    puestas.splice(hasta - 1, 0, encabezado!);
  }
  return puestas;
}

function loQueEncabeza(lineas: readonly LineaDePdf[], i: number): number {
  const [encima, rotulo, columna] = [lineas[i - 1]!, lineas[i]!, lineas[i + 1]];
  const { x, fin, y, tam, alLado } = rotulo;
  const estaALaDerecha = (otra: LineaDePdf) => otra.x > fin && otra.y > y + tam;
  if (!columna || alLado || !esRotulo(rotulo) || !estaALaDerecha(columna)) return -1;
  let hasta = i + 1;
  while (lineas[hasta] && estaALaDerecha(lineas[hasta]!)) hasta += 1;
  const debajo = lineas[hasta];
  if (!debajo || debajo.y >= y || Math.abs(debajo.x - x) > 2 * tam || debajo.fin < columna.x + 5 * tam) return -1;
  // «RNC», al margen de un programa y algo más abajo que su primer renglón, no encabeza el segundo.
  if (columna.x < debajo.x + tam) return -1;
  const hueco = y - debajo.y;
  return hueco < 1.6 * tam && encima.y - y > 1.5 * hueco && Math.abs(encima.x - x) < 2 * tam ? hasta : -1;
}

/** Dónde empieza la lista que hay debajo de un rótulo, si se pinta detrás de toda la de su izquierda. */
function finDeLaColumna(lineas: readonly LineaDePdf[], desde: number, rotulo: LineaDePdf): number {
  let hasta = desde;
  while (lineas[hasta] && lineas[hasta]!.fin < rotulo.x && lineas[hasta]!.y < rotulo.y) hasta += 1;
  const [anterior, siguiente, otra] = [lineas[hasta - 1], lineas[hasta], lineas[hasta + 1]];
  if (hasta === desde || !siguiente || ![lineas[desde]!, siguiente].every(esPunto)) return -1;
  const vuelveArriba = siguiente.y > anterior!.y + siguiente.tam / 2 && siguiente.y < rotulo.y;
  const fin = otra?.alLado ? otra.fin : siguiente.fin;
  return vuelveArriba && sePisan({ x: siguiente.x, fin }, rotulo) ? hasta : -1;
}
