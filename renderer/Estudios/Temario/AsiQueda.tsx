import type { ReactNode } from "react";
import { contarNiveles, type LineaDeTemario } from "../../../comun/curso/temario.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Insignia } from "../../kit/index.ts";
import estilos from "./AsiQueda.module.css";

interface Props {
  readonly lineas: readonly LineaDeTemario[];
  /** Para quien ya dice cuántos son. */
  readonly sinCuenta?: boolean;
  /** Lo que haya que decir antes de la lista. */
  readonly children?: ReactNode;
}

/** Cómo quedará un temario pegado, mientras se pega. */
export function AsiQueda({ lineas, sinCuenta = false, children }: Props) {
  const { temas, subtemas } = contarNiveles(lineas);
  return (
    <section className={estilos.previa} aria-label="Así queda">
      <div className={estilos.rotulo}>
        Así queda
        {lineas.length > 0 && !sinCuenta && (
          <Insignia tono="acento">
            {contar(temas, "tema", "temas")} · {contar(subtemas, "subtema", "subtemas")}
          </Insignia>
        )}
      </div>
      <div className={estilos.caja}>
        {children}
        {lineas.length === 0 ? (
          <p className={estilos.vacio}>Aquí se irá viendo el temario a medida que lo pegues.</p>
        ) : (
          <ol className={`columna-4 ${estilos.lista}`}>
            {lineas.map(({ numero, titulo, nivel }, i) => (
              // oxlint-disable-next-line react/no-array-index-key -- las líneas no tienen más identidad que su sitio
              <li key={i} data-nivel={nivel}>
                {numero && <span className={estilos.numero}>{numero}</span>}
                {titulo}
              </li>
            ))}
          </ol>
        )}
      </div>
    </section>
  );
}
