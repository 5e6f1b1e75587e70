import { type ReactNode, useEffect } from "react";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "./enJuego.module.css";

interface Props {
  readonly titulo: string;
  /** La de la pregunta que se ve: cada una se empieza a leer por arriba, aunque la corrección de la de antes fuera larga. */
  readonly posicion: number;
  /** «3 de 10», y lo que haga falta tener a la vista todo el rato. */
  readonly marcha: ReactNode;
  readonly alDejarlo: () => void;
  readonly children: ReactNode;
}

/** El marco en el que se juega, sea a lo que sea. */
export function MesaDeJuego({ titulo, posicion, marcha, alDejarlo, children }: Props) {
  useEffect(() => {
    document.getElementById("contenido")?.scrollTo(0, 0);
  }, [posicion]);
  return (
    <Losa titulo={titulo} accion={<div className={estilos.marcha}>{marcha}</div>}>
      <div className="columna-20">
        {children}
        <footer className={estilos.pie}>
          <Boton variante="fantasma" aRas="principio" onClick={alDejarlo}>
            Dejarlo aquí
          </Boton>
        </footer>
      </div>
    </Losa>
  );
}
