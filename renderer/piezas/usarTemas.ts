import { useCallback } from "react";
import type { Tema } from "../../bridge/contrato/temas.ts";
import { pedirConAviso } from "../almacenes/index.ts";
import { usarLectura } from "../kit/index.ts";
import { orvela } from "../puente.ts";

const NINGUNO: readonly Tema[] = [];

/** Los temas de la asignatura elegida. Al cambiar de asignatura se vacían hasta que llegan los suyos. */
export function usarTemas(asignatura: string): readonly Tema[] {
  const leer = useCallback(() => pedirConAviso(() => orvela.temas.listar(Number(asignatura))), [asignatura]);
  const { datos } = usarLectura(asignatura === "" ? null : leer);
  return (asignatura !== "" && datos) || NINGUNO;
}
