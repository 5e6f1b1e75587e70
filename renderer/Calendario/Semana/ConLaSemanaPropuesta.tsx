import type { ReactNode } from "react";
import { Boton } from "../../kit/index.ts";
import estilos from "./SemanaPropuesta.module.css";
import { SemanaPropuesta } from "./SemanaPropuesta.tsx";

interface Props {
  readonly esLaDeHoy: boolean;
  readonly alIrAHoy: () => void;
  readonly children: ReactNode;
}

/** Una semana del calendario, con lo que se propone para ella al lado. */
export const ConLaSemanaPropuesta = ({ esLaDeHoy, alIrAHoy, children }: Props) =>
  esLaDeHoy ? (
    <div className={estilos.alLado}>
      {children}
      <SemanaPropuesta />
    </div>
  ) : (
    <>
      {children}
      <p className={estilos.otraSemana}>
        La semana propuesta es la de hoy y los seis días siguientes: se ve desde la semana de hoy.
        <Boton tamano="sm" onClick={alIrAHoy}>
          Ir a la semana de hoy
        </Boton>
      </p>
    </>
  );
