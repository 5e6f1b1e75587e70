import type { Evento } from "../../../bridge/contrato/eventos.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { diaSinAno } from "../decirElDia.ts";

/** Lo que un día de la cuadrícula dice a quien no la ve. */
export function describirElDia(dia: string, hoy: string, eventos: readonly Evento[]): string {
  const asignaturas = [...new Set(eventos.flatMap(({ asignatura_nombre }) => asignatura_nombre ?? []))];
  const hay = (tipo: Evento["tipo"]) => eventos.some((evento) => evento.tipo === tipo);
  return [
    diaSinAno(dia),
    dia === hoy && "hoy",
    asignaturas.length > 0 && `de ${asignaturas.join(", ")}`,
    eventos.length === 0 ? "sin nada" : contar(eventos.length, "evento", "eventos"),
    hay("examen") ? "con examen" : hay("entrega") && "con entrega",
  ]
    .filter(Boolean)
    .join(", ");
}
