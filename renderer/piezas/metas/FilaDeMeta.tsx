import type { Meta } from "../../../bridge/contrato/metas.ts";
import estilos from "./FilaDeMeta.module.css";
import { cantidadConUnidad } from "./medidas.ts";

/** Hasta dónde se ha llegado en una meta: lo que se lleva, de cuánto, y su barra. */
export const FilaDeMeta = ({ meta }: { readonly meta: Meta }) => (
  <div className={estilos.fila}>
    <p className={estilos.cuentas}>
      <span>
        {cantidadConUnidad(meta.lleva, meta.unidad)} de {cantidadConUnidad(meta.objetivo, meta.unidad)}
      </span>
      <span>{meta.porcentaje}&nbsp;%</span>
    </p>
    <div
      role="progressbar"
      aria-label={`${meta.titulo}: ${meta.porcentaje} por ciento`}
      aria-valuenow={meta.porcentaje}
      aria-valuemin={0}
      aria-valuemax={100}
      className={estilos.carril}
    >
      <div
        className={estilos.lleno}
        data-conseguida={meta.conseguida_en !== null || undefined}
        style={{ width: `${meta.porcentaje}%` }}
      />
    </div>
  </div>
);
