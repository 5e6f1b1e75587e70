/*
 * Asks for the missing probabilities of a tree and for the results beneath it. One set of boxes
 * from usarCasillas serves the branches, the results and the surrounding form, so all of them work
 * on the same written values.
 */
import type { ReactNode } from "react";
import type { Rama } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import estilos from "../DeMaterias.module.css";
import type { Preguntando } from "../forma.ts";
import { FormularioDeCasillas } from "./FormularioDeCasillas.tsx";
import { HuecoDeNumero } from "./CasillaDeNumero.tsx";
import { Enunciado } from "../../enJuego/Enunciado.tsx";
import { Resultados } from "./Resultados.tsx";
import { usarCasillas } from "./usarCasillas.ts";

export function ArbolDeProbabilidad(props: Preguntando<"arbol-probabilidad">) {
  const { enunciado, ramas, debajo } = props.pregunta;
  const escritas = usarCasillas(props.pregunta, props.correccion);
  return (
    <>
      <Enunciado texto={enunciado} />
      <FormularioDeCasillas {...props} escritas={escritas}>
        <figure aria-label="El árbol de probabilidades" className={estilos.figura}>
          <Ramas ramas={ramas} dibujarHueco={(cual) => <HuecoDeNumero {...escritas.casilla(cual)} />} />
          <figcaption className="nota">
            Como fracción (2/11) o en decimal con cuatro decimales (0,1818). Las ramas que salen de un mismo punto suman
            1.
          </figcaption>
        </figure>
        <Resultados cuales={debajo} escritas={escritas} />
      </FormularioDeCasillas>
    </>
  );
}

interface PropsDeRamas {
  readonly ramas: readonly Rama[];
  /**
   * Receives the number of the gap, which is also how its box is looked up in escritas.
   */
  readonly dibujarHueco: (cual: number) => ReactNode;
}

/**
 * Calls itself for the daughters of each branch and stops where hijas is empty. The same
 * dibujarHueco goes down to every level, so a gap is found by its own number and not by its depth.
 * Sibling branches need different suceso values, as these are their React keys.
 */
const Ramas = ({ ramas, dibujarHueco }: PropsDeRamas) => (
  <ul className={estilos.ramas}>
    {ramas.map(({ suceso, probabilidad, hijas }) => (
      <li key={suceso}>
        <span className={estilos.rama}>
          <strong>{suceso}</strong>
          {"dato" in probabilidad ? probabilidad.dato : dibujarHueco(probabilidad.hueco)}
        </span>
        {hijas.length > 0 && <Ramas ramas={hijas} dibujarHueco={dibujarHueco} />}
      </li>
    ))}
  </ul>
);
