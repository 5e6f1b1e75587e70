import { useEffect, useRef } from "react";
import type { EstadoDelEjemplo } from "../../../bridge/contrato/ejemplo.ts";
import { AlmacenDelCurso, AlmacenDelCursoDeEjemplo } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import comunes from "../losas.module.css";

export function CursoDeEjemplo() {
  const { estado, ocupado, cargar, ver, borrar } = AlmacenDelCursoDeEjemplo();
  const viendolo = AlmacenDelCurso(({ activo }) => activo?.es_ejemplo === 1);
  const verlo = useRef<HTMLButtonElement>(null);
  useEffect(() => void cargar(), [cargar, viendolo]);

  const borrarlo = () => {
    verlo.current?.focus(); // los botones de la pregunta se van con el curso
    void borrar();
  };
  return (
    <Losa
      ancla="ajuste-curso-de-ejemplo"
      titulo="Curso de ejemplo"
      ayudaDe="curso-de-ejemplo"
      pie="Es inventado y no se mezcla con lo tuyo: no entra en tu repaso, tus metas, tu copia de Drive ni lo que te llevas, y mientras lo miras no se llama a ninguna inteligencia."
      accion={
        <Boton ref={verlo} tamano="sm" activo={viendolo} cargando={ocupado} onClick={() => void ver(!viendolo)}>
          Ver el curso de ejemplo
        </Boton>
      }
    >
      <div className={comunes.grupo}>
        <p>
          Un curso de una oposición sanitaria, con temario, apuntes, preguntas, tarjetas, exámenes corregidos, clases y
          tareas, para ver cómo se ve ORVELA con un curso lleno. {decirComoEsta(viendolo, estado)}
        </p>
        {estado?.viendo && <p className={comunes.nota}>{decirAdondeSeVuelve(estado)}</p>}
        {estado?.existe && (
          <BotonQuePregunta
            disabled={ocupado}
            pregunta="¿Lo borro entero, también de la papelera? No toca nada tuyo y no se puede deshacer, pero puedes volver a crearlo cuando quieras."
            si="Sí, borrarlo"
            alConfirmar={borrarlo}
          >
            Borrar el curso de ejemplo
          </BotonQuePregunta>
        )}
      </div>
    </Losa>
  );
}

function decirComoEsta(viendolo: boolean, estado: EstadoDelEjemplo | null): string {
  if (viendolo) return "Lo estás viendo ahora.";
  return estado?.existe
    ? "Está creado; al encenderlo pasas a verlo."
    : "Se crea al encenderlo, en tu ordenador y sin ninguna inteligencia.";
}

const decirAdondeSeVuelve = ({ cursoReal }: EstadoDelEjemplo) =>
  cursoReal
    ? `Al apagarlo vuelves a «${cursoReal.nombre}». Lo que llegue mientras tanto va ahí.`
    : "No tenías ningún curso abierto: al apagarlo te quedas sin curso. Lo que llegue mientras tanto se guarda sin curso y se coloca al abrir uno.";
