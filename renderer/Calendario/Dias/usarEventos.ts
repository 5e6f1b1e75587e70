import { useCallback, useMemo, useState } from "react";
import { sumarDias } from "../../../comun/tiempo/fechas.ts";
import { orvela } from "../../puente.ts";
import { usarLecturaDelCalendario } from "../usarLecturaDelCalendario.ts";
import { type EventosPorDia, repartirPorDias } from "./eventosPorDia.ts";

interface Eventos {
  readonly porDia: EventosPorDia | null;
  readonly fallo: string | null;
  readonly recargar: () => void;
}

/** Al pasar de mes, lo leído antes se queda hasta que llega lo nuevo: cada cosa está en su día, y nada parpadea. */
export function usarEventos(primero: string, cuantos: number): Eventos {
  const leer = useCallback(() => orvela.eventos.entre(primero, sumarDias(primero, cuantos)), [primero, cuantos]);
  const { datos, fallo, recargar } = usarLecturaDelCalendario(leer);
  const [leidos, ponerLeidos] = useState(datos);
  if (datos !== null && datos !== leidos) ponerLeidos(datos);
  const porDia = useMemo(() => leidos && repartirPorDias(leidos), [leidos]);
  return { porDia, fallo, recargar };
}
