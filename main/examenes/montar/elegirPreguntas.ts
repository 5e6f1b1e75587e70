import { barajar } from "../../../comun/azar.ts";
import { consultarTodas, consultarUna } from "../../datos/index.ts";
import { DE_QUE_ASIGNATURA } from "../tituloDelTema.ts";

interface FiltroDePreguntas {
  /** Nada: de todo el curso. */
  readonly asignaturaId?: number | null;
  /** Ninguno: de todos. */
  readonly temas: readonly number[];
}

export interface FiltroDeExamen extends FiltroDePreguntas {
  readonly cuantas: number;
}

/** Cuántas como mucho de cada tema; 0 para las que no tienen ninguno. El tema que no está no da nada. */
export type Cupos = ReadonlyMap<number, number>;

/** Sin opciones que leer, o con la buena fuera de ellas, una pregunta sólo puede salir mal. */
const SE_PUEDE_CONTESTAR = `TRIM(p.correcta) GLOB '[0-9]*'
    AND iif(json_valid(p.opciones), CAST(p.correcta AS INTEGER) < json_array_length(p.opciones), 0)`;

/** Sólo preguntas de test, que son las únicas que un examen sabe corregir. */
const ELEGIBLES = `FROM preguntas p
  WHERE p.estudio_id = @curso AND p.tipo = 'test' AND p.activa = 1 AND p.archivada_en IS NULL
    AND (@asignaturaId IS NULL OR p.asignatura_id = @asignaturaId)
    AND (@temas = '[]' OR p.tema_id IN (SELECT value FROM json_each(@temas)))
    AND ${SE_PUEDE_CONTESTAR}`;

const parametros = (curso: number, { asignaturaId = null, temas }: FiltroDePreguntas) => ({
  curso,
  asignaturaId,
  temas: JSON.stringify(temas),
});

/** Al azar y por rondas: de cada tema sale una antes de que de ninguno salgan dos. */
export function elegirPreguntas(curso: number, filtro: FiltroDeExamen, cupos?: Cupos): number[] {
  const elegibles = consultarTodas<{ id: number; tema: number }>(
    `SELECT p.id, COALESCE(p.tema_id, 0) AS tema ${ELEGIBLES}`,
    parametros(curso, filtro),
  );
  const grupos = [...Map.groupBy(barajar(elegibles), ({ tema }) => tema)].map(([tema, preguntas]) =>
    preguntas.slice(0, cupos ? (cupos.get(tema) ?? 0) : filtro.cuantas),
  );
  const rondas = Math.max(0, ...grupos.map((grupo) => grupo.length));
  return Array.from({ length: rondas }, (_, ronda) => grupos.flatMap((grupo) => grupo[ronda]?.id ?? []))
    .flat()
    .slice(0, filtro.cuantas);
}

export const contarElegibles = (curso: number, filtro: FiltroDePreguntas): number =>
  consultarUna<{ n: number }>(`SELECT COUNT(*) AS n ${ELEGIBLES}`, parametros(curso, filtro))!.n;

interface TemaDisponible {
  readonly tema_id: number | null;
  readonly titulo: string | null;
  readonly disponibles: number;
}

/** En el orden del temario; las que no tienen tema, al final. */
export const disponiblesPorTema = (curso: number, filtro: FiltroDePreguntas): TemaDisponible[] =>
  consultarTodas<TemaDisponible>(
    `SELECT d.tema_id, t.titulo || iif(@asignaturaId IS NULL, ${DE_QUE_ASIGNATURA}, '') AS titulo, d.disponibles
     FROM (SELECT p.tema_id, COUNT(*) AS disponibles ${ELEGIBLES} GROUP BY p.tema_id) d
     LEFT JOIN temas t ON t.id = d.tema_id ORDER BY d.tema_id IS NULL, COALESCE(t.orden, 0), d.tema_id`,
    parametros(curso, filtro),
  );
