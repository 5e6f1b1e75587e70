import { type Celda, separarCeldas, tablaMarkdown } from "./markdown.ts";
import { apuntarMedida, leerMedida, PASO } from "./programasDeRtf.ts";

/** Hasta dónde llega una celda, y si es el sitio que deja la de al lado o la de encima cuando se unen. */
export interface CeldaDeRtf {
  readonly hasta: number;
  readonly unidaA: "ninguna" | "lado" | "encima";
}

const UNIDAS = ["ninguna", "lado", "encima"] as const;
const FORMA = /\ufddd([\ue000-\ueeff])\ufddd([\ue000-\ue002])/g;

export const formaDeFila = (celdas: readonly CeldaDeRtf[]): string =>
  celdas
    .flatMap(({ hasta, unidaA }) => [Math.min(Math.max(Math.round(hasta / PASO), 0), 3000), UNIDAS.indexOf(unidaA)])
    .map(apuntarMedida)
    .join("");

export interface FilaDeRtf {
  readonly celdas: readonly string[];
  readonly forma: readonly CeldaDeRtf[];
}

export const leerForma = (renglon: string): readonly CeldaDeRtf[] =>
  [...renglon.matchAll(FORMA)].map(([, hasta, unida]) => ({
    hasta: leerMedida(hasta!),
    unidaA: UNIDAS[leerMedida(unida!)]!,
  }));

/** Con celdas unidas, lo que va detrás de ellas quedaría debajo de otra columna. */
export function tablaDeRtf(filas: readonly FilaDeRtf[]): string {
  const seConocen = filas.every(({ celdas, forma }) => celdas.length === forma.length);
  const hayUnidas =
    new Set(filas.map(({ celdas }) => celdas.length)).size > 1 ||
    filas.some(({ forma }) => forma.some(({ unidaA }) => unidaA !== "ninguna"));
  return tablaMarkdown(seConocen && hayUnidas ? separarCeldas(colocar(filas)) : filas.map(({ celdas }) => celdas));
}

function colocar(filas: readonly FilaDeRtf[]): Celda[][] {
  const bordes = [...new Set(filas.flatMap(({ forma }) => forma.map(({ hasta }) => hasta)))].toSorted((a, b) => a - b);
  const columnaDe = new Map(bordes.map((borde, i) => [borde, i + 1]));
  /** La última celda que empieza en cada columna, que crece con las de debajo que se le unen. */
  const abiertas = new Map<number, { texto: string; ancho: number; alto: number }>();
  return filas.map(({ celdas, forma }) => {
    const fila: { texto: string; ancho: number; alto: number }[] = [];
    let desde = 0;
    for (const [i, { hasta, unidaA }] of forma.entries()) {
      const ancho = Math.max(0, columnaDe.get(hasta)! - desde);
      const deEncima = unidaA === "encima" ? abiertas.get(desde) : undefined;
      if (deEncima) deEncima.alto += 1;
      else if (unidaA === "lado" && fila.length > 0) fila.at(-1)!.ancho += ancho;
      else if (ancho > 0) {
        const celda = { texto: celdas[i]!, ancho, alto: 1 };
        fila.push(celda);
        abiertas.set(desde, celda);
      }
      desde += ancho;
    }
    return fila;
  });
}
