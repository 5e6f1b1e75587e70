import type { ResultadoDeJuego } from "../../../comun/juegos/claves.ts";
import { Boton } from "../../kit/index.ts";
import { esDobleClic } from "../../piezas/index.ts";
import estilos from "./enJuego.module.css";
import { usarFocoDelJuego } from "./usarFocoDelJuego.ts";

const JUICIOS: readonly (readonly [ResultadoDeJuego, string])[] = [
  ["bien", "Me la sabía"],
  ["a_medias", "A medias"],
  ["mal", "No me la sabía"],
];

interface PropsDeJuzgar {
  readonly texto: string;
  readonly enviando: boolean;
  readonly alJuzgar: (juicio: ResultadoDeJuego) => void;
}

export function BotonesDeJuzgar({ texto, enviando, alJuzgar }: PropsDeJuzgar) {
  usarFocoDelJuego("contestar", null);
  return (
    <div className="columna-16">
      <p>{texto}</p>
      <div className={estilos.botones} data-foco="contestar">
        {JUICIOS.map(([juicio, rotulo]) => (
          <Boton key={juicio} cargando={enviando} onClick={(suceso) => !esDobleClic(suceso) && alJuzgar(juicio)}>
            {rotulo}
          </Boton>
        ))}
      </div>
    </div>
  );
}
