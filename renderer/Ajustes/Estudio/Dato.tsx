import type { ReactNode } from "react";
import estilos from "./Estudio.module.css";

interface Props {
  readonly rotulo: string;
  readonly valor?: ReactNode;
  readonly children: ReactNode;
}

/** Una cifra que no se elige, y por qué es esa. Va en una lista `dl`. */
export const Dato = ({ rotulo, valor, children }: Props) => (
  <div className={estilos.dato}>
    <dt>{rotulo}</dt>
    {valor !== undefined && <dd className={estilos.valor}>{valor}</dd>}
    <dd className={estilos.porque}>{children}</dd>
  </div>
);
