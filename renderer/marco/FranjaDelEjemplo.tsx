import { useEffect } from "react";
import type { ClaveDeSeccion } from "../../comun/secciones.ts";
import { AlmacenDelCurso, AlmacenDelCursoDeEjemplo, AlmacenDeNavegacion } from "../almacenes/index.ts";
import { Boton } from "../kit/index.ts";
import estilos from "./FranjaDelEjemplo.module.css";

const CADA = 30_000;

/** Lo que no es de ningún curso sigue siendo suyo, y lo que toque aquí se queda. */
const LO_QUE_SI_ES_TUYO: { readonly [S in ClaveDeSeccion]?: string } = {
  diario: "El Diario sí es el tuyo: lo que escribas se queda.",
  ajustes: "Los ajustes sí son los tuyos.",
};

/** Recuerda que lo que se ve es el curso de ejemplo, y devuelve al propio. */
export function FranjaDelEjemplo() {
  const viendolo = AlmacenDelCurso(({ activo }) => activo?.es_ejemplo === 1);
  return viendolo ? <Franja /> : null;
}

function Franja() {
  const seccion = AlmacenDeNavegacion(({ actual }) => actual);
  const esperando = AlmacenDelCursoDeEjemplo(({ estado }) => (estado?.viendo ? estado.esperando : 0));
  const sinCurso = AlmacenDelCursoDeEjemplo(({ estado }) => estado?.viendo === true && estado.cursoReal === null);
  const ocupado = AlmacenDelCursoDeEjemplo((ejemplo) => ejemplo.ocupado);

  useEffect(() => {
    const { cargar } = AlmacenDelCursoDeEjemplo.getState();
    void cargar();
    const reloj = setInterval(() => void cargar(), CADA);
    return () => clearInterval(reloj);
  }, []);

  return (
    <div className={estilos.franja}>
      <div role="status" className={estilos.texto}>
        <p>
          <strong>Estás viendo el curso de ejemplo</strong> ·{" "}
          {LO_QUE_SI_ES_TUYO[seccion] ?? "Nada de esto es tuyo, y aquí no se usa ninguna inteligencia."}
        </p>
        {esperando > 0 && (
          <p>
            Lo que te llegue mientras tanto espera a que vuelvas (ahora hay{" "}
            {esperando === 1 ? "1 cosa esperando" : `${esperando} cosas esperando`}).
          </p>
        )}
      </div>
      <Boton tamano="sm" disabled={ocupado} onClick={() => void AlmacenDelCursoDeEjemplo.getState().ver(false)}>
        {sinCurso ? "Salir del ejemplo" : "Volver a mi curso"}
      </Boton>
    </div>
  );
}
