import { useEffect, useState } from "react";
import type { ProgresoDeTranscripcion } from "../../../bridge/contrato/fuentes.ts";
import { AlmacenDelProgreso } from "./almacenDelProgreso.ts";
import estilos from "./BarraDeTranscripcion.module.css";
import { vistaDeLaBarra } from "./estimacion.ts";

interface Props {
  readonly fuenteId: number;
  readonly compacta?: boolean;
}

/** Por dónde va la transcripción de una grabación y cuánto le queda. Si no se está transcribiendo, no se ve nada. */
export function BarraDeTranscripcion({ fuenteId, compacta = false }: Props) {
  useEffect(() => AlmacenDelProgreso.getState().escuchar(), []);
  const progreso = AlmacenDelProgreso(({ porFuente }) => porFuente.get(fuenteId));
  return progreso && <Barra progreso={progreso} compacta={compacta} />;
}

function Barra({ progreso, compacta }: { readonly progreso: ProgresoDeTranscripcion; readonly compacta: boolean }) {
  const [ahora, ponerAhora] = useState(Date.now);
  useEffect(() => {
    const reloj = setInterval(() => ponerAhora(Date.now()), 1000);
    return () => clearInterval(reloj);
  }, []);
  const { rotulo, porcentaje, detalle } = vistaDeLaBarra(progreso, Math.max(ahora, progreso.ultimoAvance ?? 0));
  return (
    <div className={estilos.barra} data-compacta={compacta || undefined}>
      <div
        role="progressbar"
        aria-label={rotulo}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={porcentaje ?? undefined}
        aria-valuetext={`${rotulo}: ${detalle}`}
        className={estilos.carril}
      >
        <div className={estilos.lleno} style={porcentaje === null ? undefined : { width: `${porcentaje}%` }} />
      </div>
      <p>
        {rotulo} · {detalle}
      </p>
    </div>
  );
}
