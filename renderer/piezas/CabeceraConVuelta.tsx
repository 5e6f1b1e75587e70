import type { ReactNode } from "react";
import { Boton } from "../kit/index.ts";
import estilos from "./CabeceraConVuelta.module.css";

interface PropsDeVolver {
  readonly a: string;
  readonly alVolver: () => void;
}

export const BotonDeVolver = ({ a, alVolver }: PropsDeVolver) => (
  <div className={estilos.volver}>
    <Boton variante="fantasma" tamano="sm" icono="izquierda" onClick={alVolver}>
      {a}
    </Boton>
  </div>
);

interface Props {
  readonly volverA: string;
  readonly alVolver: () => void;
  readonly titulo: ReactNode;
  readonly acciones?: ReactNode;
}

/** La cabecera de algo que se ha abierto desde una lista: por dónde se vuelve, qué es y qué se puede hacer con ello. */
export const CabeceraConVuelta = ({ volverA, alVolver, titulo, acciones }: Props) => (
  <header className={estilos.cabecera}>
    <div className={estilos.rotulo}>
      <BotonDeVolver a={volverA} alVolver={alVolver} />
      {titulo}
    </div>
    {acciones && <div className="fila">{acciones}</div>}
  </header>
);
