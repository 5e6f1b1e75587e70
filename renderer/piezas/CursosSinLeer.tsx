import { AlmacenDelCurso } from "../almacenes/index.ts";
import { FalloAlLeer } from "../kit/index.ts";

export function CursosSinLeer() {
  const error = AlmacenDelCurso((curso) => curso.error);
  const cargando = AlmacenDelCurso((curso) => curso.cargando);
  return (
    <FalloAlLeer
      titulo="No se han podido leer tus cursos"
      texto={`${error} No se ha borrado nada.`}
      cargando={cargando}
      alReintentar={() => AlmacenDelCurso.getState().cargar(true)}
    />
  );
}
