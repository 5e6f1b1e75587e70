import type { RejillaDeSemanas } from "../../../bridge/contrato/progreso.ts";
import { hoy, lunesDeLaSemana, sumarDias } from "../../../comun/tiempo/fechas.ts";
import { compararNombres } from "../../../comun/texto/textos.ts";
import { consultarTodas } from "../../datos/index.ts";
import { RESPUESTA_CON_VEREDICTO } from "../examenes.ts";

const SEMANAS_DE_LA_REJILLA = 8;

interface DiaDelTema {
  readonly tema_id: number | null;
  readonly titulo: string | null;
  readonly dia: string;
  readonly aciertos: number;
  readonly total: number;
}

/** Los aciertos de cada tema, semana a semana; primero el más contestado. */
export function rejillaSemanal(curso: number, asignatura: number | null = null, ahora = new Date()): RejillaDeSemanas {
  const ultimo = lunesDeLaSemana(hoy(ahora));
  const semanas = Array.from({ length: SEMANAS_DE_LA_REJILLA }, (_, i) =>
    sumarDias(ultimo, 7 * (i + 1 - SEMANAS_DE_LA_REJILLA)),
  );
  const finales = [...semanas.slice(1), sumarDias(ultimo, 7)];
  const filas = [
    ...Map.groupBy(contestadoPorDia(curso, asignatura, semanas[0]!, finales.at(-1)!), ({ tema_id }) => tema_id),
  ].map(([tema_id, dias]) => {
    const celdas = semanas.map((lunes, i) => sumar(dias.filter(({ dia }) => dia >= lunes && dia < finales[i]!)));
    return { tema_id, titulo: dias[0]?.titulo ?? "Sin tema", celdas };
  });
  const respuestas = ({ celdas }: RejillaDeSemanas["filas"][number]) => sumar(celdas).total;
  return {
    semanas,
    filas: filas.toSorted((a, b) => respuestas(b) - respuestas(a) || compararNombres(a.titulo, b.titulo)),
  };
}

const sumar = (tandas: readonly { readonly aciertos: number; readonly total: number }[]) => ({
  aciertos: tandas.reduce((suma, { aciertos }) => suma + aciertos, 0),
  total: tandas.reduce((suma, { total }) => suma + total, 0),
});

const contestadoPorDia = (curso: number, asignatura: number | null, desde: string, hasta: string): DiaDelTema[] =>
  consultarTodas<DiaDelTema>(
    `SELECT r.tema_id_snapshot AS tema_id, COALESCE(MAX(r.tema_titulo_snapshot), t.titulo) AS titulo,
       date(e.terminado_en, 'localtime') AS dia, SUM(r.correcta) AS aciertos, COUNT(*) AS total
     FROM examenes e JOIN respuestas r ON r.examen_id = e.id LEFT JOIN temas t ON t.id = r.tema_id_snapshot
     WHERE e.estudio_id = @curso AND ${RESPUESTA_CON_VEREDICTO}
       AND (@asignatura IS NULL OR e.asignatura_id = @asignatura)
       AND date(e.terminado_en, 'localtime') >= @desde AND date(e.terminado_en, 'localtime') < @hasta
     GROUP BY r.tema_id_snapshot, dia`,
    { curso, asignatura, desde, hasta },
  );
