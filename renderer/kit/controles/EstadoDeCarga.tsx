import type { ReactNode } from "react";
import { Boton } from "./Boton.tsx";
import { Esqueleto } from "./Esqueleto.tsx";
import estilos from "./EstadoDeCarga.module.css";
import { type Carga, usarEspera } from "./usarCarga.ts";

interface PropsDeEstadoDeCarga<T> {
  readonly carga: Carga<T>;
  readonly alto?: number;
  readonly children: (datos: T) => ReactNode;
}

export function EstadoDeCarga<T>({ carga: { datos, fallo, recargar }, alto = 70, children }: PropsDeEstadoDeCarga<T>) {
  usarEspera(datos === null && fallo === null);
  if (fallo !== null) {
    return (
      <div role="alert" className={estilos.fallo}>
        <p>No se ha podido leer: {fallo.replace(/\.\s*$/, "")}. Tus datos siguen en su sitio.</p>
        <Boton tamano="sm" onClick={recargar}>
          Reintentar
        </Boton>
      </div>
    );
  }
  return datos === null ? <Esqueleto alto={alto} radio={14} /> : children(datos);
}
