import { horario } from "../../bridge/contrato/horario.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { asignaturasDelCurso } from "../cursos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { enElCurso, exigirCursoDelReloj } from "./enElCurso.ts";
import {
  borrarClaseDelHorario,
  choquesDeHorario,
  crearClaseDelHorario,
  editarClaseDelHorario,
  franjaEsDelCurso,
  horarioDelCurso,
} from "./horario.ts";

export function registrarHorario(): void {
  registrarCanal(horario.ver, () => enElCurso(horarioDelCurso, []));
  registrarCanal(horario.delDia, (_emisor, dia) =>
    enElCurso((curso) => horarioDelCurso(curso).filter((clase) => clase.dia === dia), []),
  );
  registrarCanal(
    horario.guardar,
    (_emisor, { id, ...franja }) => {
      const curso = exigirCursoDelReloj();
      if (!asignaturasDelCurso(curso).some((asignatura) => asignatura.id === franja.asignatura_id)) {
        throw new ErrorDeUso("Esa asignatura no es de este curso.");
      }
      if (franja.hasta <= franja.desde) throw new ErrorDeUso("La clase no puede terminar antes de empezar.");
      const completa = { ...franja, aula: franja.aula ?? null };
      const guardada = id ?? crearClaseDelHorario({ ...completa, estudio_id: curso });
      if (id) {
        exigirFranjaDelCurso(id, curso);
        editarClaseDelHorario(id, completa);
      }
      return { id: guardada, choca: choquesDeHorario(curso, franja, guardada) };
    },
    exigirCursoDelReloj,
  );
  registrarCanal(
    horario.borrar,
    (_emisor, id) => {
      exigirFranjaDelCurso(id, exigirCursoDelReloj());
      borrarClaseDelHorario(id);
    },
    exigirCursoDelReloj,
  );
}

function exigirFranjaDelCurso(id: number, curso: number): void {
  if (!franjaEsDelCurso(id, curso)) throw new ErrorDeUso("Esa franja no es de este curso.");
}
