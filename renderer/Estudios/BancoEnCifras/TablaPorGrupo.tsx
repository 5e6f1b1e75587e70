import type { GrupoDelBanco } from "../../../bridge/contrato/estudios.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { unir } from "../../kit/index.ts";
import estilos from "./BancoEnCifras.module.css";

interface Props {
  readonly titulo: string;
  readonly grupos: readonly GrupoDelBanco[];
  readonly enElBanco: number;
  /** Puede tener cientos de filas: se desplaza por dentro. */
  readonly larga?: boolean;
}

export const TablaPorGrupo = ({ titulo, grupos, enElBanco, larga = false }: Props) => (
  <section className={unir(larga && estilos.ancha)}>
    <h3>{titulo}</h3>
    {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- sin foco, con el teclado no se llegaría al final */}
    <div role="group" aria-label={titulo} tabIndex={larga ? 0 : undefined} className={unir(larga && estilos.larga)}>
      <table className={`cifra ${estilos.tabla}`}>
        <thead>
          <tr>
            <th scope="col">
              <span className="solo-lector">{titulo}</span>
            </th>
            <th scope="col">Preguntas</th>
            <th scope="col">Usadas</th>
          </tr>
        </thead>
        <tbody>
          {grupos.map(({ clave, titulo: grupo, preguntas, usadas }) => (
            <tr key={clave}>
              <th scope="row">{grupo}</th>
              <td>
                {preguntas.toLocaleString("es")} <small>{formatearPorcentaje(preguntas / enElBanco)}</small>
              </td>
              <td>{usadas.toLocaleString("es")}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  </section>
);
