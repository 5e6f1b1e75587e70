import { useCallback, useState } from "react";
import type { FilaDeApunte } from "../../../bridge/contrato/apuntes.ts";
import type { EstimacionDePreguntas, ParteParaPreguntar } from "../../../bridge/contrato/lotesDePreguntas.ts";
import { usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { usarAlAcabar } from "../usarAlAcabar.ts";
import { pedirPreguntas } from "./pedirPreguntas.ts";

export interface PedidoDePreguntas {
  readonly cuantas: number;
  readonly ponerCuantas: (cuantas: number) => void;
  /** Lo que se mandaría; nada mientras no se sabe. */
  readonly estimacion: EstimacionDePreguntas | null;
  readonly elegirParte: (parte: ParteParaPreguntar) => void;
  readonly pedir: () => void;
}

type DeQueApunte = Pick<FilaDeApunte, "id" | "creado_en" | "titulo">;

/** Cuántas preguntas se piden de un apunte y, si es largo, de cuál de sus partes. */
export function usarPedidoDePreguntas(apunte: DeQueApunte | null, escribiendo: boolean): PedidoDePreguntas {
  const apunteId = apunte?.id ?? null;
  const [cuantas, ponerCuantas] = useState(10);
  const [elegida, elegir] = useState<{ readonly apunteId: number | null; readonly parte: ParteParaPreguntar } | null>(
    null,
  );
  const parte = elegida?.apunteId === apunteId ? (elegida?.parte ?? null) : null;
  const estimar = useCallback(
    () => (apunteId === null ? Promise.resolve(null) : orvela.preguntas.estimar({ apunteId, cuantas, parte })),
    [apunteId, cuantas, parte],
  );
  const { datos: estimacion, recargar } = usarLectura(estimar);
  // Con las recién hechas, la parte que menos preguntas tiene es otra.
  usarAlAcabar(escribiendo, () => (parte === null ? recargar() : elegir(null)));
  return {
    cuantas,
    ponerCuantas,
    estimacion,
    elegirParte: (cual) => elegir({ apunteId, parte: cual }),
    // La que se ha leído en la pantalla, aunque mientras tanto haya otra con menos.
    pedir: () => apunte && void pedirPreguntas(apunte, { cuantas, parte: estimacion?.parte ?? parte }),
  };
}
