import { ErrorDeUso } from "../../comun/errores.ts";
import { cursoActivo, exigirCursoActivo } from "../cursos/index.ts";

/** Lo que se mira sin ningún curso abierto no es un fallo: no hay nada. */
export function enElCurso<T>(mirar: (curso: number) => T, siNoHay: T): T {
  const curso = cursoActivo();
  return curso === null ? siNoHay : mirar(curso);
}

/** Como `exigirCursoActivo`, para lo que se pone sin ir a ninguna lista en la que elegir curso. */
export function exigirCursoDelReloj(): number {
  if (cursoActivo() === null) throw new ErrorDeUso("No hay ningún curso abierto.");
  return exigirCursoActivo();
}
