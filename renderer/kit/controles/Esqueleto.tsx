import type { CSSProperties } from "react";

interface PropsDeEsqueleto {
  readonly alto?: number | string;
  readonly radio?: number;
  /** Lo que se está cargando, para quien no ve el bloque. */
  readonly rotulo?: string | undefined;
  readonly estilo?: CSSProperties | undefined;
}

export function Esqueleto({ alto = 120, radio = 14, rotulo, estilo }: PropsDeEsqueleto) {
  return (
    <>
      <div className="esqueleto" aria-hidden="true" style={{ height: alto, borderRadius: radio, ...estilo }} />
      {rotulo && (
        <span role="status" className="solo-lector">
          {rotulo}
        </span>
      )}
    </>
  );
}
