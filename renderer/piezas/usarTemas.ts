import { useEffect, useState } from "react";
import type { Tema } from "../../bridge/contrato/temas.ts";
import { pedirConAviso } from "../almacenes/index.ts";
import { orvela } from "../puente.ts";

const NINGUNO: readonly Tema[] = [];

/** Los temas de la asignatura elegida. Al cambiar de asignatura se vacían hasta que llegan los suyos. */
export function usarTemas(asignatura: string): readonly Tema[] {
  const [leidos, ponerLeidos] = useState({ de: "", temas: NINGUNO });
  useEffect(() => {
    if (asignatura === "") return;
    let vigente = true;
    void pedirConAviso(() => orvela.temas.listar(Number(asignatura))).then((temas) => {
      if (vigente && temas) ponerLeidos({ de: asignatura, temas });
    });
    return () => {
      vigente = false;
    };
  }, [asignatura]);
  return leidos.de === asignatura ? leidos.temas : NINGUNO;
}
