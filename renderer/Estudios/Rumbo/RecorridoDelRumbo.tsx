import type { CSSProperties } from "react";
import type { Hito } from "../../../bridge/contrato/rumbo.ts";
import { unir } from "../../kit/index.ts";
import { decirCuando, decirEstado } from "./frasesDelRumbo.ts";
import estilos from "./RecorridoDelRumbo.module.css";

interface Props {
  readonly hitos: readonly Hito[];
  readonly alPulsar: (parada: Hito) => void;
}

/** En una más corta no se leería el nombre. */
const MESES_QUE_SE_LEEN = 9;
const PARADAS_EN_FILA = 8;

/** Las paradas, cada una tan ancha como dura; si no caben, una debajo de otra. */
export function RecorridoDelRumbo({ hitos, alPulsar }: Props) {
  const paradas = hitos.filter(({ estado }) => estado !== "descartado");
  if (paradas.length === 0) return <p>Este recorrido no tiene ninguna parada activa.</p>;
  const anchos = paradas.map(({ meses }) => `minmax(min-content, ${Math.max(MESES_QUE_SE_LEEN, meses)}fr)`).join(" ");
  return (
    <div className={estilos.sitio}>
      <ol
        aria-label="El recorrido"
        className={unir("columna-4", estilos.recorrido, paradas.length <= PARADAS_EN_FILA && estilos.enFila)}
        style={{ "--anchos": anchos } as CSSProperties}
      >
        {paradas.map((parada) => (
          <li key={parada.id} data-estado={parada.estado}>
            <button
              type="button"
              aria-current={parada.estado === "en curso" ? "step" : undefined}
              onClick={() => alPulsar(parada)}
            >
              <span className="solo-lector">{`${parada.nombre}. ${decirEstado(parada)}.`}</span>
              <span aria-hidden="true" className={estilos.nombre}>
                {parada.nombre}
              </span>
              <span aria-hidden="true" className={estilos.tramo} />
              <span aria-hidden="true" className={estilos.cuando}>
                {decirCuando(parada)}
              </span>
            </button>
          </li>
        ))}
      </ol>
    </div>
  );
}
