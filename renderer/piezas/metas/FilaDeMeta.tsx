import type { Meta } from "../../../bridge/contrato/metas.ts";
import { BarraDeProgreso } from "../../kit/index.ts";
import { cantidadConUnidad } from "./medidas.ts";

/** Hasta dónde se ha llegado en una meta: lo que se lleva, de cuánto, y su barra. */
export const FilaDeMeta = ({ meta }: { readonly meta: Meta }) => (
  <BarraDeProgreso
    valor={meta.porcentaje}
    total={100}
    etiqueta={`${cantidadConUnidad(meta.lleva, meta.unidad)} de ${cantidadConUnidad(meta.objetivo, meta.unidad)}`}
    cifra={`${meta.porcentaje}\u00a0%`}
    nombre={`${meta.titulo}: ${meta.porcentaje} por ciento`}
    color={meta.conseguida_en === null ? null : "var(--hecho)"}
  />
);
