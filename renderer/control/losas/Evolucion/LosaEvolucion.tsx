import type { NotaDelHistorial } from "../../../../bridge/contrato/progreso.ts";
import { notasEnLaGrafica } from "../../../../comun/examen/limites.ts";
import { escribirDecimal } from "../../../../comun/texto/numeros.ts";
import { formatearMarcaDeTiempo } from "../../../../comun/tiempo/fechas.ts";
import { EstadoDeCarga, GraficaDeNotas, Losa, usarCarga } from "../../../kit/index.ts";
import { IrASeccion } from "../../../piezas/index.ts";
import { orvela } from "../../../puente.ts";
import comunes from "../losas.module.css";
import { GraficasDeEvolucion } from "./GraficasDeEvolucion.tsx";
import estilos from "./LosaEvolucion.module.css";

const A_LA_VISTA = 5;

const traerEvolucion = async () => {
  const [notas, semanas] = await Promise.all([
    orvela.examenes.evolucion(null),
    orvela.plan.evolucion().catch(() => null),
  ]);
  return { notas, semanas };
};

/** Trece semanas de estudio y de aciertos, y las últimas notas. */
export function LosaEvolucion() {
  const carga = usarCarga(traerEvolucion);
  return (
    <Losa
      nivel={3}
      titulo="Tu evolución"
      ayuda="Las últimas trece semanas de este curso: las horas que contó el reloj y lo que acertaste en los exámenes corregidos. Una semana sin datos se queda en blanco, no a cero: no se sabe si no estudiaste o si estudiaste sin el reloj. Debajo, las notas de los últimos exámenes, sobre 10; la línea de puntos es el 5."
      accion={<IrASeccion cual="examinacion">Examinación</IrASeccion>}
    >
      <EstadoDeCarga carga={carga} alto={180}>
        {({ notas, semanas }) => (
          <div className="columna-16">
            {semanas === null && <p>Las semanas no se han podido leer ahora. Tus datos siguen en su sitio.</p>}
            {semanas !== null && semanas.length > 0 && (
              <GraficasDeEvolucion semanas={semanas} conExamenes={notas.length > 0} />
            )}
            {notas.length === 0 ? (
              <p className={comunes.nota}>Todavía no hay ningún examen corregido en este curso.</p>
            ) : (
              <TusUltimasNotas notas={notas} />
            )}
          </div>
        )}
      </EstadoDeCarga>
    </Losa>
  );
}

/** Vienen de la más antigua a la más reciente. */
const TusUltimasNotas = ({ notas }: { readonly notas: readonly NotaDelHistorial[] }) => (
  <div className="columna-4">
    <p className={comunes.nota}>Tus últimas notas</p>
    {notas.length > 1 && <GraficaDeNotas notas={notas.slice(-notasEnLaGrafica)} />}
    <ul>
      {notas
        .slice(-A_LA_VISTA)
        .toReversed()
        .map(({ examen_id, fecha, titulo, asignatura_nombre, nota }) => (
          <li key={examen_id} className={estilos.nota}>
            <span className={estilos.fecha}>{formatearMarcaDeTiempo(fecha)}</span>
            <span className={comunes.titulo}>
              {titulo}
              {asignatura_nombre && !titulo.includes(asignatura_nombre) && ` · ${asignatura_nombre}`}
            </span>
            <span className="cifra">{escribirDecimal(nota)}</span>
          </li>
        ))}
    </ul>
    {notas.length > 1 && (
      <p className={comunes.nota}>
        La línea recoge las {Math.min(notas.length, notasEnLaGrafica)} últimas, de la más antigua a la más reciente.
      </p>
    )}
  </div>
);
