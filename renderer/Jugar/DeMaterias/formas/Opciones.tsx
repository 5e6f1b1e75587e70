import { ElegirUnaOpcion } from "../../enJuego/ElegirUnaOpcion.tsx";
import { Contexto, Enunciado } from "../../enJuego/Enunciado.tsx";
import type { Preguntando } from "../forma.ts";
import { TablaDelCodigoGenetico } from "./TablaDelCodigoGenetico.tsx";

export function Opciones({ pregunta, ...props }: Preguntando<"opciones">) {
  const { juego, enunciado, opciones, contexto } = pregunta;
  return (
    <>
      {contexto !== null && <Contexto texto={contexto} />}
      <Enunciado texto={enunciado} />
      {juego === "codigo" && <TablaDelCodigoGenetico />}
      <ElegirUnaOpcion {...props} etiqueta={enunciado} opciones={opciones} />
    </>
  );
}
