import type { Asignatura } from "../../../bridge/contrato/asignaturas.ts";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { asignaturasDelCurso, temasDeAsignatura } from "../../cursos/index.ts";

export interface Temario {
  readonly asignatura: Asignatura;
  /** Por su título. */
  readonly temas: ReadonlyMap<string, Tema>;
}

export type Temarios = ReadonlyMap<string, Temario>;

/** Las asignaturas del curso recién creado, por su nombre. */
export const leerTemarios = (curso: number): Temarios =>
  new Map(
    asignaturasDelCurso(curso).map((asignatura) => [
      asignatura.nombre,
      { asignatura, temas: new Map(temasDeAsignatura(asignatura.id).map((tema) => [tema.titulo, tema])) },
    ]),
  );
