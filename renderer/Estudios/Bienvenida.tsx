import { AlmacenDelCursoDeEjemplo } from "../almacenes/index.ts";
import { Boton, Vacio } from "../kit/index.ts";
import type { AccionesDeEstudios } from "./Curso/CursoAbierto.tsx";

export function Bienvenida({ alDarDeAlta, alImportar }: Pick<AccionesDeEstudios, "alDarDeAlta" | "alImportar">) {
  const ocupado = AlmacenDelCursoDeEjemplo((ejemplo) => ejemplo.ocupado);
  return (
    <Vacio
      icono="estudios"
      titulo="Todavía no hay ningún curso"
      texto="Un curso, sus asignaturas, quién las da y el temario. Es lo que ORVELA necesita para hacer el resto: apuntes, preguntas, repaso y exámenes cuelgan de aquí."
      accion={
        <>
          <Boton variante="primario" tamano="lg" icono="mas" onClick={alDarDeAlta}>
            Dar de alta un curso
          </Boton>
          <Boton tamano="lg" onClick={alImportar}>
            Importar uno de un fichero
          </Boton>
          <Boton
            variante="fantasma"
            tamano="lg"
            cargando={ocupado}
            onClick={() => void AlmacenDelCursoDeEjemplo.getState().ver(true)}
          >
            Ver antes un curso de ejemplo
          </Boton>
        </>
      }
    />
  );
}
