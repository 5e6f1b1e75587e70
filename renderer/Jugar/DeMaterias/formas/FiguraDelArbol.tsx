import type { ArbolGenealogico, VistaDePreguntaDeMateria } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { Plegable } from "../../../piezas/index.ts";
import estilos from "../DeMaterias.module.css";

const COLUMNA = 64;
const GENERACION = 92;
const SIMBOLO = 26;

interface Punto {
  readonly x: number;
  readonly y: number;
}

interface Props {
  readonly arbol: ArbolGenealogico;
  readonly disposicion: Extract<VistaDePreguntaDeMateria, { forma: "arbol" }>["disposicion"];
  readonly texto: string;
}

export function FiguraDelArbol({ arbol: { individuos, parejas }, disposicion, texto }: Props) {
  const sitios = new Map<string, Punto>(
    disposicion.map(({ id, x, generacion }) => [id, { x: (x + 0.5) * COLUMNA, y: (generacion - 0.5) * GENERACION }]),
  );
  const ancho = (Math.max(...disposicion.map(({ x }) => x)) + 1) * COLUMNA;
  const alto = Math.max(...disposicion.map(({ generacion }) => generacion)) * GENERACION;
  const deLaFamilia = (id: string) => individuos.some((uno) => uno.id === id && uno.padre !== null);
  return (
    <figure className={estilos.figura}>
      <div className={estilos.desliza}>
        <svg
          role="img"
          aria-label="Árbol genealógico; su descripción, debajo"
          viewBox={`0 0 ${ancho} ${alto}`}
          style={{ width: `${ancho / 16}rem`, minWidth: `${ancho / 24}rem` }}
          className={estilos.arbol}
        >
          {parejas.map(({ hombre, mujer }) => (
            <Union
              key={`${hombre} ${mujer}`}
              el={sitios.get(hombre)!}
              ella={sitios.get(mujer)!}
              sonPrimos={deLaFamilia(hombre) && deLaFamilia(mujer)}
              hijos={individuos.flatMap(({ id, padre, madre }) =>
                padre === hombre && madre === mujer ? [sitios.get(id)!] : [],
              )}
            />
          ))}
          {individuos.map(({ id, sexo, afectado, noLoLleva }) => {
            const { x, y } = sitios.get(id)!;
            const comun = { className: afectado ? estilos.afectado : estilos.sano };
            return (
              <g key={id}>
                {sexo === "M" ? (
                  <rect x={x - SIMBOLO / 2} y={y - SIMBOLO / 2} width={SIMBOLO} height={SIMBOLO} {...comun} />
                ) : (
                  <circle cx={x} cy={y} r={SIMBOLO / 2} {...comun} />
                )}
                <text x={x} y={y + SIMBOLO / 2 + 14} textAnchor="middle">
                  {id}
                  {noLoLleva && " *"}
                </text>
              </g>
            );
          })}
        </svg>
      </div>
      <figcaption>
        {individuos.some(({ noLoLleva }) => noLoLleva) && (
          <p className="nota">* No lleva el alelo de la enfermedad (lo dice el enunciado).</p>
        )}
        <Plegable titulo="El árbol en texto">
          <p className={estilos.escrito}>{texto}</p>
        </Plegable>
      </figcaption>
    </figure>
  );
}

interface PropsDeUnion {
  readonly el: Punto;
  readonly ella: Punto;
  /** Con dos líneas. */
  readonly sonPrimos: boolean;
  readonly hijos: readonly Punto[];
}

function Union({ el, ella, sonPrimos, hijos }: PropsDeUnion) {
  const medio = (el.x + ella.x) / 2;
  const abajo = el.y + GENERACION / 2;
  const xs = [medio, ...hijos.map(({ x }) => x)];
  const lineas = [
    `M${el.x} ${el.y}H${ella.x}`,
    sonPrimos && `M${el.x} ${el.y + 4}H${ella.x}`,
    hijos.length > 0 && `M${medio} ${el.y}V${abajo}M${Math.min(...xs)} ${abajo}H${Math.max(...xs)}`,
    ...hijos.map(({ x, y }) => `M${x} ${abajo}V${y - SIMBOLO / 2}`),
  ];
  return <path d={lineas.filter(Boolean).join("")} className={estilos.lineas} />;
}
