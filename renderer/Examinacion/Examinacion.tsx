import { AlmacenDelCurso, AlmacenDeNavegacion } from "../almacenes/index.ts";
import { Boton, Esqueleto, Vacio } from "../kit/index.ts";
import { CursosSinLeer } from "../piezas/index.ts";
import { Sala } from "./Sala.tsx";

/** Los exámenes, el banco de preguntas y cómo se va, siempre del curso abierto. */
export function Examinacion() {
  const cargado = AlmacenDelCurso((curso) => curso.cargado);
  const error = AlmacenDelCurso((curso) => curso.error);
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);

  if (!cargado) return <Esqueleto alto={260} radio={20} rotulo="Leyendo tus cursos" />;
  // Al cambiar de curso la sala empieza de nuevo: un examen del otro rebotaría cada respuesta con el reloj corriendo.
  if (curso !== null) return <Sala key={curso} />;
  if (error !== null) return <CursosSinLeer />;
  return (
    <Vacio
      icono="estudios"
      titulo="No hay ningún curso abierto"
      texto="Los exámenes son de un curso. Elige cuál quieres arriba, en «Curso activo»."
      accion={
        <Boton variante="primario" icono="estudios" onClick={() => AlmacenDeNavegacion.getState().ir("estudios")}>
          Ir a Estudios
        </Boton>
      }
    />
  );
}
