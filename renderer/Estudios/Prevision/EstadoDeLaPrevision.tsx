import type { EstadoDePrevisionSola, Prevision } from "../../../bridge/contrato/prevision.ts";
import { decirSiSeHaceSola } from "./frasesDeLaPrevision.ts";
import estilos from "./LoQueVaACaer.module.css";

interface Props {
  readonly sola: EstadoDePrevisionSola;
  readonly prevision: Prevision | null;
}

/** Si se hará sola antes del próximo examen de la asignatura. */
export function EstadoDeLaPrevision({ sola, prevision }: Props) {
  const frase = decirSiSeHaceSola(sola, prevision);
  return frase && <p className={estilos.nota}>{frase}</p>;
}
