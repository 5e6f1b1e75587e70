import type { PrediccionDeNota } from "../../../../bridge/contrato/asignaturas.ts";
import estilos from "./BarraDeNotaProbable.module.css";

const ANCHO = 240;
const ALTO = 22;
const MARGEN = 4;
const EN_MEDIO = ALTO / 2;

const aLoAncho = (nota: number) => MARGEN + (Math.min(10, Math.max(0, nota)) * (ANCHO - 2 * MARGEN)) / 10;

type Props = Pick<PrediccionDeNota, "desde" | "probable" | "hasta">;

/** Del 0 al 10, con una marca en el 5. Acompaña a una frase que ya lo dice. */
export const BarraDeNotaProbable = ({ desde, probable, hasta }: Props) => (
  <svg className={estilos.barra} viewBox={`0 0 ${ANCHO} ${ALTO}`} aria-hidden="true">
    <line className={estilos.escala} x1={aLoAncho(0)} x2={aLoAncho(10)} y1={EN_MEDIO} y2={EN_MEDIO} />
    <line className={estilos.cinco} x1={aLoAncho(5)} x2={aLoAncho(5)} y1={6} y2={16} />
    <line className={estilos.banda} x1={aLoAncho(desde)} x2={aLoAncho(hasta)} y1={EN_MEDIO} y2={EN_MEDIO} />
    <circle className={estilos.probable} cx={aLoAncho(probable)} cy={EN_MEDIO} r={4} />
  </svg>
);
