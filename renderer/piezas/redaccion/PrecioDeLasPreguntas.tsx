import { useCallback } from "react";
import { describirCoste, formatearCaracteres } from "../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./redaccion.module.css";

interface Props {
  readonly apunteId: number;
  readonly cuantas: number;
  /** Para qué se manda la primera vez: «escribirlas», si ya se ha dicho el qué. */
  readonly paraQue: string;
}

/** Lo que se manda, a quién y lo que cuesta, antes de pedirlas. Si no se puede saber, no se dice nada. */
export function PrecioDeLasPreguntas({ apunteId, cuantas, paraQue }: Props) {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  const estimar = useCallback(() => orvela.preguntas.estimar({ apunteId, cuantas }), [apunteId, cuantas]);
  const { datos: estimacion } = usarLectura(estimar);
  if (!estimacion) return null;
  return (
    <p className={estilos.precio}>
      Al pulsar {esLocal ? "se lee en tu propio ordenador" : `se manda a ${nombre}`} el texto de este apunte,{" "}
      {formatearCaracteres(estimacion.caracteres)}, dos veces: una para {paraQue} y otra para revisarlas.{" "}
      {describirCoste(estimacion.centimos, esLocal)}
    </p>
  );
}
