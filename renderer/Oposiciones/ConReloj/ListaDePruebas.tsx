import type { ReactNode } from "react";
import type { ExamenEnLista } from "../../../bridge/contrato/oposiciones.ts";
import { conComa } from "../../../comun/texto/numeros.ts";
import { Boton, Esqueleto, Fallo, FalloAlLeer, type Lectura } from "../../kit/index.ts";
import estilos from "../Oposiciones.module.css";
import { LoQueQuedoAMedias } from "./LoQueQuedoAMedias.tsx";
import type { Pruebas } from "./usarPruebas.ts";

interface PropsDeLaLista<T> {
  readonly que: "exámenes" | "supuestos";
  readonly explicacion: string;
  readonly lectura: Lectura<T>;
  readonly pruebas: Pruebas;
  readonly children: (datos: T) => ReactNode;
}

/** Lo que se puede hacer, con lo que quedó a medias por delante. */
export function ListaDePruebas<T>({ que, explicacion, lectura, pruebas, children }: PropsDeLaLista<T>) {
  const { datos, fallo, recargar } = lectura;
  if (!datos) {
    if (fallo === null) return <Esqueleto alto={300} radio={20} rotulo={`Leyendo los ${que}`} />;
    return <FalloAlLeer titulo={`No se han podido leer los ${que}`} texto={fallo} alReintentar={recargar} />;
  }
  return (
    <>
      <p className={estilos.nota}>{explicacion}</p>
      <Fallo porque={pruebas.fallo} />
      <LoQueQuedoAMedias pruebas={pruebas} />
      {children(datos)}
    </>
  );
}

interface PropsDeLaFila {
  readonly id: string;
  readonly nombre: string;
  /** El nombre como se ve, si no es tal cual. */
  readonly titulo?: ReactNode;
  readonly detalle: string;
  readonly ultima: ExamenEnLista["ultima"];
  readonly boton: string;
  readonly pruebas: Pruebas;
}

export const FilaDePrueba = ({ id, nombre, titulo = nombre, detalle, ultima, boton, pruebas }: PropsDeLaFila) => (
  <li>
    <span className={estilos.cosa}>
      <span className={estilos.titulo}>{titulo}</span>
      <span className={estilos.nota}>{detalle}</span>
    </span>
    <span className={estilos.nota}>{decirLaUltimaVez(ultima)}</span>
    <Boton tamano="sm" data-tarjeta={id} cargando={pruebas.abriendo === id} onClick={() => void pruebas.hacer(id)}>
      {boton}
      <span className="solo-lector">: {nombre}</span>
    </Boton>
  </li>
);

const decirLaUltimaVez = (ultima: ExamenEnLista["ultima"]): string =>
  ultima ? `La última vez: ${ultima.nota === null ? "sin nota" : `${conComa(ultima.nota)}/10`}` : "Sin hacer";
