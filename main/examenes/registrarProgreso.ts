import { asignaturas } from "../../bridge/contrato/asignaturas.ts";
import { examenes } from "../../bridge/contrato/examenes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { hoy } from "../../comun/tiempo/fechas.ts";
import { cursoActivo, cursoDeAsignatura } from "../cursos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { formatoOficialDeTest } from "./modelos/formatoOficial.ts";
import { modeloDeAsignatura } from "./modelos/modelos.ts";
import { repartoPorFlaquezas } from "./montar/repartoPorFlaquezas.ts";
import { estadisticasPorTema } from "./progreso/estadisticasPorTema.ts";
import { historialDeNotas } from "./progreso/historialDeNotas.ts";
import { prediccionDeNota } from "./progreso/predecirNota.ts";
import { rejillaSemanal } from "./progreso/rejillaSemanal.ts";
import { resumenDeAsignatura } from "./progreso/resumenDeAsignatura.ts";
import { temarioDominado, temarioDominadoDelCurso } from "./progreso/temarioDominado.ts";

/** Lo que dicen los exámenes de cómo va cada asignatura. */
export function registrarProgreso(): void {
  /** Lo que se cuenta del curso activo; sin ninguno, lo que haya que decir en su lugar. */
  const delCurso =
    <T, A extends unknown[]>(contar: (curso: number, ...args: A) => T, sinCurso: T) =>
    (_emisor: unknown, ...args: A): T => {
      const curso = cursoActivo();
      return curso === null ? sinCurso : contar(curso, ...args);
    };
  registrarCanal(
    examenes.evolucion,
    delCurso((curso, asignatura = null) => historialDeNotas(curso, asignatura), []),
  );
  registrarCanal(
    examenes.radar,
    delCurso((curso, asignatura = null) => estadisticasPorTema(curso, asignatura), []),
  );
  registrarCanal(
    examenes.calor,
    delCurso((curso, asignatura = null) => rejillaSemanal(curso, asignatura), { semanas: [], filas: [] }),
  );
  registrarCanal(examenes.reparto, delCurso(repartoPorFlaquezas, { temas: [], salen: 0, conBase: 0 }));
  registrarCanal(examenes.temarioDominadoDelCurso, delCurso(temarioDominadoDelCurso, []));
  registrarCanal(
    examenes.formatoOficial,
    delCurso((curso, asignatura = null) => {
      if (asignatura !== null && cursoDeAsignatura(asignatura) !== curso) return null;
      const modelo = modeloDeAsignatura(curso, asignatura);
      return modelo && formatoOficialDeTest(modelo);
    }, null),
  );
  registrarCanal(examenes.temarioDominado, (_emisor, asignatura) => temarioDominado(asignatura));
  registrarCanal(asignaturas.resumen, (_emisor, id) => resumenDeAsignatura(id));
  registrarCanal(asignaturas.prediccion, (_emisor, id, fecha = null) => {
    const ahora = new Date();
    if (fecha !== null) exigirExamenPorVenir(fecha, ahora);
    return prediccionDeNota(id, ahora, fecha);
  });
}

function exigirExamenPorVenir(fecha: string, ahora: Date): void {
  const [dia] = /^\d{4}-\d{2}-\d{2}(?=$|T\d{2}:\d{2}(?::\d{2}(?:\.\d+)?)?(?:Z|[+-]\d{2}:\d{2})?$)/.exec(fecha) ?? [];
  const momento = new Date(dia === fecha ? `${fecha}T00:00` : fecha);
  if (dia === undefined || Number.isNaN(momento.getTime())) throw new ErrorDeUso("Esa fecha de examen no se entiende.");
  if (hoy(momento) < hoy(ahora)) {
    throw new ErrorDeUso("Ese examen ya ha pasado: la nota probable es del que viene.");
  }
}
