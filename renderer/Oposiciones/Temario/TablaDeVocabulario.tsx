import { memo, useMemo } from "react";
import { type LenguaDeOposicion, NOMBRE_EN_SU_LENGUA, type TextoBilingue } from "../../../comun/oposiciones/paquete.ts";
import estilos from "./Vocabulario.module.css";

interface Props {
  readonly pares: readonly TextoBilingue[];
  readonly lengua: LenguaDeOposicion;
}

const POR_GRUPO = 50;

/**
 * Las palabras en las dos lenguas. Un glosario puede tener miles: van en grupos, y el navegador sólo coloca los que se ven.
 * En una tabla de HTML no podría saltarse ninguno, y cada letra que se busca tardaría un segundo.
 */
export function TablaDeVocabulario({ pares, lengua }: Props) {
  const grupos = useMemo(
    () =>
      Array.from({ length: Math.ceil(pares.length / POR_GRUPO) }, (_, i) =>
        pares.slice(i * POR_GRUPO, (i + 1) * POR_GRUPO),
      ),
    [pares],
  );
  const lenguas = lengua === "ca" ? (["ca", "es"] as const) : (["es", "ca"] as const);
  return (
    <div role="table" aria-label="Vocabulario" aria-rowcount={pares.length + 1}>
      <div role="rowgroup">
        <div role="row" className={estilos.cabecera}>
          {lenguas.map((una) => (
            <span key={una} role="columnheader" lang={una}>
              {NOMBRE_EN_SU_LENGUA[una]}
            </span>
          ))}
        </div>
      </div>
      {grupos.map((grupo, i) => (
        <Grupo key={i} pares={grupo} lenguas={lenguas} />
      ))}
    </div>
  );
}

interface PropsDelGrupo {
  readonly pares: readonly TextoBilingue[];
  readonly lenguas: readonly LenguaDeOposicion[];
}

const Grupo = memo(({ pares, lenguas }: PropsDelGrupo) => (
  <div role="rowgroup" className={estilos.grupo} style={{ containIntrinsicBlockSize: `auto ${pares.length * 2}rem` }}>
    {pares.map((par, i) => (
      <div key={i} role="row" className={estilos.fila}>
        {lenguas.map((lengua) => (
          <span key={lengua} role="cell" lang={lengua}>
            {par[lengua]}
          </span>
        ))}
      </div>
    ))}
  </div>
));
