/*
 * Draws one round of the test, alternating between a question and the explanation of the answer
 * just given. Which of the two appears follows from `respuesta`, and the button below follows from
 * whether any question is still unanswered. Nothing is stored here: answering, moving on and
 * closing are callbacks, and the new round arrives through the props. Elements marked
 * `data-siguiente` tell `PruebaDeNivel` where to put the focus after each step.
 */
import type { CierreDeRonda, RespuestaDeItem, RondaDePrueba } from "../../../bridge/contrato/ingles.ts";
import { Boton, Insignia } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./Idioma.module.css";
import { rotulosDeArea } from "./textosDelNivel.ts";
import type { PreguntaDeLaRonda } from "./usarPrueba.ts";

interface Props {
  readonly ronda: RondaDePrueba;
  /** La que se acaba de dar, hasta pasar a la siguiente. */
  readonly respuesta: (RespuestaDeItem & { readonly clave: string }) | null;
  /**
   * The close of the round before this one, or null. Its note appears when that close names a
   * following level.
   */
  readonly anterior: CierreDeRonda | null;
  readonly ocupado: boolean;
  readonly alResponder: (clave: string, elegida: number) => void;
  readonly alSeguir: () => void;
  readonly alCerrar: () => void;
}

/**
 * After the third of six answers, `contestadas` is 3, `contestada` is the third question and
 * `siguiente` the fourth: the explanation shows with Siguiente below. Clearing `respuesta` then
 * brings up the fourth. After the sixth there is no `siguiente`, so the explanation shows with the
 * button that closes the round.
 */
export function RondaEnMarcha({ ronda, respuesta, anterior, ocupado, alResponder, alSeguir, alCerrar }: Props) {
  const { preguntas, contestadas } = ronda;
  // Without a recent answer the key is undefined and nothing matches. That is the case of a round
  // resumed with everything answered, which shows the closing button alone.
  const contestada = preguntas.find(({ clave }) => clave === respuesta?.clave);
  // Compared with null and not by truthiness, because `elegida` is an index and 0 means the first
  // option was chosen.
  const siguiente = preguntas.find(({ elegida }) => elegida === null);
  // The question is keyed by `clave`, so each one mounts afresh instead of reusing the previous
  // one's elements. Both buttons point to "como-ha-ido", the id inside `ComoHaIdo`, so a screen
  // reader can announce the explanation when they receive focus; the closing button drops the
  // reference when there is no explanation.
  return (
    <>
      <div className={comunes.nota}>
        {anterior?.siguiente && (
          <p>
            Ronda de {anterior.nivelDeLaRonda}: {anterior.aciertos} de {anterior.preguntas}. Seguimos con preguntas de{" "}
            {anterior.siguiente}.
          </p>
        )}
        <p>
          {contestadas} de {preguntas.length} contestadas en esta ronda
        </p>
      </div>
      {respuesta && contestada ? (
        <ComoHaIdo pregunta={contestada} respuesta={respuesta} />
      ) : (
        siguiente && <Pregunta key={siguiente.clave} {...siguiente} ocupado={ocupado} alResponder={alResponder} />
      )}
      {siguiente && respuesta && (
        <div className="fila">
          <Boton data-siguiente aria-describedby="como-ha-ido" onClick={alSeguir}>
            Siguiente
          </Boton>
        </div>
      )}
      {!siguiente && (
        <div className="fila">
          <Boton
            data-siguiente
            variante="primario"
            cargando={ocupado}
            aria-describedby={respuesta ? "como-ha-ido" : undefined}
            onClick={alCerrar}
          >
            Terminar la ronda
          </Boton>
        </div>
      )}
    </>
  );
}

interface PropsDePregunta extends PreguntaDeLaRonda {
  readonly ocupado: boolean;
  readonly alResponder: (clave: string, elegida: number) => void;
}

/**
 * The answer sent is the position in `opciones`, the same numbering that `respuesta.correcta`
 * uses, so the options must not be reordered just for display. The option text is the React key
 * and has to be unique within a question. The fixed ids work because one question is shown at a
 * time; the reading text, when there is one, becomes part of the group's accessible name.
 */
const Pregunta = ({ clave, area, texto, enunciado, opciones, ocupado, alResponder }: PropsDePregunta) => (
  <div
    data-siguiente
    data-foco-tecnico
    tabIndex={-1}
    role="group"
    aria-labelledby={texto ? "texto-de-la-prueba enunciado-de-la-prueba" : "enunciado-de-la-prueba"}
    className="columna-12"
  >
    <p className={comunes.nota}>{rotulosDeArea[area]}</p>
    {texto && (
      <p id="texto-de-la-prueba" lang="en" className={estilos.lectura}>
        {texto}
      </p>
    )}
    <h3 id="enunciado-de-la-prueba" lang="en" className={estilos.enunciado}>
      {enunciado}
    </h3>
    <div className={estilos.opciones} lang="en">
      {opciones.map((opcion, i) => (
        <Boton key={opcion} disabled={ocupado} className={estilos.opcion} onClick={() => alResponder(clave, i)}>
          {opcion}
        </Boton>
      ))}
    </div>
  </div>
);

/**
 * `correcta` has to be a valid index into this question's `opciones`. It fills the first "___" of
 * the statement, and a statement without a gap stays as it is. In the correction the option loses
 * one final full stop, because the sentence around it brings its own: "He left." is quoted as «He
 * left».
 */
interface PropsDeComoHaIdo {
  readonly pregunta: PreguntaDeLaRonda;
  readonly respuesta: RespuestaDeItem;
}

/** La pregunta se queda a la vista, ya completa: la explicación habla de ella. */
const ComoHaIdo = ({ pregunta: { texto, enunciado, opciones }, respuesta }: PropsDeComoHaIdo) => (
  <div className="columna-12">
    {texto && (
      <p lang="en" className={estilos.lectura}>
        {texto}
      </p>
    )}
    <h3 lang="en" className={estilos.enunciado}>
      {enunciado.replace("___", opciones[respuesta.correcta]!)}
    </h3>
    <div id="como-ha-ido" className={comunes.grupo}>
      <p className="fila">
        {respuesta.acertada ? (
          <Insignia tono="accion">Correcta</Insignia>
        ) : (
          <>
            <Insignia tono="aviso">No era ésa</Insignia>
            <span>
              Era «<span lang="en">{opciones[respuesta.correcta]!.replace(/\.$/, "")}</span>».
            </span>
          </>
        )}
      </p>
      <p>{respuesta.porque}</p>
    </div>
  </div>
);
