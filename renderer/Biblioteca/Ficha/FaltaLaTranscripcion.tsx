import { useCallback } from "react";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";

/** Una grabación sin texto porque a este ordenador le falta con qué sacarlo: lleva a donde se pone. */
export function FaltaLaTranscripcion() {
  const { datos } = usarLectura(useCallback(() => orvela.voz.sePuedeDictar(), []));
  if (!datos || datos.puede) return null;
  return (
    <Boton
      icono="ajustes"
      onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "conexiones", ancla: "ajuste-voz" })}
    >
      Preparar la transcripción
    </Boton>
  );
}
