import { useCallback, useEffect, useState } from "react";
import type { ExamenDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { apuntarRespuestas, type Guardado, guardarRespuestas, respuestasSinGuardar } from "./guardarRespuestas.ts";

/** Lo que se está sin teclear antes de que se guarde solo. */
const AUTOGUARDADO_MS = 1500;

/** Lo que se escribe en un examen, que se va guardando solo. */
export function usarRespuestas({ id, respuestas: guardadas }: ExamenDesarrollo) {
  const [respuestas, ponerRespuestas] = useState(() => respuestasSinGuardar(id) ?? guardadas);
  const [estado, ponerEstado] = useState<Guardado>({ que: respuestas === guardadas ? "guardado" : "pendiente" });

  const guardar = useCallback(async (): Promise<Guardado> => {
    ponerEstado({ que: "guardando" });
    const resultado = await guardarRespuestas(id);
    ponerEstado(resultado);
    return resultado;
  }, [id]);

  const escribir = (cual: number, texto: string) => {
    const nuevas = respuestas.with(cual, texto);
    ponerRespuestas(nuevas);
    apuntarRespuestas(id, nuevas);
    ponerEstado({ que: "pendiente" });
  };

  useEffect(() => {
    if (!respuestasSinGuardar(id)) return;
    const espera = setTimeout(() => void guardar(), AUTOGUARDADO_MS);
    return () => clearTimeout(espera);
  }, [id, respuestas, guardar]);
  // Lo último que se tecleó, aunque ya no haya nadie mirando.
  useEffect(() => () => void guardarRespuestas(id), [id]);

  return { respuestas, estado, escribir, guardar };
}
