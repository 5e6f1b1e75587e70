import { useEffect, useRef } from "react";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton } from "../../kit/index.ts";
import type { TarjetaEnCola } from "../repasoEnMarcha.ts";
import estilos from "./TarjetaEnCurso.module.css";

interface Props {
  readonly tarjeta: TarjetaEnCola;
  readonly quitar: () => Promise<void>;
  readonly preguntando: boolean;
  readonly preguntar: (si: boolean) => void;
}

export function QuitarLaTarjeta({ tarjeta: { estudio_id: suCurso }, quitar, preguntando, preguntar }: Props) {
  const curso = AlmacenDelCurso(({ activo }) => activo?.id ?? null);
  const boton = useRef<HTMLButtonElement>(null);
  const pregunta = useRef<HTMLDivElement>(null);
  const preguntaba = useRef(preguntando);
  useEffect(() => {
    if (preguntaba.current === preguntando) return;
    preguntaba.current = preguntando;
    (preguntando ? pregunta : boton).current?.focus();
  }, [preguntando]);

  if (suCurso !== null && suCurso !== curso) {
    return (
      <p className={estilos.nota}>
        Esta tarjeta es de un curso cerrado. Sigue saliendo porque ya estaba en tu memoria, pero no se puede quitar: lo
        de un curso cerrado no se toca.
      </p>
    );
  }
  if (!preguntando) {
    return (
      <Boton
        ref={boton}
        variante="fantasma"
        tamano="sm"
        aRas="principio"
        className={estilos.quitar}
        onClick={() => preguntar(true)}
      >
        Quitar esta tarjeta
      </Boton>
    );
  }
  return (
    <div
      ref={pregunta}
      role="group"
      aria-label="¿Quitar esta tarjeta?"
      tabIndex={-1}
      data-foco-tecnico
      className={`fila ${estilos.pregunta}`}
    >
      <p>
        Dejará de salir en el repaso. Lo que ya repasaste de ella se queda en tu historial, y la pregunta de la que
        salió no se toca.
      </p>
      <Boton variante="fantasma" tamano="sm" onClick={() => preguntar(false)}>
        Déjala
      </Boton>
      <Boton variante="peligro" tamano="sm" onClick={() => void quitar().then(() => preguntar(false))}>
        Quitarla
      </Boton>
    </div>
  );
}
