/*
 * Draws the settings tile for the work done without asking: the mode for new classes, the daily
 * spending cap, the night work and the forecast before exams. One loaded state, automatico, feeds
 * all the panels, and most of them receive it spread into their props. Changes travel the other
 * way through a single function, cambiarlo, which sends over the bridge just the fields that
 * change. The controls defined here keep no copy of their own, so what they show follows the
 * loaded state.
 */
import type { EstadoAutomatico } from "../../../bridge/contrato/ia.ts";
import type { ModoAutomatico } from "../../../comun/modosAutomaticos.ts";
import { dineroEnEuros, escribirSinCeros } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { Boton, CampoDeSeleccion, EstadoDeCarga, Icono, Losa, TituloConAyuda } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { NumeroQueSeGuarda } from "../NumeroQueSeGuarda.tsx";
import { decirElDia, NOMBRES_DE_PASOS, resumirLaNoche, resumirLoAutomatico } from "./frasesDeLoAutomatico.ts";
import estilos from "./LoAutomatico.module.css";
import { TrabajoDeNoche } from "./TrabajoDeNoche.tsx";
import type { CambiarLoAutomatico, Inteligencia } from "./usarInteligencia.ts";

/** Lo que ORVELA hace con la inteligencia sin que se lo pidan: qué, cuándo y hasta cuánto dinero. */
export function ClasesQueSeConviertenSolas({ automatico, cambiar }: Inteligencia) {
  // Adapts the general cambiar so that the panels only name what changes, such as { modo: "no" },
  // and may add a success message. The bridge call goes in wrapped in a function, so it is cambiar
  // that runs it.
  const cambiarlo: CambiarLoAutomatico = (cambio, exito) => cambiar(() => orvela.ia.ponerAutomatico(cambio), exito);
  return (
    <Losa
      ancla="ajuste-automatico"
      titulo="Que las clases se conviertan solas"
      ayudaDe="automatico"
      pie="Todo pasa por la cola, en su turno. Lo que sale así queda guardado como hecho por ORVELA sola y se borra desde el documento como cualquier otro apunte; lo que ya se intentó solo no se vuelve a hacer solo, se borre o falle."
    >
      <EstadoDeCarga carga={automatico} alto={160}>
        {(estado) => (
          <div className="columna-24">
            {estado.parada && (
              <p role="status" className={estilos.parada}>
                <Icono nombre="aviso" tam={16} />
                <span>
                  Se ha parado {decirElDia(estado.parada.dia, estado)} a las {estado.parada.hora}.{" "}
                  {estado.parada.explicacion}
                </span>
              </p>
            )}
            <LoQueHaHechoSola {...estado} />
            <Modo modo={estado.modo} cambiar={cambiarlo} />
            <LoQueCuesta {...estado} />
            <NumeroQueSeGuarda
              etiqueta="Tope de cada día para lo que se hace solo, en euros"
              ayuda={`Aparte del tope del mes. Antes de cada paso se mira lo máximo que podría costar: si no cabe, se para y lo dice aquí arriba. Hoy lleva ${dineroEnEuros(estado.hoy.centimos)}. Con el tope del mes tocado, no arranca nada.`}
              guardado={escribirSinCeros(estado.topeDiarioCentimos / 100)}
              revisar={revisarElTope}
              guardar={async (euros) => {
                // The field speaks in euros and the stored cap is in cents. Rounding comes after
                // multiplying because decimals are not exact: 1.15 * 100 gives 114.99999999999999,
                // which without rounding would not be a whole number of cents.
                const topeDiarioCentimos = Math.round(euros * 100);
                // An amount that comes to the same cents ends here, with no call and no success
                // message: with 200 stored, typing 2.001 also gives 200.
                if (topeDiarioCentimos === estado.topeDiarioCentimos) return;
                await cambiarlo({ topeDiarioCentimos }, "Tope del día guardado.");
              }}
            />
            <TrabajoDeNoche {...estado} cambiar={cambiarlo} />
            <AntesDeCadaExamen {...estado} cambiar={cambiarlo} />
          </div>
        )}
      </EstadoDeCarga>
    </Losa>
  );
}

/**
 * Gives null when the amount is acceptable and otherwise the sentence to show. The NaN default
 * covers a call without a number: NaN fails both comparisons, so it gets the sentence too.
 */
function revisarElTope(euros = NaN): string | null {
  const centimos = Math.round(euros * 100);
  // Both limits are included and are compared after rounding to cents, the same rounding used when
  // saving. So 0.10 gives 10 and passes, 0.094 gives 9 and does not, 20.004 gives 2000 and passes,
  // and 20.01 gives 2001 and does not.
  return centimos >= 10 && centimos <= 2000
    ? null
    : "Tiene que estar entre 0,10 € y 20 €. Para que no haga nada solo, elige «No» arriba.";
}

/**
 * Takes the whole state as one object, not separate props, because resumirLaNoche needs it besides
 * the last night.
 */
function LoQueHaHechoSola(estado: EstadoAutomatico) {
  const { hoy, ayer, ultimaNoche } = estado;
  // A day with nothing to tell comes back as null and is dropped, which leaves between zero and
  // two sentences, today's first. Each sentence is also its React key further down, so the two
  // must not read the same.
  const dias = [resumirLoAutomatico(hoy, "Hoy"), resumirLoAutomatico(ayer, "Ayer")].filter((frase) => frase !== null);
  // The box disappears only when both days are silent and there is no last night either. With a
  // last night and two silent days it stays, says that nothing finished today or yesterday, and
  // then sums up the night.
  if (dias.length === 0 && !ultimaNoche) return null;
  return (
    <div className={comunes.caja}>
      <h3 className={comunes.titulo}>Lo que ha hecho sola</h3>
      {dias.length === 0 && <p>Ni hoy ni ayer ha terminado nada.</p>}
      {dias.map((frase) => (
        <p key={frase}>{frase}</p>
      ))}
      {ultimaNoche && <p>{resumirLaNoche(estado, ultimaNoche)}</p>}
      {hoy.ultimos.length > 0 && (
        <ul aria-label="Lo último que ha hecho sola hoy" className="puntos">
          {hoy.ultimos.map(({ paso, titulo, hora }, i) => (
            <li key={i}>
              {hora} {NOMBRES_DE_PASOS[paso]} de «{titulo}»
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}

/**
 * Being a Record over ModoAutomatico, it has to hold an entry for each mode: adding one to that
 * type without its title and help here stops the code from compiling.
 */
const MODOS: Readonly<Record<ModoAutomatico, { readonly titulo: string; readonly ayuda: string }>> = {
  no: {
    titulo: "No",
    ayuda:
      "Así viene. Leer el fichero y mirar de qué asignatura es se sigue haciendo solo; lo demás lo pides con los botones.",
  },
  apuntes: {
    titulo: "Sólo los apuntes",
    ayuda:
      "Cuando entra una clase y ya tiene su texto, ORVELA escribe sus apuntes. El esquema y las preguntas los pides tú.",
  },
  apuntes_y_preguntas: {
    titulo: "Apuntes y preguntas",
    ayuda:
      "Cuando entra una clase, ORVELA escribe sus apuntes, el esquema si el apunte da para uno, y diez preguntas revisadas.",
  },
};
/**
 * Object.entries follows the order in which the keys are written above, so reordering MODOS
 * reorders the selector. Each key becomes the option's value and is what later travels as modo.
 */
const OPCIONES = Object.entries(MODOS).map(([valor, { titulo }]) => ({ valor, titulo }));

interface PropsDelModo {
  readonly modo: ModoAutomatico;
  readonly cambiar: CambiarLoAutomatico;
}

/**
 * The selector is tied to the stored mode: choosing another option only asks for the change, and
 * the choice and its help text move when a new modo arrives. The type assertion on the chosen
 * value holds because the options come from the keys of MODOS; an option from elsewhere would
 * break it.
 */
const Modo = ({ modo, cambiar }: PropsDelModo) => (
  <div className={estilos.modo}>
    <CampoDeSeleccion
      etiqueta="Que las clases se conviertan solas"
      opciones={OPCIONES}
      ayuda={MODOS[modo].ayuda}
      value={modo}
      onChange={({ currentTarget }) => void cambiar({ modo: currentTarget.value as ModoAutomatico })}
    />
  </div>
);

/**
 * Sets two kinds of figures side by side: the estimates for a sample length, and the cotas, which
 * are the ones compared with the daily cap. They go straight to dineroEnEuros, which takes cents,
 * so they must arrive in cents. What is waiting and what is missing are told only when the mode is
 * not "no", because with it off no class is due to be converted alone.
 */
function LoQueCuesta({ modo, referencia, pendientes, falta }: EstadoAutomatico) {
  const { caracteres, apuntes, esquema, preguntas, cotas } = referencia;
  return (
    <div className={comunes.caja}>
      <h3 className={comunes.titulo}>Lo que cuesta</h3>
      <p>
        Con los precios de tu proveedor y la misma cuenta que usan los botones, sobre{" "}
        {caracteres.toLocaleString("es-ES")} caracteres de transcripción: los apuntes, unos {dineroEnEuros(apuntes)}; el
        esquema, unos {dineroEnEuros(esquema)}; las diez preguntas con su revisión, unos {dineroEnEuros(preguntas)}. Son
        estimaciones: lo gastado de verdad sale en «Lo que ha hecho sola» y en «Lo que llevas gastado». Para decidir si
        un paso cabe en el tope de cada día se usa lo máximo que podría costar, que es más: los apuntes, hasta{" "}
        {dineroEnEuros(cotas.apuntes)}; el esquema, hasta {dineroEnEuros(cotas.esquema)}; las diez preguntas, hasta{" "}
        {dineroEnEuros(cotas.preguntas)}. Si ese máximo no cabe en el tope entero, ese paso no se hace solo.
      </p>
      <p>
        Sólo se convierte lo que entra después de encenderlo: lo que ya estaba se queda como está, y sus apuntes los
        pides tú, con su precio delante. Pasar a «Apuntes y preguntas» tampoco saca nada de los apuntes que ya había.
        Nada se hace en un curso cerrado, sin un curso abierto o sobre apuntes que hayas editado.
      </p>
      {modo !== "no" && pendientes.cuantas > 0 && (
        <p>
          Esperando:{" "}
          {contar(pendientes.cuantas, "clase sin apuntes, que costaría", "clases sin apuntes, que costarían")} unos{" "}
          {dineroEnEuros(pendientes.centimos)} sólo en apuntes.
        </p>
      )}
      {modo !== "no" && falta && <p>{falta}</p>}
    </div>
  );
}

/**
 * Picks from the state just the two fields it reads, so their types follow the contract, while the
 * caller can still spread the whole state into it.
 */
interface PropsDeLosExamenes extends Pick<EstadoAutomatico, "previsionSola" | "falta"> {
  readonly cambiar: CambiarLoAutomatico;
}

/**
 * Works apart from the mode: here falta is shown whenever the forecast is on, even with the mode
 * at "no", where LoQueCuesta keeps it quiet. The button sends the opposite of the stored value,
 * and its text and spoken label both follow that stored value, so they cannot disagree.
 */
const AntesDeCadaExamen = ({ previsionSola, falta, cambiar }: PropsDeLosExamenes) => (
  <div className={comunes.caja}>
    <TituloConAyuda nivel={3} de="automatico-lo-que-va-a-caer" className={estilos.titulo}>
      Lo que va a caer, antes de cada examen
    </TituloConAyuda>
    <p>
      Cuando falten siete días o menos para un examen del calendario, se prevé solo lo que va a caer en su asignatura,
      una vez por examen. Va aparte de lo de las clases, con el mismo tope de cada día. Si el material no cabe entero,
      lee lo más reciente y lo dice. No se hace si esa semana ya has pedido una, si el examen no tiene asignatura, o si
      la asignatura no tiene temario ni material. Viene apagado.
    </p>
    {previsionSola && falta && <p>{falta}</p>}
    <Boton
      activo={previsionSola}
      className={estilos.boton}
      aria-label={`Lo que va a caer, antes de cada examen: ${previsionSola ? "encendido" : "apagado"}`}
      onClick={() => void cambiar({ previsionSola: !previsionSola })}
    >
      {previsionSola ? "Encendido" : "Apagado"}
    </Boton>
  </div>
);
