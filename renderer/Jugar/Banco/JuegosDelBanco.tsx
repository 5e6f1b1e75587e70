import type { ResumenDePartida } from "../../../bridge/contrato/jugar.ts";
import { type Juego, juegoPorClave } from "../../../comun/juegos/catalogo.ts";
import type { ClaveDeJuego } from "../../../comun/juegos/claves.ts";
import { AlmacenDeNavegacion } from "../../almacenes/index.ts";
import { Boton, Losa, Vacio } from "../../kit/index.ts";
import { TarjetaDeJuego } from "../enJuego/TarjetaDeJuego.tsx";

const comoSeJuega = ({ acompanada, jugadores }: Juego): string =>
  !acompanada ? "Por tu cuenta" : jugadores === 2 ? "Dos jugadores" : "Con alguien que te pregunte";

interface Props {
  readonly posibles: readonly ClaveDeJuego[];
  readonly alElegir: (juego: Juego) => void;
}

export const JuegosDelBanco = ({ posibles, alElegir }: Props) =>
  posibles.flatMap((clave) => {
    const juego = juegoPorClave(clave);
    return juego
      ? [
          <TarjetaDeJuego
            key={clave}
            {...juego}
            ayudaDe="jugar"
            nota={comoSeJuega(juego)}
            alElegir={() => alElegir(juego)}
          />,
        ]
      : [];
  });

/** Con las preguntas de test que se hacen en Examinación se juega a tres: no se promete más. */
export const SinConQueJugar = ({ hayOtros }: { readonly hayOtros: boolean }) => (
  <Vacio
    icono="dados"
    titulo={hayOtros ? "De tu banco de preguntas todavía no sale ningún juego" : "Todavía no hay con qué jugar"}
    texto={`${hayOtros ? "" : "Los juegos salen de tu banco de preguntas. "}Crea preguntas en Examinación a partir de tu material, y aquí podrás jugar a «Que te pregunten», «Duelo» y «Contrarreloj».`}
    accion={
      <Boton variante="primario" icono="examinacion" onClick={() => AlmacenDeNavegacion.getState().ir("examinacion")}>
        Ir a Examinación
      </Boton>
    }
  />
);

export const UltimasPartidas = ({ partidas }: { readonly partidas: readonly ResumenDePartida[] }) => (
  <Losa titulo="Últimas partidas" pie="Lo que fallaste está esperándote en Repaso.">
    <ul>
      {partidas.map(({ id, juego, marcador }) => (
        <li key={id}>
          {juegoPorClave(juego)?.titulo ?? juego} — {marcador.map(contarLoDeUno).join(" · ")}
        </li>
      ))}
    </ul>
  </Losa>
);

/** «Yo: 3+1»: los que salieron, y los que salieron a medias. */
const contarLoDeUno = ({ nombre, bien, aMedias }: ResumenDePartida["marcador"][number]): string =>
  `${nombre}: ${bien}${aMedias > 0 ? `+${aMedias}` : ""}`;
