import { useMemo } from "react";
import { unir } from "../kit/index.ts";
import { EnSuTurno } from "../piezas/turnos/index.ts";
import { type Accion, CabeceraDeLosa } from "./CabeceraDeLosa.tsx";
import type { LosaDelCentro } from "./losasDelCentro.ts";
import estilos from "./RejillaDeLosas.module.css";
import { type Arrastre, usarArrastre } from "./usarArrastre.ts";

interface Props extends Arrastre {
  readonly losa: LosaDelCentro & { readonly oculta: boolean };
  readonly puesto: number;
  readonly puestos: number;
  readonly colocando: boolean;
  readonly porVer: boolean;
  readonly alPulsar: (id: string, accion: Accion) => void;
  readonly alLlegar: (id: string) => void;
}

/**
 * Los elementos que rodean a la losa son los mismos cuando se coloca y cuando no, y sólo cambia cómo se ven: si fueran
 * otros, volvería a empezar y se perdería lo que se hubiera escrito o elegido en ella.
 */
export function LosaEnSuSitio({ losa, colocando, porVer, alLlegar, ...resto }: Props) {
  const { id, nombre, ancho, oculta, Componente } = losa;
  const arrastre = usarArrastre(id, nombre, resto);
  const contenido = useMemo(() => <Componente />, [Componente]); // que llegue otra no la dibuja de nuevo
  return (
    <div
      data-losa={id}
      hidden={porVer}
      className={colocando ? unir(estilos.marco, ancho && estilos.entero) : estilos.sitio}
      {...(colocando && { role: "group", "aria-label": nombre, ...arrastre })}
    >
      {colocando && <CabeceraDeLosa {...losa} {...resto} />}
      {oculta ? (
        <p className={estilos.nota}>
          Oculta: no se pinta en el Centro de Control. No se ha borrado nada, y aquí sigue, en su sitio.
        </p>
      ) : (
        <div inert={colocando} className={colocando ? estilos.contenido : estilos.sitio}>
          <EnSuTurno id={id} alLlegar={alLlegar}>
            {contenido}
          </EnSuTurno>
        </div>
      )}
      {colocando && !oculta && (
        <p className={unir(estilos.nota, estilos.siVacia)}>Ahora no tiene nada que enseñar. Saldrá cuando lo tenga.</p>
      )}
    </div>
  );
}
