import { Boton, Icono } from "../kit/index.ts";
import estilos from "./NoSeHaLeido.module.css";

interface Props {
  readonly fallo: string;
  readonly alReintentar: () => unknown;
}

/** Encima de lo que se leyó la última vez, si lo hay. */
export const NoSeHaLeido = ({ fallo, alReintentar }: Props) => (
  <div role="alert" className={estilos.fallo}>
    <Icono nombre="aviso" tam={17} />
    <p>{fallo}</p>
    <Boton variante="fantasma" tamano="sm" icono="reloj" onClick={() => void alReintentar()}>
      Reintentar
    </Boton>
  </div>
);
