import type { ReactNode } from "react";
import { Boton } from "../kit/index.ts";
import estilos from "./losas.module.css";

interface Props<Clave extends string> {
  readonly id: string;
  readonly titulo: string;
  readonly ayuda?: ReactNode;
  readonly opciones: readonly { readonly clave: Clave; readonly nombre: string; readonly pie?: string }[];
  readonly actual: string | null;
  readonly alElegir: (clave: Clave) => void;
}

/** Unas pocas opciones a la vista, con la elegida pulsada. */
export function GrupoDeOpciones<Clave extends string>({ id, titulo, ayuda, opciones, actual, alElegir }: Props<Clave>) {
  return (
    <div role="group" aria-labelledby={`tit-${id}`} className={estilos.grupo}>
      <h3 id={`tit-${id}`} className={estilos.titulo}>
        {titulo}
      </h3>
      {ayuda && <p className={estilos.nota}>{ayuda}</p>}
      <div className="fila">
        {opciones.map(({ clave, nombre, pie }) => (
          <Boton key={clave} tamano="sm" title={pie} activo={clave === actual} onClick={() => alElegir(clave)}>
            {nombre}
          </Boton>
        ))}
      </div>
    </div>
  );
}
