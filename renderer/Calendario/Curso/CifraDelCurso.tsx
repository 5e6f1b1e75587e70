import type { CursoPorMeses } from "../../../bridge/contrato/eventos.ts";
import { PuntoDeColor } from "../../kit/index.ts";
import { nombraSuAsignatura } from "../nombraSuAsignatura.ts";
import estilos from "./VistaDelCursoEntero.module.css";

type Props = CursoPorMeses["meses"][number]["examenes"][number];

/** Un examen o una entrega. */
export const CifraDelCurso = ({ dia, titulo, asignatura_nombre, asignatura_color }: Props) => (
  <li className={estilos.fecha} title={titulo}>
    <span className={estilos.numero}>{Number(dia.slice(8))}</span>
    {asignatura_nombre && <PuntoDeColor color={asignatura_color} tam={9} />}
    <span className={estilos.que}>
      {asignatura_nombre && !nombraSuAsignatura({ titulo, asignatura_nombre }) && `${asignatura_nombre} · `}
      {titulo}
    </span>
  </li>
);
