import { AlmacenDelCurso } from "../almacenes/index.ts";
import { Boton, Vacio } from "../kit/index.ts";

/** Lo que se ve cuando no se han podido leer los cursos: que nadie crea que no tiene ninguno. */
export function CursosSinLeer() {
  const error = AlmacenDelCurso((curso) => curso.error);
  const cargando = AlmacenDelCurso((curso) => curso.cargando);
  return (
    <Vacio
      icono="aviso"
      titulo="No se han podido leer tus cursos"
      texto={`${error} Tus datos siguen en su sitio: esto es un fallo al leerlos, no una pérdida.`}
      accion={
        <Boton variante="primario" cargando={cargando} onClick={() => void AlmacenDelCurso.getState().cargar(true)}>
          Reintentar
        </Boton>
      }
    />
  );
}
