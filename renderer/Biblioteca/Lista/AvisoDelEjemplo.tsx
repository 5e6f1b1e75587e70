import { avisarDeSueltaEnElEjemploDeLaBiblioteca, irAMiCurso } from "../../../comun/material/soltar.ts";
import { AlmacenDelCurso, AlmacenDelCursoDeEjemplo } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import estilos from "./ListaDeMaterial.module.css";

/** Mirando el curso de ejemplo, lo que el estudiante ha añadido está en el suyo: sin esto creería que se ha perdido. */
export function AvisoDelEjemplo() {
  const enElEjemplo = AlmacenDelCurso(({ activo }) => activo?.es_ejemplo === 1);
  const estado = AlmacenDelCursoDeEjemplo((ejemplo) => ejemplo.estado);
  const ocupado = AlmacenDelCursoDeEjemplo((ejemplo) => ejemplo.ocupado);
  if (!enElEjemplo || !estado?.viendo) return null;
  const frase = avisarDeSueltaEnElEjemploDeLaBiblioteca(estado.tuyoMientras, estado.cursoReal);
  return (
    frase && (
      <div className={estilos.aviso}>
        <p>{frase}</p>
        {estado.cursoReal && (
          <Boton tamano="sm" cargando={ocupado} onClick={() => void AlmacenDelCursoDeEjemplo.getState().ver(false)}>
            {irAMiCurso}
          </Boton>
        )}
      </div>
    )
  );
}
