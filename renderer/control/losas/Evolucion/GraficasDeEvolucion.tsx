import type { SemanaDeEvolucion } from "../../../../bridge/contrato/plan.ts";
import { formatearMinutos } from "../../../../comun/tiempo/duraciones.ts";
import comunes from "../losas.module.css";
import estilos from "./GraficasDeEvolucion.module.css";
import { decirElEstudio, decirLosAciertos, escribirDiaYMes, nombrarSemana, parteAcertada } from "./semanas.ts";

interface Props {
  /** De la más antigua a ésta. */
  readonly semanas: readonly SemanaDeEvolucion[];
}

const ANCHO = 260;
const ALTO_DE_HORAS = 56;
const ALTO_DE_ACIERTOS = 44;
const LAS_CIFRAS = "Las cifras, en la tabla «Las cifras, semana a semana».";

/** Las horas de estudio y los aciertos de cada semana, con sus cifras debajo. */
export function GraficasDeEvolucion({ semanas, conExamenes }: Props & { readonly conExamenes: boolean }) {
  const hayHoras = semanas.some(({ minutos }) => minutos !== null);
  const hayAciertos = semanas.some((semana) => parteAcertada(semana) !== null);
  const maximo = Math.max(0, ...semanas.map(({ minutos }) => minutos ?? 0));
  return (
    <div className={`columna-8 ${estilos.graficas}`}>
      <p className={comunes.nota}>
        Horas de estudio por semana{maximo > 0 && ` · la que más, ${formatearMinutos(maximo)}`}
      </p>
      {hayHoras ? <Horas semanas={semanas} maximo={maximo} /> : <p>Ninguna sesión apuntada en estas semanas.</p>}
      {conExamenes && (
        <>
          <p className={comunes.nota}>Aciertos en exámenes por semana, de 0 a 100 %</p>
          {hayAciertos ? <Aciertos semanas={semanas} /> : <p>Ningún examen corregido en estas semanas.</p>}
        </>
      )}
      {(hayHoras || hayAciertos) && (
        <>
          <p className={estilos.extremos} aria-hidden="true">
            <span>{escribirDiaYMes(semanas[0]!.lunes)}</span>
            <span>esta semana</span>
          </p>
          <Cifras semanas={semanas} />
        </>
      )}
    </div>
  );
}

function Horas({ semanas, maximo }: Props & { readonly maximo: number }) {
  const hueco = ANCHO / semanas.length;
  return (
    <svg
      role="img"
      aria-label={`Horas de estudio de las últimas ${semanas.length} semanas. ${LAS_CIFRAS}`}
      viewBox={`0 0 ${ANCHO} ${ALTO_DE_HORAS}`}
      className={estilos.grafica}
    >
      <line className={estilos.guia} x1={0} x2={ANCHO} y1={55.5} y2={55.5} />
      {semanas.map((semana, i) => {
        const { lunes, minutos, enCurso } = semana;
        if (minutos === null) return null;
        const alto = minutos === 0 ? 0 : Math.max(2, (52 * minutos) / maximo);
        return (
          <g key={lunes} data-en-curso={enCurso || undefined}>
            <title>{`Semana del ${escribirDiaYMes(lunes)}: ${decirElEstudio(semana)}${enCurso ? " (en curso)" : ""}`}</title>
            <rect className={estilos.hueco} x={i * hueco} y={0} width={hueco} height={ALTO_DE_HORAS} />
            <rect
              className={estilos.barra}
              x={i * hueco + 1}
              y={55 - alto}
              width={hueco - 2}
              height={alto}
              rx={Math.min(4, alto / 2)}
            />
          </g>
        );
      })}
    </svg>
  );
}

const aLoAlto = (parte: number) => 5 + (1 - parte) * 34;

function Aciertos({ semanas }: Props) {
  const hueco = ANCHO / semanas.length;
  return (
    <svg
      role="img"
      aria-label={`Porcentaje de aciertos en exámenes de las últimas ${semanas.length} semanas. ${LAS_CIFRAS}`}
      viewBox={`0 0 ${ANCHO} ${ALTO_DE_ACIERTOS}`}
      className={estilos.grafica}
    >
      {[0, 0.5, 1].map((parte) => (
        <line
          key={parte}
          className={estilos.guia}
          strokeDasharray={parte === 0.5 ? "3 4" : undefined}
          x1={0}
          x2={ANCHO}
          y1={aLoAlto(parte)}
          y2={aLoAlto(parte)}
        />
      ))}
      {semanas.map((semana, i) => {
        const parte = parteAcertada(semana);
        if (parte === null) return null;
        return (
          <g key={semana.lunes} data-en-curso={semana.enCurso || undefined}>
            <title>{`Semana del ${escribirDiaYMes(semana.lunes)}: ${decirLosAciertos(semana)}`}</title>
            <circle className={estilos.barra} cx={(i + 0.5) * hueco} cy={aLoAlto(parte)} r={4} />
          </g>
        );
      })}
    </svg>
  );
}

const Cifras = ({ semanas }: Props) => (
  <details>
    <summary>Las cifras, semana a semana</summary>
    <table className={estilos.tabla}>
      <caption className="solo-lector">
        Horas de estudio y aciertos en exámenes, semana a semana, de la más reciente a la más antigua
      </caption>
      <thead>
        <tr>
          <th scope="col">Semana del</th>
          <th scope="col">Estudio</th>
          <th scope="col">Aciertos</th>
        </tr>
      </thead>
      <tbody>
        {semanas.toReversed().map((semana) => (
          <tr key={semana.lunes}>
            <th scope="row">{nombrarSemana(semana)}</th>
            <td>{decirElEstudio(semana)}</td>
            <td>{decirLosAciertos(semana)}</td>
          </tr>
        ))}
      </tbody>
    </table>
  </details>
);
