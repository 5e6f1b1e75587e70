import type { Celda } from "../../../bridge/contrato/verbos.ts";
import { EXPLICACIONES_DE_MARCAS } from "./marcas.ts";
import estilos from "./Tabla.module.css";

/** Las formas de una casilla, con lo que tienen de especial también para quien no ve cómo van dibujadas. */
export const Formas = ({ formas, marca }: Celda) =>
  marca === "regular" ? (
    formas.join(" / ")
  ) : (
    <span className={estilos[marca]} title={EXPLICACIONES_DE_MARCAS[marca]}>
      {formas.join(" / ")}
      <span className="solo-lector" lang="es">
        {" "}
        ({EXPLICACIONES_DE_MARCAS[marca]})
      </span>
    </span>
  );
