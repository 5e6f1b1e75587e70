import type { TemarioDominado, TemarioDominadoDeAsignatura } from "../../../bridge/contrato/progreso.ts";
import { asignaturasDelCurso, cursoDeAsignatura, temasDeAsignatura } from "../../cursos/index.ts";
import { estadisticasPorTema } from "./estadisticasPorTema.ts";

export function temarioDominado(asignatura: number): TemarioDominado {
  const curso = cursoDeAsignatura(asignatura);
  return contarDominados(asignatura, curso === null ? new Set() : temasDominados(curso));
}

export function temarioDominadoDelCurso(curso: number): TemarioDominadoDeAsignatura[] {
  const dominados = temasDominados(curso);
  return asignaturasDelCurso(curso).map(({ id, nombre }) => {
    return { id, nombre, temario: contarDominados(id, dominados) };
  });
}

/** Los que las respuestas de todo el curso, y sus tarjetas, dan por dominados. */
export const temasDominados = (curso: number, ahora = new Date()): Set<number> =>
  new Set(
    estadisticasPorTema(curso, null, ahora).flatMap(({ tema_id, dominio_del_tema }) =>
      tema_id !== null && dominio_del_tema.dominado ? tema_id : [],
    ),
  );

function contarDominados(asignatura: number, dominados: ReadonlySet<number>): TemarioDominado {
  const temas = temasDeAsignatura(asignatura);
  const titulos = temas.filter(({ id }) => dominados.has(id)).map(({ titulo }) => titulo);
  return { temas: temas.length, dominados: titulos.length, titulos };
}
