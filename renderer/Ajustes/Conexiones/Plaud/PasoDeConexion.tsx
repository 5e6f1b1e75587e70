import type { ReactNode } from "react";
import { Insignia } from "../../../kit/index.ts";
import comunes from "../../losas.module.css";
import estilos from "../Conexiones.module.css";

interface Props {
  readonly hecho: boolean;
  readonly titulo: string;
  readonly detalle: string;
  readonly children?: ReactNode;
}

/** Un paso de los que hay que dar una vez, con su botón mientras no esté dado. */
export const PasoDeConexion = ({ hecho, titulo, detalle, children }: Props) => (
  <li className={estilos.sitio}>
    <div>
      <p className="fila">
        <strong>{titulo}</strong>
        {hecho && <Insignia tono="acento">Hecho</Insignia>}
      </p>
      <p className={comunes.nota}>{detalle}</p>
    </div>
    {children}
  </li>
);
