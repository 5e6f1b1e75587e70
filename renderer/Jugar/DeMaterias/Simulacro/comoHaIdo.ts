/*
 * Turns the questions and the student's own points into rows, and adds those rows up as a whole or
 * by syllabus section. A null mark means unmarked and is kept apart from 0 all the way through.
 */
import type { PreguntaReal } from "../../../../bridge/contrato/materias.ts";
import { type ComoQuedo, comoQuedo } from "../../../../comun/materias/nota.ts";

export type EstadoDePuntuacion = ComoQuedo | "sin_puntuar";

interface FilaDelSimulacro {
  readonly id: string;
  readonly seccion: string;
  readonly maximo: number;
  readonly puntos: number | null;
  readonly estado: EstadoDePuntuacion;
}

/**
 * Removes binary drift from the sums: 0.1 + 0.2 comes out as 0.3.
 */
const enCentesimas = (n: number) => Math.round(n * 100) / 100;

export const filasDelSimulacro = (
  preguntas: readonly Pick<PreguntaReal, "id" | "secciones" | "puntos">[],
  puntos: Readonly<Record<string, number>>,
): FilaDelSimulacro[] =>
  preguntas.map(({ id, secciones, puntos: maximo }) => {
    // Uses ?? so that a mark of 0 survives; only a missing entry becomes null.
    const suyos = puntos[id] ?? null;
    return {
      id,
      seccion: secciones[0] ?? "",
      maximo,
      puntos: suyos,
      estado: suyos === null ? "sin_puntuar" : comoQuedo(suyos, maximo),
    };
  });

/** Sólo de las puntuadas: las demás no cuentan, ni como cero. */
export function sumarPuntos(filas: readonly FilaDelSimulacro[]) {
  const puntuadas = filas.filter(({ puntos }) => puntos !== null);
  const sumar = (cuanto: (fila: FilaDelSimulacro) => number) =>
    enCentesimas(puntuadas.reduce((suma, fila) => suma + cuanto(fila), 0));
  return {
    preguntas: filas.length,
    puntuadas: puntuadas.length,
    suma: sumar(({ puntos }) => puntos ?? 0),
    deCuanto: sumar(({ maximo }) => maximo),
  };
}

/** El 1.2 va antes que el 1.10. */
export function sumasPorApartado(filas: readonly FilaDelSimulacro[]) {
  // Compares the parts as whole numbers: "1.2" gives 1002 and "1.10" gives 1010, whereas read as
  // decimals 1.10 would come first. It holds while the second part stays below 1000. An empty
  // section gives 0 and goes to the front.
  const orden = (seccion: string) => {
    const [bloque = 0, apartado = 0] = seccion.split(".").map(Number);
    return bloque * 1000 + apartado;
  };
  return [...Map.groupBy(filas, ({ seccion }) => seccion)]
    .map(([seccion, suyas]) => ({ seccion, ...sumarPuntos(suyas) }))
    .toSorted((a, b) => orden(a.seccion) - orden(b.seccion));
}
