/*
 * Runs a mock exam from its presentation to the self-marking summary. The whole state arrives in
 * simulacro and each step goes back as a partial change through cambiar, so the components here
 * keep none of it themselves. Starting it stores the time and brings up the choice of exercises
 * and the chosen blocks; marking a question adds its points; finishing, possible once the choice
 * is complete, swaps the screen for ComoTeHasPuntuado. Leaving, before or after that, forgets the
 * exam together with its drafts.
 */
import type { BloqueDeSimulacro, SimulacroMontado } from "../../../../bridge/contrato/juegosDeMaterias.ts";
import { IDENTIDAD } from "../../../../comun/identidad.ts";
import { type ClaveDeMateria, definicionDeMateria } from "../../../../comun/materias/catalogo.ts";
import { alternarPieza, estadoDeLaEleccion, textoDeEleccion } from "../../../../comun/materias/eleccion.ts";
import { Boton, CampoDeTexto, Losa } from "../../../kit/index.ts";
import { BotonQuePregunta } from "../../../piezas/index.ts";
import { VistaDeLectura } from "../../../piezas/lectura/index.ts";
import { escribirPuntos, PreguntaReal } from "../../../piezas/prueba/index.ts";
import { usarCierreDiferido } from "../../../piezas/usarCierreDiferido.ts";
import { orvela } from "../../../puente.ts";
import { usarFocoDelJuego } from "../../enJuego/usarFocoDelJuego.ts";
import { usarCuentaAtras } from "../../enJuego/usarCuentaAtras.ts";
import estilos from "../DeMaterias.module.css";
import { ComoTeHasPuntuado } from "./ComoTeHasPuntuado.tsx";
import {
  borradorDeLaPregunta,
  claveDelBloque,
  estructuraDe,
  leerMinutos,
  olvidarSimulacro,
  type SimulacroEnMarcha,
} from "./simulacroEnMarcha.ts";

/** Con su materia: puede haber uno de cada en la misma pantalla. */
export const textosDelSimulacro = (materia: ClaveDeMateria) => ({
  titulo: `Simulacro de examen de ${definicionDeMateria(materia).nombre}`,
  pie: `Un examen con la estructura del real, hecho con preguntas de exámenes distintos. Te corriges tú con la solución delante, y al final ves pregunta a pregunta cómo te has puntuado. No hay nota de ${IDENTIDAD.nombre}.`,
});

interface Props {
  readonly simulacro: SimulacroEnMarcha;
  readonly cambiar: (cambios: Partial<SimulacroEnMarcha>) => void;
}

export function Simulacro({ simulacro, cambiar }: Props) {
  const { montado, empezado, elegidas, terminado, puntos } = simulacro;
  const cerrarLaSesion = usarCierreDiferido(() => orvela.materias.terminar().catch(() => {}));
  // Abandoning closes the study session and then clears the exam and everything written in its
  // questions, which is why a started exam asks for confirmation first.
  const dejarlo = () => {
    void cerrarLaSesion();
    olvidarSimulacro(montado);
  };
  // Filtering the assembled blocks keeps them in exam order, whatever the order of choosing.
  // Points of a block that was marked and later dropped stay in puntos, but the summary is built
  // from these visible blocks and does not show them.
  const visibles = montado.bloques.filter((bloque) => elegidas.includes(claveDelBloque(bloque)));
  const { completa } = estadoDeLaEleccion(estructuraDe(montado), montado.partes, elegidas);
  // The second argument goes from null to the start time, so the hook sees a new value when the
  // exam begins.
  usarFocoDelJuego("contestar", empezado);
  // Stays below the hooks: React needs them called in the same order on every render, finished or
  // not.
  if (terminado) {
    return (
      <ComoTeHasPuntuado
        preguntas={visibles.flatMap(({ preguntas }) => preguntas)}
        puntos={puntos}
        alVolver={() => olvidarSimulacro(montado)}
      />
    );
  }
  return (
    <div className="columna-16">
      <Presentacion simulacro={simulacro} cambiar={cambiar} />
      {empezado !== null && (
        <>
          <Eleccion montado={montado} elegidas={elegidas} alElegir={(nuevas) => cambiar({ elegidas: nuevas })} />
          {visibles.map((bloque) => (
            <Bloque
              key={claveDelBloque(bloque)}
              bloque={bloque}
              montado={montado}
              alPuntuar={(id, suyos) => cambiar({ puntos: { ...puntos, [id]: suyos } })}
            />
          ))}
        </>
      )}
      {empezado !== null && !completa && <p className="nota">Para terminarlo, elige arriba lo que haces.</p>}
      <div className={estilos.botones}>
        {empezado !== null && (
          <Boton
            variante="primario"
            disabled={!completa}
            onClick={() => {
              // Finishing closes the session but keeps the exam, because the summary still needs
              // its questions and points. It is forgotten when the student leaves that summary.
              void cerrarLaSesion();
              cambiar({ terminado: true });
            }}
          >
            Terminar el simulacro
          </Boton>
        )}
        {empezado === null ? (
          <Boton variante="fantasma" onClick={dejarlo}>
            Dejarlo aquí
          </Boton>
        ) : (
          <BotonQuePregunta
            pregunta="El examen se borra, con lo que has escrito en él. ¿Lo dejas?"
            si="Sí, dejarlo"
            alConfirmar={dejarlo}
          >
            Dejarlo aquí
          </BotonQuePregunta>
        )}
      </div>
    </div>
  );
}

function Presentacion({ simulacro: { montado, minutos, empezado }, cambiar }: Props) {
  // The field keeps the raw text and it is read again on each render: "90" gives 90, while an
  // empty field, "0" or "1h" gives null and no clock is shown.
  const limite = leerMinutos(minutos);
  return (
    <Losa {...textosDelSimulacro(montado.materia)} ayudaDe="prueba-jugar">
      <div className={estilos.escribir}>
        {montado.tiempoDelExamenReal !== null && <p>Del examen real se dice: «{montado.tiempoDelExamenReal}».</p>}
        {empezado === null ? (
          <form
            className={estilos.escribir}
            onSubmit={(suceso) => {
              // Without this the browser would submit the form itself and reload the page.
              suceso.preventDefault();
              // Stores the moment of starting instead of a running count, so the time left can be
              // worked out again whenever the screen is mounted.
              cambiar({ empezado: Date.now() });
            }}
          >
            <CampoDeTexto
              etiqueta="Minutos (opcional)"
              data-foco="contestar"
              ayuda="Si quieres, ponte un tiempo; si no, no hay reloj."
              inputMode="numeric"
              autoComplete="off"
              value={minutos}
              onChange={({ target }) => cambiar({ minutos: target.value })}
            />
            <Boton type="submit" variante="primario">
              Empezar
            </Boton>
          </form>
        ) : (
          limite !== null && <LoQueQueda empezado={empezado} limite={limite} />
        )}
      </div>
    </Losa>
  );
}

/** Que se acabe no cierra nada. */
function LoQueQueda({ empezado, limite }: { readonly empezado: number; readonly limite: number }) {
  // The deadline is in milliseconds and the countdown is divided as seconds. A limit of 90 ends
  // 5,400,000 ms after the start; with 61 seconds left it rounds up to 2 minutes, with 60 it says
  // 1. Rounding up means that 0, and with it the message that time is over, appears only when no
  // seconds remain. A missing countdown counts as 0.
  const quedan = Math.ceil((usarCuentaAtras(empezado + limite * 60_000, () => {}) ?? 0) / 60);
  const cuantos = quedan === 1 ? "Te queda 1 minuto" : `Te quedan ${quedan} minutos`;
  return (
    <p role="status">
      {quedan === 0
        ? "Se ha acabado el tiempo que te pusiste. Puedes seguir si quieres."
        : `${cuantos} de ${limite === 1 ? "1" : `los ${limite}`} que te pusiste.`}
    </p>
  );
}

interface PropsDeLaEleccion {
  readonly montado: SimulacroMontado;
  /**
   * These are block keys as claveDelBloque builds them, not titles or question ids.
   */
  readonly elegidas: readonly string[];
  readonly alElegir: (elegidas: readonly string[]) => void;
}

/** Las partes en las que se hace sólo una parte de lo que traen, como en el examen. */
function Eleccion({ montado, elegidas, alElegir }: PropsDeLaEleccion) {
  const { partes, bloques } = montado;
  const estructura = estructuraDe(montado);
  // Parts where everything is done offer nothing to choose and get no panel; estrenarSimulacro has
  // already put their pieces among the chosen ones.
  return estadoDeLaEleccion(estructura, partes, elegidas)
    .partes.filter(({ elige, de }) => elige < de)
    .map(({ nombre, elige, de, elegidas: llevas, piezas }) => {
      // Blocks further ticks once the quota is met: with elige 2 and 2 chosen, the other boxes are
      // disabled until one is cleared. It does not apply when elige is 1, since disabling the
      // other radio buttons would make it impossible to switch.
      const lleno = elige > 1 && llevas === elige;
      return (
        <Losa key={nombre} titulo={`${nombre} · ${textoDeEleccion(elige, de)}`}>
          <fieldset className={estilos.marcar} data-foco="contestar">
            <legend role="status">
              {lleno
                ? `Ya haces ${elige}: quita una para cambiarla.`
                : `Marca lo que haces: llevas ${llevas} de ${elige}.`}
            </legend>
            {piezas.map(({ clave }) => {
              // The assertion relies on the pieces coming, through estructuraDe, from these same
              // blocks. Both sides must go on forming their keys in the same way.
              const bloque = bloques.find((uno) => claveDelBloque(uno) === clave)!;
              const elegida = elegidas.includes(clave);
              return (
                <label key={clave} className={estilos.marca}>
                  <input
                    type={elige === 1 ? "radio" : "checkbox"}
                    name={`simulacro-${nombre}`}
                    checked={elegida}
                    disabled={lleno && !elegida}
                    onChange={() => alElegir(alternarPieza(estructura, partes, elegidas, clave))}
                  />
                  <span>
                    {bloque.opcion && `Opción ${bloque.opcion} · `}
                    {bloque.titulo}
                  </span>
                  <span className="nota">De {bloque.de.join("; ")}</span>
                </label>
              );
            })}
          </fieldset>
        </Losa>
      );
    });
}

interface PropsDelBloque {
  readonly bloque: BloqueDeSimulacro;
  readonly montado: SimulacroMontado;
  /**
   * Takes the question's id and the points given; marking the same id again replaces the earlier
   * value, as the parent spreads puntos first.
   */
  readonly alPuntuar: (pregunta: string, puntos: number) => void;
}

/**
 * Draws one exercise with its shared context, if it has one, and its questions. Each draft key
 * comes from borradorDeLaPregunta, the same function olvidarSimulacro uses to clear them, so a key
 * built in another way would leave the writing behind.
 */
function Bloque({ bloque, montado: { materia }, alPuntuar }: PropsDelBloque) {
  const { ejercicio, opcion, titulo, puntos, de, contexto, preguntas } = bloque;
  return (
    <Losa
      titulo={`Ejercicio ${ejercicio}${opcion ? ` · opción ${opcion}` : ""} · ${titulo} (${escribirPuntos(puntos)} p)`}
      pie={`De ${de.join("; ")}.`}
    >
      <div className="columna-16">
        {contexto && <VistaDeLectura texto={contexto} desde={4} />}
        {preguntas.map((pregunta) => (
          <PreguntaReal
            key={pregunta.id}
            materia={materia}
            pregunta={pregunta}
            suelta={contexto === ""}
            borrador={borradorDeLaPregunta(pregunta.id)}
            deUnExamen
            alPuntuar={(puntuacion) => alPuntuar(pregunta.id, puntuacion.puntos)}
          />
        ))}
      </div>
    </Losa>
  );
}
