import { AlmacenDelCurso } from "../almacenes/index.ts";
import { SinCursoAbierto } from "../piezas/index.ts";
import { TareasDelCurso } from "./TareasDelCurso.tsx";

const SIN_CURSO =
  "Abre un curso en Estudios y aquí podrás apuntar lo que tengas que entregar y lo que quede pendiente.";

/** Lo que hay que hacer en el curso abierto. */
export function Tareas() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  if (curso !== null) return <TareasDelCurso key={curso} />;
  return <SinCursoAbierto icono="tareas" conCursos={SIN_CURSO} sinCursos={SIN_CURSO} />;
}
