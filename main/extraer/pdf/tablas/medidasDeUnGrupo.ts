import type { TrozoDeCelda } from "./enSuCelda.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";
import { escritosEn } from "./rejasEscritas.ts";

const MEDIDAS = 3;

interface Escrito {
  readonly y: number;
  readonly tam: number;
  readonly texto: string;
}

/**
 * «100 g», entre dos rayas y con ocho medidas al lado, sin ninguna entre ellas: es de las ocho, esté a la altura que esté. Sin
 * su sitio parecería de la suya y de las de debajo.
 */
export function conSusMedidas(reja: Reja, trozos: readonly TrozoDeCelda[]): Reja {
  const filas = [...Map.groupBy(reja.celdas, ({ fila }) => fila).values()];
  const grupos = filas.map((celdas) => medidasDe(celdas, trozos));
  if (!grupos.some((medidas) => medidas.length > 0)) return reja;
  let puestas = 0;
  const celdas = filas.flatMap((suyas, i) => {
    const [medidas, fila] = [grupos[i]!, puestas];
    puestas += Math.max(1, medidas.length);
    if (medidas.length === 0) return suyas.map((celda) => ({ ...celda, fila }));
    const [nombre, ...datos] = suyas as [CeldaConRayas, ...CeldaConRayas[]];
    const rayas = medidas.slice(1).map(({ y, tam }, j) => (medidas[j]!.y + y) / 2 + tam / 4);
    const lados = [nombre.arriba, ...rayas, nombre.abajo];
    const deDatos = medidas.flatMap((_, j) =>
      datos.map((celda) => ({ ...celda, fila: fila + j, arriba: lados[j]!, abajo: lados[j + 1]! })),
    );
    return [{ ...nombre, fila, alto: medidas.length }, ...deDatos];
  });
  return { ...reja, celdas };
}

/** Las de una fila con rayas, si todas sus columnas menos la del nombre llevan las mismas cifras, una debajo de otra. */
function medidasDe(celdas: readonly CeldaConRayas[], trozos: readonly TrozoDeCelda[]): readonly Escrito[] {
  const [nombre, ...datos] = celdas.map((celda) => renglonesDe(celda, trozos));
  const [medidas = []] = datos;
  const sonMedidas =
    celdas.every(({ alto }) => alto === 1) &&
    nombre?.length === 1 &&
    medidas.length >= MEDIDAS &&
    datos.every(
      (columna) =>
        columna.length === medidas.length &&
        columna.every(({ y, tam, texto }, i) => Math.abs(y - medidas[i]!.y) < 0.3 * tam && !/\p{L}{3}/u.test(texto)),
    );
  return sonMedidas ? medidas : [];
}

function renglonesDe(celda: CeldaConRayas, trozos: readonly TrozoDeCelda[]): readonly Escrito[] {
  const renglones: Escrito[] = [];
  const suyos = escritosEn(celda, trozos).map(({ str, transform }) => {
    return { y: transform[5]!, tam: transform[3]!, texto: str };
  });
  for (const uno of suyos.toSorted((a, b) => b.y - a.y)) {
    const anterior = renglones.at(-1);
    if (anterior && anterior.y - uno.y < 0.6 * anterior.tam) {
      renglones[renglones.length - 1] = { ...anterior, texto: `${anterior.texto} ${uno.texto}` };
    } else renglones.push(uno);
  }
  return renglones;
}
