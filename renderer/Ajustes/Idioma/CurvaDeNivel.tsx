/*
 * Shows the history of the level as a hand-drawn SVG line and, below it, a table with the details
 * of each point. Both read the same rows, received oldest first: the graph keeps that order from
 * left to right and the table reverses it. An empty history is settled before either is rendered,
 * and the graph relies on that.
 */
import type { FilaDeNivel } from "../../../bridge/contrato/ingles.ts";
import { NIVELES_MCER, type NivelMcer } from "../../../comun/idioma.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { Losa } from "../../kit/index.ts";
import estilos from "./Idioma.module.css";
import { rotulosDeOrigen } from "./textosDelNivel.ts";

interface Props {
  /** De la más antigua a la última. */
  readonly curva: readonly FilaDeNivel[];
}

/**
 * The empty case must stay ahead of `Grafica`, which reads the first and last rows without
 * checking that they exist.
 */
export const CurvaDeNivel = ({ curva }: Props) =>
  curva.length === 0 ? (
    <Losa titulo="La curva" pie="Cómo ha ido tu nivel desde que se mide.">
      <p>Todavía no hay ningún punto. El primero saldrá en cuanto hagas la prueba o pongas tu nivel a mano.</p>
    </Losa>
  ) : (
    <Losa titulo="La curva" pie="Cómo ha ido tu nivel desde que se mide. Sólo lo que llegó a valer.">
      <div className="columna-24">
        <Grafica curva={curva} />
        <Tabla curva={curva} />
      </div>
    </Losa>
  );

/**
 * Units of the SVG viewBox, not screen pixels: the drawing scales as a whole. Subtracting the
 * margin on both sides leaves 584 by 104 for the curve.
 */
const ANCHO = 640;
const ALTO = 160;
const MARGEN = 28;

/**
 * SVG heights grow downwards, so the level's share of the scale is subtracted from the bottom. The
 * first level lands on 160 - 28 = 132 and the last on 132 - 104 = 28, with the others evenly
 * spaced between them. Grid lines and points both go through here, which keeps them aligned.
 */
const aLoAlto = (nivel: NivelMcer) =>
  ALTO - MARGEN - ((ALTO - 2 * MARGEN) * NIVELES_MCER.indexOf(nivel)) / (NIVELES_MCER.length - 1);

function Grafica({ curva }: Props) {
  // Points are spread by position, not by date: three rows fall on x 28, 320 and 612 however far
  // apart they were in time. A single row is centred at 320, since the general formula would
  // divide zero by zero. With one point there is no polyline either, just the circle.
  const puntos = curva.map(({ id, nivel }, i) => ({
    id,
    x: curva.length === 1 ? ANCHO / 2 : MARGEN + ((ANCHO - 2 * MARGEN) * i) / (curva.length - 1),
    y: aLoAlto(nivel),
  }));
  const cuantos = curva.length === 1 ? "1 punto" : `${curva.length} puntos`;
  return (
    <div className={estilos.marcoDeLaGrafica}>
      <svg
        role="img"
        aria-label={`Tu nivel ha ido de ${curva[0]!.nivel} a ${curva.at(-1)!.nivel} en ${cuantos}`}
        viewBox={`0 0 ${ANCHO} ${ALTO}`}
        className={estilos.grafica}
      >
        {NIVELES_MCER.map((nivel) => (
          <g key={nivel}>
            <line x1={MARGEN} x2={ANCHO - MARGEN} y1={aLoAlto(nivel)} y2={aLoAlto(nivel)} />
            <text x={4} y={aLoAlto(nivel) + 4}>
              {nivel}
            </text>
          </g>
        ))}
        {puntos.length > 1 && (
          <polyline points={puntos.map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`).join(" ")} />
        )}
        {puntos.map(({ id, x, y }) => (
          <circle key={id} cx={x} cy={y} r={4} />
        ))}
      </svg>
    </div>
  );
}

/**
 * `toReversed` copies, so the array shared with the graph keeps its order. The arrow between
 * levels appears when there was a previous level and it differs. Confidence is compared with null
 * so that a 0 is still printed as a percentage, while null becomes a dash.
 */
const Tabla = ({ curva }: Props) => (
  <table className={estilos.tabla}>
    <thead>
      <tr>
        <th scope="col">Cuándo</th>
        <th scope="col">Nivel</th>
        <th scope="col">De dónde sale</th>
        <th scope="col">Cuánto se fía</th>
      </tr>
    </thead>
    <tbody>
      {curva.toReversed().map(({ id, fecha, nivel, nivelAnterior, origen, automatico, confianza }) => (
        <tr key={id}>
          <td className="cifra">{formatearMarcaDeTiempo(fecha)}</td>
          <td>{nivelAnterior && nivelAnterior !== nivel ? `${nivelAnterior} → ${nivel}` : nivel}</td>
          <td>
            {rotulosDeOrigen[origen]}
            {automatico && " · solo"}
          </td>
          <td className="cifra">{confianza === null ? "—" : formatearPorcentaje(confianza)}</td>
        </tr>
      ))}
    </tbody>
  </table>
);
