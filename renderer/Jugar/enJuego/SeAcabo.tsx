import { type ReactNode, useEffect } from "react";
import { Boton, Losa } from "../../kit/index.ts";
import { usarFocoDelJuego } from "./usarFocoDelJuego.ts";
import estilos from "./enJuego.module.css";

interface Props {
  readonly titulo?: string | undefined;
  readonly pie?: string;
  readonly children: ReactNode;
  readonly alVolver: () => void;
}

/** Cómo ha ido, al acabar. */
export function SeAcabo({ titulo = "Se acabó", pie, children, alVolver }: Props) {
  usarFocoDelJuego("volver", null);
  // El foco está abajo del todo, y lo que hay que leer empieza arriba.
  useEffect(() => {
    document.getElementById("contenido")?.scrollTo(0, 0);
  }, []);
  return (
    <Losa titulo={titulo} pie={pie}>
      <div className="columna-20">
        <div role="status" className={estilos.resumen}>
          {children}
        </div>
        <div>
          <Boton variante="primario" data-foco="volver" onClick={alVolver}>
            Volver a los juegos
          </Boton>
        </div>
      </div>
    </Losa>
  );
}
