import { useCallback, useState } from "react";
import type { JuegosDeVerbosDeLaLengua } from "../../../bridge/contrato/juegosDeVerbos.ts";
import { catalogoDeJuegosDeVerbos, EXAMEN_DE_TIEMPOS } from "../../../comun/juegos/verbos.ts";
import { enMayuscula, enMinuscula } from "../../../comun/texto/textos.ts";
import { type LenguaDeVerbos, LENGUAS, NOMBRE_DE_LA_LENGUA } from "../../../comun/verbos/lenguas.ts";
import { CampoDeSeleccion, Esqueleto, FalloAlLeer, Pastillas, usarLectura } from "../../kit/index.ts";

import { orvela } from "../../puente.ts";
import { AntesDeJugar } from "../enJuego/AntesDeJugar.tsx";
import comunes from "../enJuego/enJuego.module.css";
import { TarjetaDeJuego } from "../enJuego/TarjetaDeJuego.tsx";
import { usarComienzo } from "../enJuego/usarComienzo.ts";
import type { JuegoOExamen, PartidaDeVerbosEnMarcha } from "./partidaEnMarcha.ts";

/** Lo que se ha elegido en la lista. */
export interface JuegoDeVerbosElegido {
  readonly juego: JuegoOExamen;
  readonly oferta: JuegosDeVerbosDeLaLengua;
}

interface Props {
  readonly activas: readonly LenguaDeVerbos[];
  readonly lengua: LenguaDeVerbos;
  readonly alCambiarDeLengua: (lengua: LenguaDeVerbos) => void;
  readonly alElegir: (elegido: JuegoDeVerbosElegido) => void;
}

export function JuegosDeVerbos({ activas, lengua, alCambiarDeLengua, alElegir }: Props) {
  return (
    <section className="columna-16">
      <h2>Tiempos verbales</h2>
      {activas.length > 1 && (
        <Pastillas
          etiqueta="Lengua de los juegos"
          opciones={LENGUAS.filter((una) => activas.includes(una)).map((una) => ({
            valor: una,
            titulo: enMayuscula(NOMBRE_DE_LA_LENGUA[una]),
          }))}
          elegida={lengua}
          alElegir={alCambiarDeLengua}
        />
      )}
      <p className="nota">
        Salen del motor y del temario con sus fuentes, no del banco de tu curso. Lo que no sale va a tu repaso, y el
        rato cuenta como práctica de la lengua.
      </p>
      {/* Con qué se puede comparar depende de las que estén encendidas. */}
      <LosDeLaLengua key={`${lengua}:${activas.join()}`} lengua={lengua} alElegir={alElegir} />
    </section>
  );
}

function LosDeLaLengua({ lengua, alElegir }: Pick<Props, "lengua" | "alElegir">) {
  const leer = useCallback(() => orvela.juegosDeVerbos.queSePuede(lengua), [lengua]);
  const { datos: oferta, fallo, recargar } = usarLectura(leer);
  const nombre = NOMBRE_DE_LA_LENGUA[lengua];
  if (fallo !== null) {
    const titulo = `No se han podido preparar las preguntas de ${nombre}.`;
    return <FalloAlLeer titulo={titulo} texto={fallo} alReintentar={recargar} />;
  }
  if (!oferta) return <Esqueleto alto={200} radio={20} rotulo={`Preparando las preguntas de ${nombre}…`} />;
  return (
    <div className={comunes.lista}>
      {catalogoDeJuegosDeVerbos
        .filter(({ clave }) => oferta.juegos.includes(clave))
        .map((juego) => (
          <TarjetaDeJuego
            key={juego.clave}
            {...juego}
            ayudaDe="verbos-jugar"
            nota={juego.mecanica}
            alElegir={() => alElegir({ juego: juego.clave, oferta })}
          />
        ))}
      <TarjetaDeJuego
        {...EXAMEN_DE_TIEMPOS}
        clave="examen"
        ayudaDe="verbos-jugar"
        boton="Hacer el examen"
        nota={`${oferta.apartados} apartados, una pregunta de cada uno. Se puede dejar a medias.`}
        alElegir={() => alElegir({ juego: "examen", oferta })}
      />
    </div>
  );
}

interface PropsDeLaFicha extends JuegoDeVerbosElegido {
  readonly alVolver: () => void;
  readonly alEmpezar: (partida: PartidaDeVerbosEnMarcha) => void;
}

export function FichaDeJuegoDeVerbos({ juego: clave, oferta, alVolver, alEmpezar }: PropsDeLaFicha) {
  const { lengua, hacia: posibles, sinEquivalencias, apartados } = oferta;
  const comparaDos = clave === "de_una_lengua_a_otra";
  const juego = catalogoDeJuegosDeVerbos.find((uno) => uno.clave === clave);
  const [otra, ponerOtra] = useState(posibles[0] ?? null);
  const [empezando, pedir] = usarComienzo();
  const hacia = comparaDos ? otra : null;

  const empezar = async (cuantas: number) => {
    const comienzo = await pedir(() => orvela.juegosDeVerbos.empezar({ juego: clave, lengua, hacia, cuantas }));
    if (comienzo) alEmpezar({ juego: clave, lengua, hacia, comienzo, contestadas: [], terminada: false });
  };

  return (
    <AntesDeJugar
      juego={juego ?? EXAMEN_DE_TIEMPOS}
      ayudaDe="verbos-jugar"
      seEligeCuantas={juego !== undefined}
      empezando={empezando}
      alEmpezar={empezar}
      alVolver={alVolver}
    >
      <p>
        En {NOMBRE_DE_LA_LENGUA[lengua]}.{" "}
        {juego
          ? `Corrige: ${enMinuscula(juego.corrige)}`
          : `Una pregunta de cada uno de los ${apartados} apartados del temario.`}
      </p>
      {comparaDos && (
        <CampoDeSeleccion
          etiqueta="Con qué lengua"
          opciones={posibles.map((una) => ({ valor: una, titulo: enMayuscula(NOMBRE_DE_LA_LENGUA[una]) }))}
          value={otra ?? ""}
          onChange={({ target }) => ponerOtra(target.value as LenguaDeVerbos)}
        />
      )}
      {comparaDos && sinEquivalencias.map((frase) => <p key={frase}>{frase}</p>)}
    </AntesDeJugar>
  );
}
