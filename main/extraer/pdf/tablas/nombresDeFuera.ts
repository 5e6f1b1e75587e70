import type { Trozo } from "../trozo.ts";
import type { CeldaConRayas, Reja } from "./rejas.ts";
import { juntarEnRenglones, type Renglon } from "./renglonesDeTabla.ts";

/** Más lejos de la tabla no están los nombres que lleva fuera de sus rayas. */
const FUERA = 2.5;

export const ponerEncima = (reja: Reja, columnas: readonly CeldaConRayas[], arriba: number): Reja => ({
  ...reja,
  arriba,
  celdas: [
    ...columnas.map((celda) => ({ ...celda, alto: 1, abajo: reja.arriba, arriba })),
    ...reja.celdas.map((celda) => ({ ...celda, fila: celda.fila + 1 })),
  ],
});

/** En una tabla de dos entradas, los nombres de las filas y de las columnas pueden ir fuera de las rayas, y los totales también. */
export function conSusNombres(reja: Reja, trozos: readonly Trozo[]): Reja {
  const columnas = reja.celdas.filter(({ fila }) => fila === 0);
  const filas = reja.celdas.filter(({ columna }) => columna === 0);
  const renglonesEntre = (abajo: number, arriba: number) => {
    // Más a la derecha puede haber otra tabla, con sus filas a otra altura.
    const suyos = trozos.filter(({ str, transform: [, , , tam = 0, x = 0, y = 0] }) => {
      return str.trim() && y + tam / 4 > abajo && y + tam / 4 < arriba && x < reja.fin + FUERA * tam;
    });
    return suyos[0] ? juntarEnRenglones(suyos) : [];
  };
  const escritos = filas.map(({ abajo, arriba }) => renglonesEntre(abajo, arriba));
  const tam = escritos[0]![0]?.tam ?? 0;
  // Lo que son las filas, centrado entre ellas a la izquierda de sus nombres, no es otro renglón.
  const deFilas = escritos.map((renglones) =>
    renglones.filter(({ tramos }) => tramos.some(({ fin }) => fin > reja.x - FUERA * tam)),
  );
  const pegado = renglonesEntre(reja.arriba, reja.arriba + 1.2 * tam).at(-1);
  const encima = pegado ?? renglonesEntre(reja.arriba, reja.arriba + FUERA * tam).at(-1);
  const estanTodos = ({ tramos }: Renglon) =>
    columnas.every(({ x, fin }, i) => {
      const cuantos = tramos.filter((tramo) => tramo.x > x && tramo.fin < fin).length;
      // La columna con los nombres de las filas no siempre lleva el suyo.
      return cuantos === 1 || (i === 0 && cuantos === 0 && columnas.length > 2);
    });
  if (reja.celdas.length !== filas.length * columnas.length) return reja;
  // Hay webs que no ponen rayas de pie entre los nombres: la fila que cruza la tabla por encima no es entonces su título.
  if (reja.techo !== undefined && renglonesEntre(reja.arriba, reja.techo).some(estanTodos)) {
    return ponerEncima(reja, columnas, reja.techo);
  }
  if (!encima || !estanTodos(encima)) return reja;
  const [izquierda, derecha] = [
    deFilas.map(([renglon]) => renglon?.tramos.findLast(({ fin }) => fin < reja.x && fin > reja.x - FUERA * tam)),
    deFilas.map(([renglon]) => renglon?.tramos.find(({ x }) => x > reja.fin && x < reja.fin + FUERA * tam)),
  ];
  // Una cabecera con su fondo de color puede ir sin rayas, pegada a la primera fila.
  if (pegado && izquierda.every((nombre) => !nombre)) return ponerEncima(reja, columnas, encima.y + encima.tam);
  if (deFilas.some((renglones) => renglones.length !== 1) || izquierda.includes(undefined)) return reja;
  const nombres = Math.min(...izquierda.map((nombre) => nombre!.x)) - 1;
  const deTodas = escritos.flatMap((renglones) =>
    renglones.flatMap(({ tramos }) => tramos.filter(({ fin }) => fin < nombres && fin > nombres - FUERA * tam)),
  );
  const loQueSon = deTodas.length === 1 ? [deTodas[0]!.x - 1] : [];
  const fin = derecha.includes(undefined) ? reja.fin : Math.max(...derecha.map((total) => total!.fin)) + 1;
  const deColumnas = columnas.map((columna) => columna.x);
  const lados = [...loQueSon, nombres, ...deColumnas, reja.fin, ...(fin > reja.fin ? [fin] : [])];
  const arriba = encima.y + tam;
  const celdas = [{ abajo: reja.arriba, arriba }, ...filas].flatMap((sitio, fila) =>
    lados.slice(1).flatMap((hasta, columna): CeldaConRayas[] => {
      const celda = { ...sitio, fila, columna, ancho: 1, alto: 1, x: lados[columna]!, fin: hasta };
      if (fila === 0 || columna >= loQueSon.length) return [celda];
      return fila === 1 ? [{ ...celda, alto: filas.length, abajo: reja.abajo }] : [];
    }),
  );
  return { x: lados[0]!, fin, abajo: reja.abajo, arriba, celdas };
}
