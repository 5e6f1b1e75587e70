import type { LineaDeConexion } from "../../../bridge/contrato/conexiones.ts";
import { rotulosDeReconectar } from "../../../comun/serviciosDeFuera.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Insignia, type Tono } from "../../kit/index.ts";
import { describirProximaVuelta } from "./describirProximaVuelta.ts";
import estilos from "./PanelDeTrabajos.module.css";

const ESTADOS: Readonly<Record<LineaDeConexion["estado"], { readonly rotulo: string; readonly tono: Tono }>> = {
  trabajando: { rotulo: "En marcha", tono: "accion" },
  esperando: { rotulo: "Esperando", tono: "neutro" },
  parado: { rotulo: "Parado", tono: "neutro" },
  error: { rotulo: "No funciona", tono: "error" },
};

/** Por dónde entra y sale material sin que nadie haga nada, y lo que necesita que alguien lo haga. */
export const ConexionesEnMarcha = ({ conexiones }: { readonly conexiones: readonly LineaDeConexion[] }) => (
  <ul aria-label="Lo que hay en marcha">
    {conexiones.map(({ clave, titulo, estado, detalle, proximo, reconectar }) => (
      <li key={clave} className={estilos.trabajo}>
        <div className={estilos.cual}>
          <p>{titulo}</p>
          <p className="nota">
            {detalle}
            {proximo !== null && estado !== "error" && ` · ${describirProximaVuelta(proximo)}`}
          </p>
        </div>
        <Insignia tono={ESTADOS[estado].tono}>{ESTADOS[estado].rotulo}</Insignia>
        {reconectar !== null && (
          <Boton tamano="sm" onClick={() => AlmacenDeNavegacion.getState().ir("ajustes", { pestana: "conexiones" })}>
            {rotulosDeReconectar[reconectar]}
          </Boton>
        )}
      </li>
    ))}
  </ul>
);
