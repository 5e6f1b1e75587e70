import { type ReactNode, useCallback, useEffect } from "react";
import type { PeticionEnIngles, PreguntasEnIngles } from "../../../bridge/contrato/preguntas.ts";
import { describirCoste } from "../../../comun/texto/numeros.ts";
import { AlmacenDelProveedorDeIA } from "../../almacenes/index.ts";
import { Boton, usarLectura } from "../../kit/index.ts";
import type { Inteligencia } from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { decirLoQueSeManda } from "./frasesDelIngles.ts";
import estilos from "./PreguntasEnIngles.module.css";

interface Props {
  readonly pedido: PeticionEnIngles;
  readonly rotulo: string;
  readonly inteligencia: Inteligencia;
  readonly escribiendo: boolean;
  /** Cuando cambian, lo que se mandaría también. */
  readonly datos: PreguntasEnIngles | null;
  readonly alPedir: (pedido: PeticionEnIngles) => void;
  readonly children?: ReactNode;
}

/** El botón y, al lado, lo que se manda y lo que cuesta: sin saberlo no se pide. */
export function PedirEnIngles({ pedido, rotulo, inteligencia, escribiendo, datos, alPedir, children }: Props) {
  const { asignaturaId, cuantas, sencillas = false } = pedido;
  const { nombre, esLocal } = AlmacenDelProveedorDeIA();
  const estimar = useCallback(
    () => orvela.preguntas.inglesEstimar({ asignaturaId, cuantas, sencillas }),
    [asignaturaId, cuantas, sencillas],
  );
  const { datos: estimacion, fallo, recargar } = usarLectura(estimar);
  // Sin quitar el precio de antes: el botón se apagaría un momento, y con él se perdería el foco.
  useEffect(() => recargar(), [recargar, datos]);
  const sePuede = inteligencia.estado === "lista" && (esLocal || (estimacion?.cuantas ?? 0) > 0);
  return (
    <div className={estilos.pedir}>
      {children}
      <Boton cargando={escribiendo} disabled={!sePuede && !escribiendo} onClick={() => alPedir(pedido)}>
        {rotulo}
      </Boton>
      {inteligencia.estado === "lista" && (
        <p className="nota">
          {estimacion
            ? `${decirLoQueSeManda(estimacion.cuantas, sencillas, esLocal ? null : nombre)} ${describirCoste(estimacion.centimos, esLocal)}`
            : fallo === null
              ? "Calculando el coste…"
              : esLocal
                ? "No cuesta nada."
                : "No se ha podido calcular el coste, así que no se pide."}
        </p>
      )}
    </div>
  );
}
