import type { NodoDelEsquema } from "../../../bridge/contrato/paqueteDeOposicion.ts";
import type { LenguaDeOposicion } from "../../../comun/oposiciones/paquete.ts";
import estilos from "../Oposiciones.module.css";
import { Texto } from "../piezas/Texto.tsx";

interface Props {
  readonly nodos: readonly NodoDelEsquema[];
  readonly lengua: LenguaDeOposicion;
}

/** Todo abierto de entrada; cada rama se puede recoger. */
export const ArbolDelEsquema = ({ nodos, lengua }: Props) => (
  <ul className={`puntos ${estilos.puntos}`}>
    {nodos.map(({ texto, hijos = [] }, i) => (
      <li key={i}>
        {hijos.length === 0 ? (
          <Texto de={texto} lengua={lengua} />
        ) : (
          <details open>
            <summary>
              <Texto de={texto} lengua={lengua} />
            </summary>
            <ArbolDelEsquema nodos={hijos} lengua={lengua} />
          </details>
        )}
      </li>
    ))}
  </ul>
);
