import { useState } from "react";
import { useStore } from "zustand";
import { cortarAFecha, formatearFechaCorta } from "../../../comun/tiempo/fechas.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Pregunta } from "../Pregunta.tsx";
import type { Dia } from "./abrirDia.ts";
import estilos from "./Dia.module.css";

interface Props {
  readonly dia: Dia;
  readonly alComentar: (texto: string) => void;
}

/** Si está guardado, y lo que se puede hacer con un día entero. */
export function PieDelDia({ dia, alComentar }: Props) {
  const guardadoALas = useStore(dia.estado, (estado) => estado.guardadoALas);
  const entrada = useStore(dia.estado, (estado) => estado.entrada);
  const [preguntando, preguntar] = useState<"mandar" | "borrar" | null>(null);
  const callar = () => preguntar(null);

  const mandar = async () => {
    callar();
    // Si lo último no se ha podido guardar, se mandaría el texto de antes, quizá con lo que se acaba de quitar.
    if (!(await dia.guardar())) return;
    const comentado = await pedirConAviso(() => orvela.diario.comentar(dia.fecha));
    if (comentado) alComentar(comentado.texto);
  };
  const borrar = () => {
    callar();
    void dia.borrar();
  };

  return (
    <>
      <div className={estilos.pie}>
        <p role="status" className={estilos.nota}>
          {guardadoALas === null ? "Se guarda solo" : `Guardado a las ${guardadoALas}`}
        </p>
        {entrada && preguntando === null && (
          <div className="fila">
            <Boton variante="fantasma" tamano="sm" onClick={() => preguntar("mandar")}>
              Comentar esto con Orvela
            </Boton>
            <Boton variante="fantasma" tamano="sm" onClick={() => preguntar("borrar")}>
              Borrar el día
            </Boton>
          </div>
        )}
        {preguntando === "mandar" && (
          <Pregunta
            frase="Esto sale del Diario y va a la IA. ¿Lo mandas?"
            si="Mandarlo"
            variante="primario"
            alSi={() => void mandar()}
            alNo={callar}
          />
        )}
        {preguntando === "borrar" && (
          <Pregunta frase="¿Borras lo de este día?" si="Borrar" variante="peligro" alSi={borrar} alNo={callar} />
        )}
      </div>
      {entrada?.comentada_en && (
        <p className={estilos.nota}>
          Lo mandaste a Orvela el {formatearFechaCorta(cortarAFecha(entrada.comentada_en))}.
        </p>
      )}
    </>
  );
}
