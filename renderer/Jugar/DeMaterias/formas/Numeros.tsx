import { Contexto, Enunciado } from "../../enJuego/Enunciado.tsx";
import type { Preguntando } from "../forma.ts";
import { FormularioDeCasillas } from "./FormularioDeCasillas.tsx";
import { ComoSeEscriben, Resultados } from "./Resultados.tsx";
import { usarCasillas } from "./usarCasillas.ts";

export function Numeros(props: Preguntando<"numeros">) {
  const { contexto, enunciado, casillas } = props.pregunta;
  const escritas = usarCasillas(props.pregunta, props.correccion);
  return (
    <>
      {contexto !== null && <Contexto texto={contexto} />}
      <Enunciado texto={enunciado} />
      <FormularioDeCasillas {...props} escritas={escritas}>
        <Resultados cuales={casillas.keys()} escritas={escritas} />
        <ComoSeEscriben />
      </FormularioDeCasillas>
    </>
  );
}
