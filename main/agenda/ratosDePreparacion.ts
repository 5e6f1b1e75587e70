import type { Evento } from "../../bridge/contrato/eventos.ts";
import { diaDeUnaFecha } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, ejecutar } from "../datos/index.ts";

/** Lo que llevan escrito los ratos que se aceptan para preparar un examen o una entrega. */
export const paraPrepararlo = (titulo: string): string =>
  `Bloque de la semana que te propuso ORVELA para preparar «${titulo}», y que aceptaste.`;

/** Muchos exámenes se llaman sólo «Examen». */
const DE_LA_ASIGNATURA = "borrado_en IS NULL AND estudio_id IS ? AND asignatura_id IS ?";

type Momento = Pick<Evento, "id" | "inicio">;

/**
 * Los ratos por llegar que se aceptaron para un examen que se ha borrado, si después no queda otro que se llame igual, de
 * la misma asignatura. Los que el estudiante ha reescrito son suyos.
 */
export function ratosQueYaNoPreparan({ titulo, tipo, estudio_id, asignatura_id }: Evento, ahora: Date): number[] {
  if (tipo !== "examen" && tipo !== "entrega") return [];
  const examenes = consultarTodas<Momento>(
    `SELECT id, inicio FROM eventos WHERE ${DE_LA_ASIGNATURA} AND tipo IN ('examen', 'entrega') AND titulo = ?`,
    [estudio_id, asignatura_id, titulo],
  ).map(({ inicio }) => diaDeUnaFecha(inicio));
  return consultarTodas<Momento>(
    `SELECT id, inicio FROM eventos WHERE ${DE_LA_ASIGNATURA} AND tipo = 'estudio' AND descripcion = ?`,
    [estudio_id, asignatura_id, paraPrepararlo(titulo)],
  )
    .filter(({ inicio }) => Date.parse(inicio) > ahora.getTime())
    .filter(({ inicio }) => !examenes.some((dia) => dia > diaDeUnaFecha(inicio)))
    .map((rato) => rato.id);
}

/** Un examen que cambia de nombre o de asignatura se lleva sus ratos: por lo que llevan escrito se sabe que son suyos. */
export function llevarSusRatos(antes: Evento, despues: Evento): void {
  if (antes.titulo === despues.titulo && antes.asignatura_id === despues.asignatura_id) return;
  ejecutar(
    `UPDATE eventos SET descripcion = ?, asignatura_id = ?, actualizado_en = ?, pendiente_de_subir = 1
     WHERE ${DE_LA_ASIGNATURA} AND tipo = 'estudio' AND descripcion = ?`,
    [
      paraPrepararlo(despues.titulo),
      despues.asignatura_id,
      new Date().toISOString(),
      antes.estudio_id,
      antes.asignatura_id,
      paraPrepararlo(antes.titulo),
    ],
  );
}
