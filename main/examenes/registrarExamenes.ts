import { examenes } from "../../bridge/contrato/examenes.ts";
import { preguntas } from "../../bridge/contrato/preguntas.ts";
import { cursoActivo, cursoDeAsignatura } from "../cursos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { estadisticasPorTema, temarioDominado } from "./estadisticasPorTema.ts";
import { hayExamenEnCurso, listarExamenes } from "./examenes.ts";
import { contarPreguntas } from "./preguntas.ts";

export function registrarExamenes(): void {
  registrarCanal(preguntas.cuantas, (_emisor, asignatura = null) => {
    const curso = cursoActivo();
    return curso === null || hayExamenEnCurso(curso) ? 0 : contarPreguntas(curso, asignatura);
  });
  registrarCanal(examenes.listar, (_emisor, asignatura = null) => {
    const curso = asignatura === null ? cursoActivo() : cursoDeAsignatura(asignatura);
    return curso === null ? [] : listarExamenes(curso, asignatura);
  });
  registrarCanal(examenes.radar, (_emisor, asignatura = null) => {
    const curso = cursoActivo();
    return curso === null ? [] : estadisticasPorTema(curso, asignatura);
  });
  registrarCanal(examenes.temarioDominado, (_emisor, asignatura) => temarioDominado(asignatura));
}
