import type { Conversacion } from "../../bridge/contrato/orvela.ts";

interface GrupoDeConversaciones {
  readonly asignatura: string;
  readonly conversaciones: readonly Conversacion[];
}

/** Cada grupo va donde su conversación más reciente. */
export const agruparConversacionesPorAsignatura = (lista: readonly Conversacion[]): readonly GrupoDeConversaciones[] =>
  [...Map.groupBy(lista, ({ asignatura_nombre }) => asignatura_nombre ?? "Sin asignatura")].map(
    ([asignatura, conversaciones]) => ({ asignatura, conversaciones }),
  );

export const tituloDeConversacion = ({ titulo }: Conversacion): string => titulo ?? "Sin título";
