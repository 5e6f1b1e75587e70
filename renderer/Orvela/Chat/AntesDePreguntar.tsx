import { AlmacenDeBorradores, BORRADOR_DEL_CHAT } from "../../almacenes/index.ts";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "./Chat.module.css";

const PARA_EMPEZAR = [
  "¿Qué estudio ahora?",
  "Móntame un examen de 15 preguntas de lo que llevo peor",
  "Explícame las articulaciones",
];

interface Props {
  readonly compacto: boolean;
  readonly alSugerir: () => void;
}

export const AntesDePreguntar = ({ compacto, alSugerir }: Props) => (
  <Losa
    titulo="Pregúntale lo que quieras"
    ayuda="Escribe la pregunta y pulsa Intro, o díctala con el micrófono de debajo. Busca en tu material cuando hace falta, y puede proponerte un examen, una tarjeta o algo en el calendario, que creas tú con un clic. Pregunta antes de responder: si tienes prisa, dile «dímelo ya»."
    relieve="plana"
    className={estilos.antes}
  >
    <p>
      Busca en tu material cuando le preguntas por un tema, y puede proponerte un examen, una tarjeta o algo en el
      calendario. Lo que escribe en tus datos lo creas tú con un clic. No ve tu pantalla: desde el panel lateral sabe lo
      que dice «Mirando», y nada más.
    </p>
    <p>Pregunta antes de responder: es la forma que funciona. Si tienes prisa, dile «dímelo ya».</p>
    {!compacto && (
      <div className={estilos.sugerencias}>
        {PARA_EMPEZAR.map((texto) => (
          <Boton
            key={texto}
            tamano="sm"
            onClick={() => {
              AlmacenDeBorradores.getState().poner(BORRADOR_DEL_CHAT, texto);
              alSugerir();
            }}
          >
            {texto}
          </Boton>
        ))}
      </div>
    )}
  </Losa>
);
