/*
 * Shows the level test in one of three screens: the round under way, the final result, or the
 * invitation to start. `usarPrueba` holds the state and makes the requests, and this component
 * picks the screen from `ronda` and `cierre`, in that order. It also looks after keyboard focus,
 * because the button just pressed usually disappears with the step it triggers. The three screens
 * attach the same `cuerpo` ref, so the focus code does not need to know which one is mounted.
 */
import { useLayoutEffect, useRef } from "react";
import { Boton, elFocoSeHaPerdido, Losa } from "../../kit/index.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import comunes from "../losas.module.css";
import { ResultadoDeLaPrueba } from "./ResultadoDeLaPrueba.tsx";
import { RondaEnMarcha } from "./RondaEnMarcha.tsx";
import { usarPrueba } from "./usarPrueba.ts";

interface Props {
  /**
   * Id of a test left halfway, or null if there is none. `usarPrueba` uses it to load the round
   * and carry on from there.
   */
  readonly enCurso: number | null;
  readonly alTerminar: () => Promise<void>;
}

export function PruebaDeNivel({ enCurso, alTerminar }: Props) {
  const prueba = usarPrueba(enCurso, alTerminar);
  const { ronda, respuesta, cierre, ocupado } = prueba;
  const cuerpo = useRef<HTMLDivElement>(null);

  // El botón pulsado se va con cada paso: el foco pasa a lo que viene, salvo que se haya ido a otra parte.
  const pregunta = ronda?.preguntas.find(({ elegida }) => elegida === null)?.clave;
  // A fingerprint of what is on screen, so that focus moves when the step changes and not on every
  // render. Missing parts join as empty strings: with nothing loaded it is four spaces and
  // "false". Answering a question adds its key through `respuesta`, and Siguiente removes it
  // again, so both count as steps.
  const paso = [ronda?.pruebaId, ronda?.ronda, pregunta, respuesta?.clave, cierre?.resultado != null].join(" ");
  // Starts with the first fingerprint, so mounting the tab does not pull focus into the test.
  const anterior = useRef(paso);
  // A layout effect runs once the new DOM is in place and before the browser paints, so the
  // element to focus already exists.
  useLayoutEffect(() => {
    if (anterior.current === paso) return;
    // Recorded before the focus check, so a step skipped because the person was elsewhere is
    // counted as seen and not retried.
    anterior.current = paso;
    if (!elFocoSeHaPerdido()) return;
    // Within a round, `RondaEnMarcha` marks the question or the button that comes next. Where
    // nothing carries the mark, the container takes the focus, which its tabIndex of -1 allows
    // from code without adding a Tab stop.
    const siguiente = cuerpo.current?.querySelector<HTMLElement>("[data-siguiente]");
    (siguiente ?? cuerpo.current)?.focus();
  }, [paso]);

  // The round goes first because `cierre` outlives the round it closed and feeds the note about
  // the previous one. Leaving asks for confirmation once there is something to lose: a later
  // round, or at least one answer in the first.
  if (ronda) {
    return (
      <Losa
        titulo="La prueba de nivel"
        pie={`Ronda ${ronda.ronda} de ${ronda.rondasComoMucho} como mucho · preguntas de ${ronda.nivelDeLaRonda}`}
        accion={
          ronda.ronda > 1 || ronda.contestadas > 0 ? (
            <BotonQuePregunta
              pregunta="¿La dejo del todo? Se pierden las respuestas. Para seguir otro día, basta con irte a otra pantalla."
              si="Sí, dejarla"
              alConfirmar={() => void prueba.dejar()}
            >
              Dejarla
            </BotonQuePregunta>
          ) : (
            <Boton tamano="sm" variante="fantasma" onClick={() => void prueba.dejar()}>
              Dejarla
            </Boton>
          )
        }
      >
        <div ref={cuerpo} tabIndex={-1} data-foco-tecnico className="columna-24">
          <RondaEnMarcha
            ronda={ronda}
            respuesta={respuesta}
            anterior={cierre}
            ocupado={ocupado}
            alResponder={(clave, elegida) => void prueba.responder(ronda.pruebaId, clave, elegida)}
            alSeguir={prueba.seguir}
            alCerrar={() => void prueba.cerrarRonda(ronda.pruebaId)}
          />
        </div>
      </Losa>
    );
  }
  // Reached with no round open. Closing the last round sets `ronda` to null and keeps its
  // `cierre`, which carries the result; starting again clears it.
  if (cierre?.resultado) {
    return (
      <Losa titulo="La prueba de nivel" pie="Lo que ha salido, con lo que lo sostiene.">
        <div ref={cuerpo} tabIndex={-1} data-foco-tecnico className="columna-24">
          <ResultadoDeLaPrueba resultado={cierre.resultado} />
          <div className="fila">
            <Boton cargando={ocupado} onClick={() => void prueba.empezar()}>
              Repetirla
            </Boton>
          </div>
        </div>
      </Losa>
    );
  }
  return (
    <Losa
      titulo="La prueba de nivel"
      ayudaDe="nivel-ingles"
      pie="Para no tener que adivinarlo. Seis preguntas por escalón, y sube o baja según cómo vayas."
    >
      <div ref={cuerpo} tabIndex={-1} data-foco-tecnico className={comunes.grupo}>
        <ComoEsLaPrueba />
        <div className="fila">
          <Boton variante="primario" cargando={ocupado} onClick={() => void prueba.empezar()}>
            Empezar la prueba
          </Boton>
        </div>
      </div>
    </Losa>
  );
}

/**
 * The figures in this text are written by hand, while the header of a running round takes its
 * maximum from `rondasComoMucho`. A change in the rules of the test has to be carried over here.
 */
const ComoEsLaPrueba = () => (
  <>
    <p>
      Empieza por el escalón que tengas puesto. Si aciertas cinco o seis de seis, sube uno y sigue; si aciertas tres o
      menos, baja uno; con cuatro aciertos para ahí, porque seguir preguntando no diría nada nuevo. Como mucho cuatro
      rondas, unos quince minutos.
    </p>
    <p>
      <strong>Mide</strong> gramática, vocabulario y comprensión lectora. <strong>No mide</strong> cómo hablas ni cómo
      escribes: son preguntas con opciones.
    </p>
    <p className={comunes.nota}>
      No cuesta nada y funciona sin conexión: las preguntas están escritas dentro de Orvela, no las inventa un modelo.
      Si la dejas a medias, al volver sigue donde estaba.
    </p>
  </>
);
