import { useEffect } from "react";
import type { FuncionIa } from "../../comun/inteligencia/funciones.ts";
import { AlmacenDeDegradados } from "../almacenes/index.ts";
import { Boton, Icono, unir } from "../kit/index.ts";
import estilos from "./AvisoDeModoDegradado.module.css";
import { usarEstadoDeFuncion } from "./usarEstadoDeFuncion.ts";

interface Props {
  readonly funcion: FuncionIa;
  /** Al cambiar, vuelve a mirar cómo está la función. */
  readonly refresco?: unknown;
}

/** Lo que hay que saber antes de pedirle algo a la inteligencia: que está apagada, sin salida o cerca del tope del mes. */
export function AvisoDeModoDegradado({ funcion, refresco }: Props) {
  const ultimo = AlmacenDeDegradados(({ ultimos }) => ultimos[funcion]);
  const estado = usarEstadoDeFuncion(funcion, refresco, ultimo);
  useEffect(() => AlmacenDeDegradados.getState().montar(funcion), [funcion]);
  if (!estado?.aviso && !ultimo) return null;
  return (
    <div role="status" className="columna-8">
      {estado?.aviso && (
        <p className={unir(estilos.aviso, (estado.apagada || estado.degradaria) && estilos.importa)}>
          <Icono nombre="aviso" tam={15} />
          {estado.aviso}
        </p>
      )}
      {ultimo && (
        <div className={unir(estilos.aviso, estilos.importa)}>
          <Icono nombre="aviso" tam={15} />
          <p>{ultimo.frase}</p>
          <Boton variante="fantasma" tamano="sm" onClick={() => AlmacenDeDegradados.getState().olvidar(funcion)}>
            Entendido
          </Boton>
        </div>
      )}
    </div>
  );
}
