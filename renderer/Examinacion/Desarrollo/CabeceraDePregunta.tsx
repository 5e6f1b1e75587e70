import type { PreguntaDeDesarrollo } from "../../../bridge/contrato/desarrollo.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import estilos from "./CabeceraDePregunta.module.css";

interface Props {
  readonly pregunta: PreguntaDeDesarrollo;
  readonly numero: number;
  readonly total: number;
  /** Lo que vale o, corregida, lo que se ha llevado. */
  readonly valor: string;
}

/** Sin un formato oficial, quien escribe el examen llama así a cada bloque. */
const ES_SU_NUMERO = /^pregunta \d+$/i;

export const CabeceraDePregunta = ({ pregunta: { bloque, enunciado }, numero, total, valor }: Props) => (
  <div className={estilos.cabecera}>
    <div className={estilos.linea}>
      <h3>
        Pregunta {numero} de {total}
        {bloque && !ES_SU_NUMERO.test(bloque) && ` · ${bloque}`}
      </h3>
      <span className="cifra">{valor}</span>
    </div>
    <p className={estilos.enunciado}>
      <TextoConFormulas texto={enunciado} />
    </p>
  </div>
);
