import { Boton } from "../kit/index.ts";
import estilos from "./Calendario.module.css";

interface Props {
  readonly fallo: string;
  readonly alReintentar: () => void;
}

/** Encima de lo que se leyó la última vez, si lo hay. */
export const NoSeHaLeido = ({ fallo, alReintentar }: Props) => (
  <div role="alert" className={estilos.fallo}>
    <p>{fallo}</p>
    <Boton tamano="sm" icono="reloj" onClick={alReintentar}>
      Reintentar
    </Boton>
  </div>
);
