/*
 * Shows the card of one subject game before play and turns the chosen number of questions into a
 * new round. The request goes through the bridge, and its answer is wrapped with empty progress
 * and handed up through alEmpezar.
 */
import type { JuegoDeMateria } from "../../../comun/juegos/materias.ts";
import type { ClaveDeMateria } from "../../../comun/materias/catalogo.ts";
import { enMinuscula } from "../../../comun/texto/textos.ts";
import { orvela } from "../../puente.ts";
import { AntesDeJugar } from "../enJuego/AntesDeJugar.tsx";
import { usarComienzo } from "../enJuego/usarComienzo.ts";
import type { PartidaDeMateriaEnMarcha } from "./partidaEnMarcha.ts";

interface Props {
  readonly materia: ClaveDeMateria;
  readonly juego: JuegoDeMateria;
  readonly hay: number;
  readonly alVolver: () => void;
  readonly alEmpezar: (partida: PartidaDeMateriaEnMarcha) => void;
}

export function FichaDeJuegoDeMateria({ materia, juego, hay, alVolver, alEmpezar }: Props) {
  const [empezando, pedir] = usarComienzo();
  const empezar = async (cuantas: number) => {
    const { clave } = juego;
    const inicio = await pedir(() => orvela.juegosDeMaterias.empezar({ materia, juego: clave, cuantas }));
    // Without a result nothing is handed up and the card stays, so no round exists without its
    // inicio. contestadas starts empty because PartidaDeMateria takes its length as the first
    // position.
    if (inicio) alEmpezar({ materia, juego: clave, inicio, contestadas: [], terminada: false });
  };
  return (
    <AntesDeJugar juego={juego} ayudaDe="prueba-jugar" empezando={empezando} alEmpezar={empezar} alVolver={alVolver}>
      <p>
        Corrige: {enMinuscula(juego.corrige)} Hay {hay} preguntas distintas.
      </p>
    </AntesDeJugar>
  );
}
