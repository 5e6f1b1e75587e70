/*
 * Gathers the glossary entries stored inside the notes into one flat list, each with the note and
 * subject it comes from. One query picks the notes, newest first, and the JSON of each is then
 * opened here, so the terms keep that order.
 */
import { consultarTodas } from "../datos/index.ts";
import { APUNTE_VIGENTE } from "./apuntes.ts";
import { leerDatosDeApunte } from "./datosDeApunte.ts";

/** Un término definido en un apunte, y de dónde sale. */
interface TerminoDeApunte {
  readonly termino: string;
  readonly definicion: string;
  readonly apunte_id: number;
  readonly apunte_titulo: string;
  readonly asignatura_id: number | null;
  readonly asignatura_nombre: string | null;
}

/**
 * Limits notes, not terms: a single note can give many.
 */
const APUNTES_COMO_MUCHO = 300;

/** Los de una asignatura o, sin ella, los de todo el curso. Primero, los del apunte más nuevo. */
export function terminosDeApuntes(asignatura: number | null, curso: number | null): TerminoDeApunte[] {
  // With a subject, the course is ignored. The limit applies before the join, and the order is
  // repeated outside because a join need not keep that of its subquery.
  const apuntes = consultarTodas<Omit<TerminoDeApunte, "termino" | "definicion"> & { datos: string }>(
    `SELECT p.id AS apunte_id, p.titulo AS apunte_titulo, p.asignatura_id, a.nombre AS asignatura_nombre, p.datos
     FROM (SELECT * FROM apuntes WHERE ${APUNTE_VIGENTE} AND datos IS NOT NULL
             AND iif(@asignatura IS NULL, estudio_id = @curso, asignatura_id = @asignatura)
           ORDER BY creado_en DESC, id DESC LIMIT ${APUNTES_COMO_MUCHO}) p
     LEFT JOIN asignaturas a ON a.id = p.asignatura_id ORDER BY p.creado_en DESC, p.id DESC`,
    { asignatura, curso },
  );
  return apuntes.flatMap(({ datos, ...deDonde }) => {
    const glosario: readonly unknown[] = leerDatosDeApunte(datos).glosario;
    return glosario.flatMap((entrada) => {
      const { termino, definicion } = (entrada ?? {}) as { termino?: unknown; definicion?: unknown };
      // An entry without a textual term is skipped, while one lacking only its definition stays
      // with an empty one.
      if (typeof termino !== "string") return [];
      return { termino, definicion: typeof definicion === "string" ? definicion.trim() : "", ...deDonde };
    });
  });
}
