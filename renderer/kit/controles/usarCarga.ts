import { useCallback, useEffect, useRef, useState } from "react";
import { crearContadorDePeticiones } from "../../../comun/cargas.ts";
import { limpiarError } from "../../almacenes/avisos.ts";
import { AlmacenDelCurso } from "../../almacenes/curso.ts";
import { AlmacenDeHoy } from "../../almacenes/hoy.ts";

export interface Carga<T> {
  readonly datos: T | null;
  readonly fallo: string | null;
  /** Vuelve a pedirlo sin quitar de la pantalla lo que hay. */
  readonly recargar: () => void;
}

/**
 * Pide algo del curso abierto y del día de hoy, y lo vuelve a pedir cuando cambian.
 * `traer` tiene que ser siempre la misma función: una escrita en el propio componente pediría sin parar.
 */
export function usarCarga<T>(traer: (curso: number | null, dia: string) => Promise<T>): Carga<T> {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const dia = AlmacenDeHoy(({ hoy }) => hoy);
  const [datos, ponerDatos] = useState<T | null>(null);
  const [fallo, ponerFallo] = useState<string | null>(null);
  const peticiones = useRef(crearContadorDePeticiones());

  const recargar = useCallback(() => {
    const peticion = peticiones.current.empezar();
    const siManda =
      <V>(poner: (valor: V) => void) =>
      (valor: V) => {
        if (peticiones.current.manda(peticion)) poner(valor);
      };
    ponerFallo(null);
    traer(curso, dia).then(
      siManda((traido: T) => ponerDatos(() => traido)),
      siManda((error: unknown) => ponerFallo(limpiarError(error))),
    );
  }, [traer, curso, dia]);

  // Al pintar y no después: si no, durante un instante se verían los datos de un curso bajo el nombre de otro.
  const [pedidoCon, ponerPedidoCon] = useState(() => recargar);
  if (pedidoCon !== recargar) {
    ponerPedidoCon(() => recargar);
    ponerDatos(null);
    ponerFallo(null);
  }

  useEffect(() => {
    const contador = peticiones.current;
    recargar();
    return () => void contador.empezar();
  }, [recargar]);

  return { datos, fallo, recargar };
}
