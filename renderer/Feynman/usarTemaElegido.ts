import { useEffect, useState } from "react";
import { AlmacenDelContexto, AlmacenDeNavegacion, usarEncargo } from "../almacenes/index.ts";
import { SIN_ELEGIR, type TemaElegido } from "../piezas/index.ts";
import type { EnMarcha } from "./almacenDeFeynman.ts";

export const enLosDesplegables = (asignatura: number | null, tema: number | null): TemaElegido => ({
  asignatura: String(asignatura ?? ""),
  tema: String(tema ?? ""),
});

/**
 * El tema de los desplegables. Otra pantalla puede mandar aquí con él puesto, que se coge cuando se está eligiendo, y
 * Orvela, al lado, sabe cuál es.
 */
export function usarTemaElegido(enMarcha: EnMarcha | null, eligiendo: boolean) {
  const [elegido, elegir] = useState(() =>
    enMarcha ? enLosDesplegables(enMarcha.asignaturaId, enMarcha.temaId) : SIN_ELEGIR,
  );
  const { asignatura, tema } = elegido;

  const encargo = usarEncargo("feynman");
  useEffect(() => {
    if (!encargo || !eligiendo) return;
    elegir(enLosDesplegables(encargo.asignaturaId, encargo.temaId));
    AlmacenDeNavegacion.getState().atender("feynman");
  }, [encargo, eligiendo]);

  useEffect(() => {
    const { poner } = AlmacenDelContexto.getState();
    poner({ asignaturaId: Number(asignatura) || null, temaId: Number(tema) || null });
    return () => poner({ asignaturaId: null, temaId: null });
  }, [asignatura, tema]);

  return [elegido, elegir] as const;
}
