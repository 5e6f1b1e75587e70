import { useId, useState } from "react";
import { PORTADAS, type PortadaDelMes as Portada } from "../../../comun/aspecto/cuaderno.ts";
import { Boton } from "../../kit/index.ts";
import estilos from "./Cuaderno.module.css";

interface PropsDeLaFranja {
  readonly portada: Portada;
  readonly titulo: string;
}

/** La franja dibujada de encima del mes. */
export const PortadaDelMes = ({ portada, titulo }: PropsDeLaFranja) =>
  portada === "ninguna" ? null : (
    <div className={estilos.franja} data-portada={portada}>
      <p className={estilos.rotuloDelMes}>{titulo}</p>
    </div>
  );

interface PropsDelSelector {
  readonly actual: Portada;
  readonly alElegir: (portada: Portada) => void;
}

export function SelectorDePortadaDelMes({ actual, alElegir }: PropsDelSelector) {
  const [abierto, ponerAbierto] = useState(false);
  const id = useId();
  return (
    <div className={estilos.selector}>
      <Boton
        variante="fantasma"
        tamano="sm"
        aRas="principio"
        aria-expanded={abierto}
        aria-controls={abierto ? id : undefined}
        onClick={() => ponerAbierto(!abierto)}
      >
        {abierto ? "Cerrar" : "Portada de este mes"}
      </Boton>
      {abierto && (
        <div id={id} role="group" aria-label="Portada de este mes" className="fila">
          {PORTADAS.map(({ clave, nombre }) => (
            <Boton key={clave} tamano="sm" activo={clave === actual} onClick={() => alElegir(clave)}>
              {nombre}
            </Boton>
          ))}
        </div>
      )}
    </div>
  );
}
