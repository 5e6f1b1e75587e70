import { AlmacenDeBorradores } from "../../almacenes/index.ts";

const prefijo = (asignatura: number) => `ficha:${asignatura}:`;

/** La clave de lo que se está escribiendo en una ficha. Un bloqueo o un cambio de sección no se lo llevan. */
export const borradorDeLaFicha = (asignatura: number, que: string) => prefijo(asignatura) + que;

/** Cambiar de pestaña sí descarta lo que se dejó sin guardar en ella. */
export function descartarBorradores(asignatura: number): void {
  const { borradores, olvidar } = AlmacenDeBorradores.getState();
  for (const clave of Object.keys(borradores)) if (clave.startsWith(prefijo(asignatura))) olvidar(clave);
}
