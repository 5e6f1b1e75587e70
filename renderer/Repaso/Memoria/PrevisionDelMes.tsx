import type { EstadisticasDeMemoria } from "../../../bridge/contrato/repaso.ts";
import { diaYMes } from "../../../comun/tiempo/fechas.ts";
import estilos from "./Memoria.module.css";
import { contarLasQueVencen, resumirLaPrevision } from "./textosDeLaMemoria.ts";

/** Lo que vence cada día del mes que viene, dicho, dibujado y en una tabla. */
export function PrevisionDelMes({ estadisticas }: { readonly estadisticas: EstadisticasDeMemoria }) {
  const { prevision, atrasadas } = estadisticas;
  return (
    <>
      <p>{resumirLaPrevision(estadisticas)}</p>
      {contarLasQueVencen(prevision) > 0 && (
        <>
          <Barras prevision={prevision} />
          <details>
            <summary>Día a día</summary>
            <table className={`cifra ${estilos.tabla}`}>
              <caption className="solo-lector">Tarjetas que vencen cada día de los próximos 30</caption>
              <thead>
                <tr>
                  <th scope="col">Día</th>
                  <th scope="col">Vencen</th>
                </tr>
              </thead>
              <tbody>
                {prevision.map(({ dia, vencen }, i) => (
                  <tr key={dia}>
                    <th scope="row">{i > 0 ? diaYMes(dia) : atrasadas > 0 ? "Hoy, con las atrasadas" : "Hoy"}</th>
                    <td>{vencen}</td>
                  </tr>
                ))}
              </tbody>
            </table>
          </details>
        </>
      )}
      <p className="nota">
        Con las fechas que tienen puestas hoy. Las nuevas no entran: no tienen fecha hasta que las ves. Y cada repaso
        mueve la fecha de esa tarjeta.
      </p>
    </>
  );
}

/** Por poco que venza un día, se tiene que ver que no está vacío. */
const ALTURA_MINIMA = 6;

function Barras({ prevision }: Pick<EstadisticasDeMemoria, "prevision">) {
  const mayor = Math.max(1, ...prevision.map(({ vencen }) => vencen));
  const altura = (vencen: number) =>
    vencen === 0 ? "2px" : `${Math.max(ALTURA_MINIMA, Math.round((vencen / mayor) * 100))}%`;
  return (
    <div aria-hidden="true">
      <div className={estilos.barras}>
        {prevision.map(({ dia, vencen }, i) => (
          <div key={dia} className={estilos.dia} title={`${i === 0 ? "Hoy" : diaYMes(dia)}: ${vencen}`}>
            <span data-vacio={vencen === 0 || undefined} style={{ height: altura(vencen) }} />
          </div>
        ))}
      </div>
      <div className={estilos.extremos}>
        <span>Hoy</span>
        <span>{diaYMes(prevision.at(-1)!.dia)}</span>
      </div>
    </div>
  );
}
