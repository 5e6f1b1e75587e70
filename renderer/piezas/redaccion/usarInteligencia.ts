import { useCallback, useEffect } from "react";
import type { FuncionIa } from "../../../comun/inteligencia/funciones.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/** «no-se-puede» lleva escrito por qué. */
export type Inteligencia =
  | { readonly estado: "sin-saber" | "lista" | "sin-clave" | "sin-conexion" }
  | { readonly estado: "no-se-puede"; readonly motivo: string };

const SIN_SABER: Inteligencia = { estado: "sin-saber" };

/**
 * Si se le puede pedir algo que necesita estas funciones. La lista tiene que ser siempre la misma. Cada vez que crece
 * `veces` lo vuelve a mirar.
 */
export function usarInteligencia(funciones: readonly FuncionIa[], veces = 0): Inteligencia {
  const leer = useCallback(async (): Promise<Inteligencia> => {
    const [hayClave, , ...estados] = await Promise.all([
      orvela.ia.hayClave(),
      // Al lado se dice a quién se le manda el texto y lo que cuesta: tiene que ser el de ahora.
      AlmacenDelProveedorDeIA.getState().cargar(),
      ...funciones.map((funcion) => orvela.ia.estadoDeFuncion(funcion)),
    ]);
    const apagada = estados.find((una) => una.apagada);
    if (apagada) return { estado: "no-se-puede", motivo: apagada.aviso ?? "" };
    if (estados.some(({ sinSalida }) => sinSalida)) return { estado: "sin-conexion" };
    return { estado: hayClave ? "lista" : "sin-clave" };
  }, [funciones]);
  const { datos, fallo, recargar } = usarLectura(leer);
  // Lo que se cambia desde otra ventana se ve al volver a ésta.
  useEffect(() => {
    window.addEventListener("focus", recargar);
    return () => window.removeEventListener("focus", recargar);
  }, [recargar]);
  useEffect(() => {
    if (veces > 0) recargar();
  }, [recargar, veces]);
  return datos ?? (fallo === null ? SIN_SABER : { estado: "no-se-puede", motivo: fallo });
}
