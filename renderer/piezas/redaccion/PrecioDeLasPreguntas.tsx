import type { EstimacionDePreguntas } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { describirCoste, formatearCaracteres } from "../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import estilos from "./redaccion.module.css";

interface Props {
  /** Sin ella no se dice nada. */
  readonly estimacion: EstimacionDePreguntas | null;
  /** Para qué se manda la primera vez: «escribirlas», si ya se ha dicho el qué. */
  readonly paraQue: string;
}

/** Lo que se manda, a quién y lo que cuesta, antes de pedirlas. */
export function PrecioDeLasPreguntas({ estimacion, paraQue }: Props) {
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  if (!estimacion) return null;
  const { partes, parte, caracteres, centimos } = estimacion;
  const porPartes = partes.length > 1;
  const loElegido = parte === "todas" ? "el principio de cada apartado" : "sólo la parte elegida";
  const que = porPartes ? loElegido : "el texto de este apunte";
  return (
    <p className={estilos.precio}>
      {porPartes &&
        "Este apunte es largo y se pregunta por partes: cada vez se propone la que menos preguntas tiene, hasta que salgan de todas. "}
      Al pulsar {esLocal ? "se lee en tu propio ordenador" : `se manda a ${nombre}`} {que},{" "}
      {formatearCaracteres(caracteres)}, dos veces: una para {paraQue} y otra para revisarlas.{" "}
      {describirCoste(centimos, esLocal)}
    </p>
  );
}
