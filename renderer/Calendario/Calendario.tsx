import { AlmacenDelCurso } from "../almacenes/index.ts";
import { SinCursoAbierto } from "../piezas/index.ts";
import { CalendarioDelCurso } from "./CalendarioDelCurso.tsx";

const SIN_CURSO = "Abre un curso en Estudios y aquí verás sus clases, sus exámenes y lo que tengas que entregar.";

export function Calendario() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  if (curso !== null) return <CalendarioDelCurso key={curso} />;
  return <SinCursoAbierto icono="calendario" conCursos={SIN_CURSO} sinCursos={SIN_CURSO} />;
}
