import { finDe, porRenglones, type Trozo, TROZOS_DE_UNA_PAGINA, xDe, yDe } from "../trozo.ts";
import { HOLGURA } from "./entreRayas.ts";
import { ES_CIFRA } from "./filas.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";

const COLUMNAS = 3;

/** Lo que hay entre el final de una cifra y el principio de la columna siguiente, que es lo mismo en todas. */
const MARGEN = 4;
const IGUALES = 0.15;

/**
 * Una hoja de cálculo sin rayas: los nombres de sus columnas empiezan a la izquierda, y las cifras acaban a la derecha, así que
 * una nota puede no ir debajo de su nombre, y sí al lado del siguiente. Cada columna acaba donde empieza el nombre de la otra.
 */
export function hojasDeCalculo(trozos: readonly Trozo[]): readonly Reja[] {
  if (trozos.length > TROZOS_DE_UNA_PAGINA) return [];
  const renglones = porRenglones(trozos, 0.5);
  const hojas: Reja[] = [];
  for (let i = 0; i < renglones.length; i++) {
    const lados = ladosDe(renglones, i);
    if (!lados) continue;
    const hasta = dondeAcaba(renglones, i, lados);
    if (renglones.slice(i + 1, hasta).some((fila) => llevaEscala(fila, lados))) continue;
    hojas.push(rejaDeHoja(renglones.slice(i, hasta), lados));
    i = hasta - 1;
  }
  return hojas;
}

/** Dónde empieza cada columna, si este renglón lleva sus nombres. */
function ladosDe(renglones: readonly (readonly Trozo[])[], i: number): readonly number[] | null {
  const nombres = renglones[i]!;
  if (nombres.length < COLUMNAS || nombres.some(({ str }) => !/\p{L}/u.test(str))) return null;
  // En un renglón justificado, cada palabra puede llegar en su trozo, pero ninguna va lejos de las de al lado.
  const vaSeparado = (nombre: Trozo, j: number) => j > 0 && xDe(nombre) - finDe(nombres[j - 1]!) > nombre.transform[3]!;
  if (!nombres.some(vaSeparado)) return null;
  // Los subíndices de una matriz, más pequeños que sus ceros, también van en un renglón.
  const cifras = renglones
    .slice(i + 1, i + 1 + FILAS_QUE_SE_MIRAN)
    .flatMap((suyos) => suyos.filter((uno) => esCifra(uno) && uno.transform[3]! < 1.2 * nombres[0]!.transform[3]!));
  const margenes = nombres.slice(1).flatMap((nombre) => {
    const suyos = cifras.map((cifra) => xDe(nombre) - finDe(cifra)).filter((lejos) => lejos > 0.5 && lejos < MARGEN);
    return suyos.length > 1 && Math.max(...suyos) - Math.min(...suyos) < IGUALES ? [suyos[0]!] : [];
  });
  const [margen] = margenes;
  const esElMismo = (uno: number) => Math.abs(uno - margen!) < IGUALES;
  return margenes.length > 1 && margenes.every(esElMismo) ? nombres.map((nombre) => xDe(nombre) - margen! / 2) : null;
}

const FILAS_QUE_SE_MIRAN = 8;

/** «0   50   100», debajo de cada nombre: son gráficas puestas en fila, con los números de sus ejes. */
const llevaEscala = (fila: readonly Trozo[], lados: readonly number[]): boolean =>
  lados.some((lado, i) => {
    const suyas = fila.filter((trozo) => xDe(trozo) > lado && xDe(trozo) < (lados[i + 1] ?? Infinity));
    return suyas.length > 2 && suyas.every(esCifra);
  });

/** Las filas van siempre a lo mismo, y ninguna empieza más a la izquierda que la primera columna. */
function dondeAcaba(renglones: readonly (readonly Trozo[])[], i: number, [izquierda]: readonly number[]): number {
  const paso = yDe(renglones[i]![0]!) - yDe(renglones[i + 1]![0]!);
  const hasta = renglones.findIndex((suyos, j) => {
    if (j <= i) return false;
    const salto = yDe(renglones[j - 1]![0]!) - yDe(suyos[0]!);
    // El total puede ir detrás de una fila en blanco.
    const esElTotal = Math.abs(salto - 2 * paso) < 0.1 * paso && suyos.length > 1 && suyos.slice(1).every(esCifra);
    return (salto > 1.5 * paso && !esElTotal) || xDe(suyos[0]!) < izquierda!;
  });
  return hasta === -1 ? renglones.length : hasta;
}

function rejaDeHoja(filas: readonly (readonly Trozo[])[], lados: readonly number[]): Reja {
  const fin = Math.max(...filas.flat().map(finDe)) + HOLGURA;
  const arriba = yDe(filas[0]![0]!) + filas[0]![0]!.transform[3]!;
  const alturas = filas.map((fila, i) => {
    const [y, debajo] = [fila, filas[i + 1]].map((una) => una && yDe(una[0]!));
    return debajo === undefined ? y! - 0.4 * fila[0]!.transform[3]! : debajo + 0.8 * fila[0]!.transform[3]!;
  });
  const celdas = filas.flatMap((_, fila) =>
    lados.map((x, columna): CeldaConRayas => {
      const sitio = { arriba: alturas[fila - 1] ?? arriba, abajo: alturas[fila]! };
      return { ...sitio, fila, columna, ancho: 1, alto: 1, x, fin: lados[columna + 1] ?? fin };
    }),
  );
  return { x: lados[0]!, fin, arriba, abajo: alturas.at(-1)!, celdas, conHuecos: true };
}

const esCifra = ({ str }: Trozo): boolean => ES_CIFRA.test(str.trim());
