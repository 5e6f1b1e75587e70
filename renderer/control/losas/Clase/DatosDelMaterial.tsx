import type { FilaDeFuente } from "../../../../bridge/contrato/fuentes.ts";
import { estadosDeFuente, tiposDeFuente } from "../../../../comun/material/materiales.ts";
import { Insignia, PuntoDeColor, type Tono } from "../../../kit/index.ts";
import estilos from "../losas.module.css";

interface Props extends Pick<FilaDeFuente, "tipo" | "estado"> {
  readonly asignatura: string | null;
  readonly color: string | null;
  readonly cuando: string;
  /** Dice cómo va también cuando ya está leído. */
  readonly siempreElEstado?: boolean;
}

const tonosDeEstado: Readonly<Record<FilaDeFuente["estado"], Tono>> = {
  nueva: "neutro",
  procesando: "acento",
  lista: "neutro",
  error: "error",
};

/** Qué es, cómo va, de qué asignatura y de cuándo. */
export const DatosDelMaterial = ({ tipo, estado, asignatura, color, cuando, siempreElEstado = false }: Props) => (
  <p className={estilos.datos}>
    <Insignia>{tiposDeFuente.find(({ valor }) => valor === tipo)?.titulo}</Insignia>
    {(siempreElEstado || estado !== "lista") && (
      <Insignia tono={tonosDeEstado[estado]}>{estadosDeFuente.find(({ valor }) => valor === estado)?.titulo}</Insignia>
    )}
    {asignatura ? (
      <span className={estilos.asignatura}>
        <PuntoDeColor color={color} tam={10} />
        {asignatura}
      </span>
    ) : (
      "Sin asignatura"
    )}
    <span>{cuando}</span>
  </p>
);
