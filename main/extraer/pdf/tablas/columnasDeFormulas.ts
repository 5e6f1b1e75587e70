import { FUNCIONES } from "../formulas/juntarPiezas.ts";
import type { LineaDePdf } from "../renglones/linea.ts";
import { seguidas } from "./frases.ts";

const SIGUE = /^[=≈≃≅≤≥](?: |$)/;
const IGUALA = /\S ?[=≈≃≅≤≥]/;
/** «con u = x», y no «sen x = 0». */
const CON_PALABRAS = new RegExp(`\\p{L}{2,} \\p{L}{2,}|^(?!(?:${FUNCIONES}) )\\p{L}{2,} \\p{L}`, "u");

/** Lo más que separa dos renglones de una fórmula, con sus quebrados, y lo menos, dos columnas, en letras. */
const ENTRE_RENGLONES = 3.5;
const ENTRE_COLUMNAS = 1.2;
const A_SU_LADO = 1.2;

/**
 * Unos cálculos pueden ir en varias columnas, cada uno con sus renglones: «= 3 · 10^24» sigue a lo que tiene encima, y no a lo que
 * está a su izquierda. Se lee entera una columna y después la otra.
 */
export function leerPorColumnas(lineas: readonly LineaDePdf[]): readonly LineaDePdf[] {
  if (!lineas.some(({ texto }) => SIGUE.test(texto))) return lineas;
  const leidas: LineaDePdf[] = [];
  for (let i = 0; i < lineas.length;) {
    let hasta = i;
    while (hasta < lineas.length && sigueElCalculo(lineas, i, hasta)) hasta += 1;
    const columnas = enColumnas(lineas.slice(i, hasta));
    const sonCalculos =
      columnas.length > 1 &&
      columnas.every((columna, cual) => cual === 0 || vanALaPar(columnas[cual - 1]!, columna)) &&
      columnas.every(([primera]) => IGUALA.test(primera!.texto) && !SIGUE.test(primera!.texto)) &&
      columnas.slice(1).some((columna) => columna.some(({ texto }) => SIGUE.test(texto)));
    leidas.push(...(sonCalculos ? columnas.flat() : lineas.slice(i, Math.max(hasta, i + 1))));
    i = Math.max(hasta, i + 1);
  }
  return leidas;
}

function sigueElCalculo(lineas: readonly LineaDePdf[], desde: number, i: number): boolean {
  const { texto, y, tam, celda, paso } = lineas[i]!;
  const estaCerca = i === desde || lineas.slice(desde, i).some((otra) => Math.abs(otra.y - y) < ENTRE_RENGLONES * tam);
  const esFormula = /[^\p{L}\s.,;:]/u.test(texto) && !CON_PALABRAS.test(texto) && tam === lineas[desde]!.tam;
  return estaCerca && esFormula && celda === undefined && paso === null;
}

/** Un renglón corto entre dos fórmulas centradas no es otra columna: los de la más corta tienen todos alguno a su lado. */
function vanALaPar(una: readonly LineaDePdf[], otra: readonly LineaDePdf[]): boolean {
  const [corta, larga] = una.length < otra.length ? [una, otra] : [otra, una];
  return corta.every(({ y, tam }) => larga.some((linea) => Math.abs(linea.y - y) < A_SU_LADO * tam));
}

/** Cada una, de arriba abajo; el quebrado que se quedó aparte vuelve con su «=». */
function enColumnas(lineas: readonly LineaDePdf[]): readonly (readonly LineaDePdf[])[] {
  const columnas: LineaDePdf[][] = [];
  let borde = -Infinity;
  for (const linea of lineas.toSorted((una, otra) => una.x - otra.x)) {
    if (linea.x > borde + ENTRE_COLUMNAS * linea.tam) columnas.push([]);
    columnas.at(-1)!.push(linea);
    borde = Math.max(borde, linea.fin);
  }
  return columnas.map((columna) =>
    columna
      .toSorted((una, otra) => otra.y - una.y)
      .reduce<LineaDePdf[]>((puestas, linea) => {
        const anterior = puestas.at(-1);
        if (anterior && Math.abs(anterior.y - linea.y) < 0.3 * linea.tam) {
          puestas[puestas.length - 1] =
            anterior.x < linea.x ? seguidas(anterior, linea) : { ...seguidas(linea, anterior), y: anterior.y };
        } else puestas.push({ ...linea, ...SUELTA, ...(linea.enSuCaja && { enSuCaja: "empieza" }) });
        return puestas;
      }, []),
  );
}

/** Cada renglón de un cálculo va en el suyo. */
const SUELTA = { alLado: false, esDeIndice: true };
