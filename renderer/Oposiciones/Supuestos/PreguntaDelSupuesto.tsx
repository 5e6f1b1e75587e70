import { useId } from "react";
import type { PreguntaDePrueba, PreguntaRevisada } from "../../../bridge/contrato/oposiciones.ts";
import type { LenguaDeOposicion, LetraDeOpcion } from "../../../comun/oposiciones/paquete.ts";
import { Losa } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { Correccion } from "../piezas/Correccion.tsx";
import { Opciones } from "../piezas/Opciones.tsx";
import { Texto } from "../piezas/Texto.tsx";

interface Props {
  readonly lugar: string;
  readonly pregunta: PreguntaDePrueba;
  readonly elegida: LetraDeOpcion | null;
  readonly revisada: PreguntaRevisada | undefined;
  readonly lengua: LenguaDeOposicion;
  readonly cerrada: boolean;
  readonly alElegir: (letra: LetraDeOpcion) => void;
}

export function PreguntaDelSupuesto({ lugar, pregunta, elegida, revisada, lengua, cerrada, alElegir }: Props) {
  const { enunciado, opciones } = pregunta;
  const id = useId();
  return (
    <Losa>
      <div className="columna-16">
        <p className={estilos.nota}>{lugar}</p>
        <p id={id} className={estilos.enunciado}>
          <Texto de={enunciado} lengua={lengua} />
        </p>
        <Opciones
          pregunta={id}
          opciones={opciones}
          lengua={lengua}
          elegida={elegida}
          buena={revisada?.correcta ?? null}
          cerrada={cerrada}
          alElegir={alElegir}
        />
        {revisada && revisada.como !== "anulada" && (
          <Correccion {...revisada} como={revisada.como} opciones={opciones} lengua={lengua} enBlanco="En blanco." />
        )}
      </div>
    </Losa>
  );
}
