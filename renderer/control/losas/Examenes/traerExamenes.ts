import type { Evento } from "../../../../bridge/contrato/eventos.ts";
import { diaDeUnaFecha } from "../../../../comun/tiempo/fechas.ts";
import { orvela } from "../../../puente.ts";
import { type NotaLeida, paraQueExamen } from "./notaProbable.ts";

const EVENTOS_QUE_SE_MIRAN = 50;
const A_LA_VISTA = 5;

export interface ExamenOEntrega {
  readonly evento: Evento;
  readonly dia: string;
  /** Sólo de los exámenes con asignatura. */
  readonly nota: NotaLeida | undefined;
  /** El día en que se previó sola lo que va a caer, si se ha previsto. */
  readonly previstoEl: string | null;
}

/** Los próximos del calendario, con la nota probable de cada examen y lo que ya se ha previsto solo. */
export async function traerExamenesYEntregas(_curso: number | null, hoy: string) {
  const [eventos, solas] = await Promise.all([
    orvela.eventos.proximos(EVENTOS_QUE_SE_MIRAN),
    orvela.asignaturas.previsionesSolas().catch(() => []),
  ]);
  const todos = eventos.filter(({ tipo }) => tipo === "examen" || tipo === "entrega");
  const aLaVista = todos.slice(0, A_LA_VISTA);
  const notas = await traerNotas(aLaVista, hoy);
  return {
    hayMasSinMirar: eventos.length === EVENTOS_QUE_SE_MIRAN,
    mas: todos.length - aLaVista.length,
    lista: aLaVista.map((evento): ExamenOEntrega => ({
      evento,
      dia: diaDeUnaFecha(evento.inicio),
      nota: notas.get(claveDeLaNota(evento, hoy)),
      previstoEl: solas.find(({ eventoId }) => eventoId === evento.id)?.creadoEn ?? null,
    })),
  };
}

const claveDeLaNota = (evento: Evento, hoy: string) => JSON.stringify(paraQueExamen(evento, hoy));

/** Dos exámenes de una asignatura el mismo día comparten la suya: cada una cuesta leer años de notas. */
async function traerNotas(eventos: readonly Evento[], hoy: string): Promise<ReadonlyMap<string, NotaLeida>> {
  const examenes = new Map(
    eventos
      .filter(({ tipo, asignatura_id }) => tipo === "examen" && asignatura_id !== null)
      .map((evento) => [claveDeLaNota(evento, hoy), paraQueExamen(evento, hoy)]),
  );
  return new Map(
    await Promise.all(
      [...examenes].map(async ([clave, { asignatura, dia }]) => {
        const nota = await orvela.asignaturas.prediccion(asignatura!, dia).catch(() => "fallo" as const);
        return [clave, nota] as const;
      }),
    ),
  );
}
