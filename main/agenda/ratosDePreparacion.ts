import type { Evento } from "../../bridge/contrato/eventos.ts";
import { diaDeUnaFecha } from "../../comun/tiempo/fechas.ts";
import { consultarTodas, ejecutar } from "../datos/index.ts";

/** Lo que llevan escrito los ratos que se aceptan para preparar un examen o una entrega. */
export const paraPrepararlo = (titulo: string): string =>
  `Bloque de la semana que te propuso ORVELA para preparar «${titulo}», y que aceptaste.`;

const LARGO_DEL_TITULO = 200;

/** Por él se sabe que ese día ya se prepara: se corta aquí como lo corta el calendario. */
export function tituloDePreparacion({
  tipo,
  titulo,
  asignatura_nombre,
}: Pick<Evento, "tipo" | "titulo" | "asignatura_nombre">): string {
  const entero =
    tipo === "examen" ? `Preparar el ${nombrarExamen(asignatura_nombre ?? titulo)}` : `Avanzar «${titulo}»`;
  return entero.slice(0, LARGO_DEL_TITULO);
}

/** Sin asignatura queda lo que escribió el estudiante, que suele empezar ya por «Examen de…». */
const nombrarExamen = (de: string) => (/^examen\s/i.test(de) ? `e${de.slice(1)}` : `examen de ${de}`);

/** Muchos exámenes se llaman sólo «Examen». */
const DE_LA_ASIGNATURA = "borrado_en IS NULL AND estudio_id IS ? AND asignatura_id IS ?";

type Momento = Pick<Evento, "id" | "inicio">;

/**
 * Los ratos a partir de un momento que se aceptaron para un examen que ya no está detrás, si tampoco queda otro que se
 * llame igual, de la misma asignatura. Los que el estudiante ha reescrito son suyos.
 */
export function ratosQueYaNoPreparan({ titulo, tipo, estudio_id, asignatura_id }: Evento, desde: Date): number[] {
  if (tipo !== "examen" && tipo !== "entrega") return [];
  const examenes = consultarTodas<Momento>(
    `SELECT id, inicio FROM eventos WHERE ${DE_LA_ASIGNATURA} AND tipo IN ('examen', 'entrega') AND titulo = ?`,
    [estudio_id, asignatura_id, titulo],
  ).map(({ inicio }) => diaDeUnaFecha(inicio));
  return consultarTodas<Momento>(
    `SELECT id, inicio FROM eventos WHERE ${DE_LA_ASIGNATURA} AND tipo = 'estudio' AND descripcion = ?`,
    [estudio_id, asignatura_id, paraPrepararlo(titulo)],
  )
    .filter(({ inicio }) => Date.parse(inicio) > desde.getTime())
    .filter(({ inicio }) => !examenes.some((dia) => dia > diaDeUnaFecha(inicio)))
    .map((rato) => rato.id);
}

/** Con otro nombre o de otra asignatura, el examen se lleva sus ratos: por lo que llevan escrito se sabe que son suyos. */
export function llevarSusRatos(antes: Evento, despues: Evento): void {
  const [llamaba, llama] = [antes, despues].map(tituloDePreparacion);
  if (llamaba === llama && antes.titulo === despues.titulo && antes.asignatura_id === despues.asignatura_id) return;
  ejecutar(
    `UPDATE eventos SET titulo = CASE titulo WHEN ? THEN ? ELSE titulo END, descripcion = ?, asignatura_id = ?,
       actualizado_en = ?, pendiente_de_subir = 1
     WHERE ${DE_LA_ASIGNATURA} AND tipo = 'estudio' AND descripcion = ? AND inicio < ?`,
    [
      llamaba,
      llama,
      paraPrepararlo(despues.titulo),
      despues.asignatura_id,
      new Date().toISOString(),
      antes.estudio_id,
      antes.asignatura_id,
      paraPrepararlo(antes.titulo),
      antes.inicio, // los de después son de otro que se llama igual
    ],
  );
}
