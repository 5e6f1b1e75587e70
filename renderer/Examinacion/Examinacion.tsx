import { AlmacenDelCurso } from "../almacenes/index.ts";
import { SinCursoAbierto } from "../piezas/index.ts";
import { Sala } from "./Sala.tsx";

/** Los exámenes, el banco de preguntas y cómo se va, siempre del curso abierto. */
export function Examinacion() {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  // Al cambiar de curso la sala empieza de nuevo: un examen del otro rebotaría cada respuesta con el reloj corriendo.
  if (curso !== null) return <Sala key={curso} />;
  return (
    <SinCursoAbierto
      icono="estudios"
      conCursos="Los exámenes son de un curso. Elige cuál quieres arriba, en «Curso activo»."
      sinCursos="Los exámenes son de un curso, y sus preguntas salen de su material. Crea uno en Estudios y vuelve aquí."
    />
  );
}
