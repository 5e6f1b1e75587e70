import { useState } from "react";
import type { NotaDelHistorial } from "../../../bridge/contrato/progreso.ts";
import { notasEnLaGrafica } from "../../../comun/examen/limites.ts";
import { notaEnEscala } from "../../../comun/examen/notas.ts";
import { escribirDecimal, mediaDeNotas } from "../../../comun/texto/numeros.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { Boton, GraficaDeNotas, Losa } from "../../kit/index.ts";
import estilos from "./TusNotas.module.css";

/** Las que se ven sin pedirlas: con un curso entero detrás, la lista taparía lo que hay debajo. */
const A_LA_VISTA = 8;

/** `evolucion` viene de la más vieja a la más reciente. */
export function TusNotas({ evolucion }: { readonly evolucion: readonly NotaDelHistorial[] }) {
  const [todas, verTodas] = useState(false);
  const recientes = evolucion.toReversed();
  return (
    <Losa titulo="Tus notas" nivel={3} ayudaDe="examinacion-correccion" pie={describirMedia(evolucion)}>
      {evolucion.length > 1 && (
        <figure className={estilos.grafica}>
          <GraficaDeNotas notas={evolucion.slice(-notasEnLaGrafica)} />
          <figcaption>
            {evolucion.length > notasEnLaGrafica && `Las ${notasEnLaGrafica} últimas. `}De la más antigua a la más
            reciente; la línea de puntos es el 5.
          </figcaption>
        </figure>
      )}
      <ul className={estilos.notas}>
        {recientes
          .slice(0, todas ? undefined : A_LA_VISTA)
          .map(({ examen_id, titulo, fecha, nota, asignatura_nombre }) => (
            <li key={examen_id}>
              <span className={estilos.fecha}>{formatearMarcaDeTiempo(fecha)}</span>
              <span className={estilos.titulo}>{nombrar(titulo, asignatura_nombre)}</span>
              <span className={`cifra ${estilos.nota}`}>{escribirDecimal(nota)}</span>
            </li>
          ))}
      </ul>
      {evolucion.length > A_LA_VISTA && (
        <Boton variante="fantasma" tamano="sm" aRas="principio" aria-expanded={todas} onClick={() => verTodas(!todas)}>
          {todas ? "Ver sólo las últimas" : `Ver las ${evolucion.length}`}
        </Boton>
      )}
    </Losa>
  );
}

function describirMedia(evolucion: readonly NotaDelHistorial[]): string {
  const media = escribirDecimal(notaEnEscala(mediaDeNotas(evolucion) ?? 0));
  return evolucion.length === 1
    ? `De momento hay un solo examen en el curso: un ${media}.`
    : `Media de los ${evolucion.length} exámenes del curso: ${media}. Todos pesan igual, midan lo que midan.`;
}

/** Muchos títulos ya dicen la asignatura. */
const nombrar = (titulo: string, asignatura: string | null) =>
  asignatura === null || titulo.includes(asignatura) ? titulo : `${titulo} · ${asignatura}`;
