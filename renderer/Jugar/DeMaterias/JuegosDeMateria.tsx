/*
 * Lists what can be played in one subject: its games plus, when the offer includes one, a mock
 * exam. The offer is read through the bridge, and the section shows a failure with a retry, the
 * cards, or a skeleton while neither has come. Choosing a game only reports it upwards with its
 * number of questions, whereas the mock exam is first assembled by a second request and handed up
 * once it exists.
 */
import { useCallback } from "react";
import type { OfertaDeJuegosDeMateria, SimulacroMontado } from "../../../bridge/contrato/juegosDeMaterias.ts";
import { type JuegoDeMateria, juegosDeLaMateria } from "../../../comun/juegos/materias.ts";
import { type ClaveDeMateria, definicionDeMateria } from "../../../comun/materias/catalogo.ts";
import { usarPeticion } from "../../almacenes/index.ts";
import { Esqueleto, FalloAlLeer, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../enJuego/enJuego.module.css";
import { TarjetaDeJuego } from "../enJuego/TarjetaDeJuego.tsx";
import { textosDelSimulacro } from "./Simulacro/Simulacro.tsx";
import { tarjetaDelSimulacro } from "./Simulacro/simulacroEnMarcha.ts";

/**
 * Partial because a subject need not have an entry: the lookup then gives undefined, which React
 * draws as no text.
 */
const INTRODUCCIONES: Readonly<Partial<Record<ClaveDeMateria, string>>> = {
  biologia:
    "Salen del temario y de los exámenes de la materia, con su fuente, y de motores que calculan (cruces, código genético); no del banco de tu curso ni de la inteligencia. Lo que no sale va a tu repaso, y el rato cuenta como estudio de la materia.",
  estadistica:
    "Los datos los inventa un motor, redondos como los del examen (no son estadísticas de nadie), y las cuentas se hacen como en el examen: varianza con n, marca de clase, mediana con la primera acumulada que supera N/2 y la media redondeada a dos decimales. Tus números se comparan con esa cifra y con la exacta. Nada sale del banco de tu curso ni de la inteligencia; lo que no sale va a tu repaso, y el rato cuenta como estudio de la materia.",
};

interface Props {
  readonly materia: ClaveDeMateria;
  readonly alElegir: (juego: JuegoDeMateria, cuantas: number) => void;
  readonly alMontarSimulacro: (montado: SimulacroMontado) => void;
}

/** Los juegos de una materia de la prueba de acceso que está encendida. */
export function JuegosDeMateria({ materia, alElegir, alMontarSimulacro }: Props) {
  // This pending state belongs to assembling the mock exam alone; reading the offer has its own
  // state in usarLectura.
  const [montando, pedir] = usarPeticion();
  const nombre = definicionDeMateria(materia).nombre;
  // The function keeps its identity until materia changes, so usarLectura gets a different reader
  // only when there is another subject to read.
  const leer = useCallback(() => orvela.juegosDeMaterias.queSePuede(materia), [materia]);
  const { datos: oferta, fallo, recargar } = usarLectura(leer);
  const montar = async () => {
    const montado = await pedir(() => orvela.juegosDeMaterias.simulacro(materia));
    if (montado) alMontarSimulacro(montado);
  };
  return (
    <section className="columna-16">
      <h2>Prueba de acceso · {nombre}</h2>
      {fallo !== null ? (
        <FalloAlLeer
          titulo={`No se han podido preparar las preguntas de ${nombre}.`}
          texto={fallo}
          alReintentar={recargar}
        />
      ) : oferta ? (
        <>
          <p className="nota">{INTRODUCCIONES[materia]}</p>
          <div className={comunes.lista}>
            {losQueHay(materia, oferta).map(({ juego, cuantas }) => (
              <TarjetaDeJuego
                key={juego.clave}
                {...juego}
                ayudaDe="prueba-jugar"
                nota={juego.mecanica}
                alElegir={() => alElegir(juego, cuantas)}
              />
            ))}
            {oferta.simulacro && (
              <TarjetaDeJuego
                clave={tarjetaDelSimulacro(materia)}
                {...textosDelSimulacro(materia)}
                ayudaDe="prueba-jugar"
                nota="Con tiempo, si quieres. Se puede dejar a medias."
                boton="Hacer el simulacro"
                cargando={montando}
                alElegir={() => void montar()}
              />
            )}
          </div>
        </>
      ) : (
        <Esqueleto alto={200} radio={20} rotulo={`Preparando las preguntas de ${nombre}…`} />
      )}
    </section>
  );
}

/**
 * Joins the shared catalogue with the offer by clave, keeping the catalogue's order. With A, B and
 * C in the catalogue and an offer of C with 12 and A with 5, the result is A with 5, then C with
 * 12; B gets no card.
 */
const losQueHay = (materia: ClaveDeMateria, { juegos }: OfertaDeJuegosDeMateria) =>
  juegosDeLaMateria(materia).flatMap((juego) => {
    // The search starts from the catalogue, so an offered clave that the catalogue lacks is passed
    // over. The empty array below is what makes flatMap drop a game.
    const suyo = juegos.find(({ clave }) => clave === juego.clave);
    return suyo ? [{ juego, cuantas: suyo.cuantas }] : [];
  });
