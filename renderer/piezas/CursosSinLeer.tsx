import { AlmacenDelCurso } from "../almacenes/index.ts";
import { FalloAlLeer } from "../kit/index.ts";

export function CursosSinLeer() {
  const error = AlmacenDelCurso((curso) => curso.error);
  const cargando = AlmacenDelCurso((curso) => curso.cargando);
  return (
    <FalloAlLeer
      titulo="No se han podido leer tus cursos"
      texto={`${error} Tus datos siguen en su sitio: esto es un fallo al leerlos, no una pérdida.`}
      cargando={cargando}
      alReintentar={() => AlmacenDelCurso.getState().cargar(true)}
    />
  );
}
