import type { EstadisticaDeTema, RejillaDeSemanas } from "../../../bridge/contrato/progreso.ts";
import { ACIERTO_PARA_DOMINADO, RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { diaYMes } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Losa } from "../../kit/index.ts";
import { nombrarTemas } from "../../piezas/nombrarTemas.ts";
import estilos from "./SemanaASemana.module.css";

const TEMAS_EN_LA_TABLA = 12;

const LEYENDA = `Aciertos sobre respuestas de cada semana, de lunes a domingo. Más oscuro, más fallos; sin color, menos de ${RESPUESTAS_PARA_DOMINIO} respuestas esa semana o un ${formatearPorcentaje(ACIERTO_PARA_DOMINADO)} de aciertos o más.`;

type Celda = RejillaDeSemanas["filas"][number]["celdas"][number];

interface Props {
  readonly calor: RejillaDeSemanas;
  readonly radar: readonly EstadisticaDeTema[];
}

export function SemanaASemana({ calor: { semanas, filas }, radar }: Props) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const nombrar = nombrarTemas(radar, asignaturas);
  const deQuien = new Map(radar.map(({ tema_id, asignatura_id }) => [tema_id, asignatura_id]));
  const fuera = Math.max(0, filas.length - TEMAS_EN_LA_TABLA);
  return (
    <Losa
      titulo="Semana a semana"
      nivel={3}
      ayudaDe="examinacion-evolucion"
      pie={`${LEYENDA}${describirLosDeFuera(fuera)}`}
    >
      {/* oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- sin foco, con el teclado no se llegaría al final */}
      <div role="group" aria-label="Semana a semana" tabIndex={0} className={estilos.hueco}>
        <table className={`cifra ${estilos.tabla}`}>
          <caption className="solo-lector">
            Aciertos por tema en las últimas {semanas.length} semanas. Cada columna es la semana que empieza ese lunes.
          </caption>
          <thead>
            <tr>
              <th scope="col">Tema</th>
              {semanas.map((lunes, i) => (
                <th key={lunes} scope="col">
                  {i < semanas.length - 1 && <span className="solo-lector">Semana del </span>}
                  {i < semanas.length - 1 ? diaYMes(lunes) : "Esta"}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {filas.slice(0, TEMAS_EN_LA_TABLA).map(({ tema_id, titulo, celdas }) => (
              <tr key={tema_id}>
                <th scope="row">{nombrar({ titulo, asignatura_id: deQuien.get(tema_id) ?? null })}</th>
                {celdas.map((celda, i) => (
                  <td key={semanas[i]} data-tono={tonoDeCelda(celda)}>
                    <Respuestas {...celda} />
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </Losa>
  );
}

const Respuestas = ({ aciertos, total }: Celda) =>
  total === 0 ? (
    <>
      <span aria-hidden="true">·</span>
      <span className="solo-lector">sin respuestas</span>
    </>
  ) : (
    <>
      {aciertos}/{total}
      <span className="solo-lector"> aciertos</span>
    </>
  );

const describirLosDeFuera = (cuantos: number) =>
  cuantos === 0
    ? ""
    : ` ${cuantos === 1 ? "Queda" : "Quedan"} fuera ${contar(cuantos, "tema", "temas")} con menos respuestas.`;

/** Más oscuro cuanto más se falla; sin tono cuando va bien o hay muy pocas respuestas para saberlo. */
function tonoDeCelda({ aciertos, total }: Celda): "claro" | "medio" | "oscuro" | undefined {
  const parte = aciertos / total;
  if (total < RESPUESTAS_PARA_DOMINIO || parte >= ACIERTO_PARA_DOMINADO) return undefined;
  if (parte >= 0.5) return "claro";
  return parte >= 0.25 ? "medio" : "oscuro";
}
