import { useState } from "react";
import type { EstadisticaDeTema } from "../../../bridge/contrato/progreso.ts";
import {
  describirDominioDelTema,
  describirTendencia,
  desdeCuandoHayTendencia,
  flechasDeTendencia,
} from "../../piezas/frasesDeDominio.ts";
import { RESPUESTAS_PARA_DOMINIO } from "../../../comun/examen/limites.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { BarraDeProgreso, Boton, Losa } from "../../kit/index.ts";
import { nombrarTemas } from "../../piezas/nombrarTemas.ts";
import estilos from "./EnQueFallas.module.css";

interface Props {
  readonly radar: readonly EstadisticaDeTema[];
  readonly alMontar: (tema: EstadisticaDeTema) => void;
}

/** Los que se ven sin pedirlos: un curso entero tiene cientos, y lo que hay debajo no se encontraría. */
const A_LA_VISTA = 12;

type TemaJuzgado = EstadisticaDeTema & { readonly dominio: number };
const seJuzga = (tema: EstadisticaDeTema): tema is TemaJuzgado => tema.dominio !== null;

/** Los temas, del que peor va al que mejor: por dónde seguir estudiando. */
export function EnQueFallas({ radar, alMontar }: Props) {
  const [todos, verTodos] = useState(false);
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const nombrar = nombrarTemas(radar, asignaturas);
  const juzgados = radar.filter(seJuzga).toSorted((a, b) => a.dominio - b.dominio);
  const porSaber = radar.filter((tema) => !seJuzga(tema)).map(nombrar);
  const sinTendencia = desdeCuandoHayTendencia(juzgados);
  const sePuedeMontar = ({ tema_id, asignatura_id }: EstadisticaDeTema) =>
    tema_id !== null && asignaturas.some(({ id }) => id === asignatura_id);

  return (
    <Losa
      titulo="En qué fallas"
      nivel={3}
      ayudaDe="examinacion-evolucion"
      pie="Lo que aciertas de cada tema en los exámenes corregidos. El que peor llevas va primero."
    >
      {juzgados.length === 0 ? (
        <p className={estilos.nota}>
          Todavía no hay bastantes respuestas de ningún tema para decir nada. Hacen falta al menos{" "}
          {RESPUESTAS_PARA_DOMINIO} preguntas de un tema para saber si se domina.
        </p>
      ) : (
        <>
          <ul className={estilos.temas}>
            {juzgados.slice(0, todos ? undefined : A_LA_VISTA).map((tema) => (
              <li key={`${tema.asignatura_id}:${tema.tema_id}`} className={estilos.tema}>
                {sePuedeMontar(tema) && (
                  <button
                    type="button"
                    className={estilos.montar}
                    aria-label={leerTema(tema, nombrar(tema))}
                    onClick={() => alMontar(tema)}
                  />
                )}
                {/* El botón ocupa la fila y ya lo dice todo: leerla además sería oírla dos veces. */}
                <div className="columna-4" aria-hidden={sePuedeMontar(tema) || undefined}>
                  <ComoVaElTema tema={tema} nombre={nombrar(tema)} />
                </div>
              </li>
            ))}
          </ul>
          {juzgados.length > A_LA_VISTA && (
            <Boton
              variante="fantasma"
              tamano="sm"
              aRas="principio"
              aria-expanded={todos}
              onClick={() => verTodos(!todos)}
            >
              {todos ? "Ver sólo los que peor van" : `Ver los ${juzgados.length} temas`}
            </Boton>
          )}
          {juzgados.some(sePuedeMontar) && (
            <p className={estilos.nota}>Pulsa un tema para montar un examen sólo de él.</p>
          )}
          {sinTendencia && <p className={estilos.nota}>{sinTendencia}</p>}
        </>
      )}
      {porSaber.length > 0 && <p className={estilos.nota}>{describirLoQueFaltaPorSaber(porSaber)}</p>}
    </Losa>
  );
}

function ComoVaElTema({ tema, nombre }: { readonly tema: TemaJuzgado; readonly nombre: string }) {
  const { aciertos, total, dominio, tendencia, dominio_del_tema } = tema;
  const dominado = describirDominioDelTema(dominio_del_tema);
  return (
    <>
      <BarraDeProgreso
        etiqueta={nombre}
        valor={aciertos}
        total={total}
        cifra={`${formatearPorcentaje(dominio)} · ${aciertos} de ${total}`}
      />
      {tendencia && (
        <span className="nota">
          <span className={estilos.flecha} data-tendencia={tendencia} aria-hidden="true">
            {flechasDeTendencia[tendencia]}
          </span>
          {describirTendencia(tema)}
        </span>
      )}
      {dominado && <span className="nota">{dominado}</span>}
    </>
  );
}

function leerTema(tema: TemaJuzgado, nombre: string): string {
  const { dominio, aciertos, total, dominio_del_tema } = tema;
  const cuenta = `${nombre}: ${formatearPorcentaje(dominio)}, ${aciertos} de ${total}.`;
  return [cuenta, describirTendencia(tema), describirDominioDelTema(dominio_del_tema), "Montar un examen de este tema"]
    .filter(Boolean)
    .join(" ");
}

const POR_SU_NOMBRE = 6;

function describirLoQueFaltaPorSaber(nombres: readonly string[]): string {
  const cuantos = nombres.length === 1 ? "un tema" : `${nombres.length} temas`;
  const cuales = nombres.length > POR_SU_NOMBRE ? "" : `: ${nombres.join(", ")}`;
  return `De ${cuantos} todavía no se puede decir nada${cuales}. Hacen falta más respuestas.`;
}
