import { type ReactNode, useCallback } from "react";
import { AlmacenDeNavegacion } from "../almacenes/index.ts";
import { Boton, usarLectura } from "../kit/index.ts";
import { orvela } from "../puente.ts";

interface Props {
  readonly tamano?: "sm" | "md";
  /** Lo que se ofrece si no es eso lo que falta. */
  readonly children?: ReactNode;
}

/** Una grabación sin texto porque a este ordenador le falta con qué sacarlo: lleva a donde se pone. */
export function FaltaLaTranscripcion({ tamano = "md", children }: Props) {
  const { datos } = usarLectura(useCallback(() => orvela.voz.sePuedeDictar(), []));
  if (!datos) return null;
  if (datos.puede) return children;
  return (
    <Boton
      tamano={tamano}
      icono="ajustes"
      onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "conexiones", ancla: "ajuste-voz" })}
    >
      Preparar la transcripción
    </Boton>
  );
}
