import { useCallback } from "react";
import { AlmacenDelCurso, escribirEnElCuadro } from "../../almacenes/index.ts";
import { Boton, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./Chat.module.css";

const PARA_EMPEZAR = ["¿Qué estudio ahora?", "Móntame un examen de 15 preguntas de lo que llevo peor"];

interface Props {
  readonly compacto: boolean;
  readonly alSugerir: () => void;
}

export const AntesDePreguntar = ({ compacto, alSugerir }: Props) => (
  <Losa
    titulo="Pregúntale lo que quieras"
    ayuda="Escribe la pregunta y pulsa Intro, o díctala con el micrófono de debajo. Busca en tu material cuando hace falta, y puede proponerte un examen, una tarjeta o algo en el calendario, que creas tú con un clic. Pregunta antes de responder: si tienes prisa, dile «dímelo ya»."
    relieve="plana"
    className={`columna-12 ${estilos.antes}`}
  >
    <p>
      Busca en tu material cuando le preguntas por un tema, y puede proponerte un examen, una tarjeta o algo en el
      calendario. Lo que escribe en tus datos lo creas tú con un clic. No ve tu pantalla: desde el panel lateral sabe lo
      que dice «Mirando», y nada más.
    </p>
    <p>Pregunta antes de responder: es la forma que funciona. Si tienes prisa, dile «dímelo ya».</p>
    {!compacto && <Sugerencias alSugerir={alSugerir} />}
  </Losa>
);

function Sugerencias({ alSugerir }: Pick<Props, "alSugerir">) {
  const asignatura = AlmacenDelCurso((curso) => curso.asignaturas[0]?.id);
  const leerTemas = useCallback(() => orvela.temas.listar(asignatura!), [asignatura]);
  const { datos: temas } = usarLectura(asignatura === undefined ? null : leerTemas);
  const tema = temas?.[0]?.titulo;
  return (
    <div className={`fila ${estilos.sugerencias}`}>
      {[...PARA_EMPEZAR, ...(tema ? [`Explícame «${tema}»`] : [])].map((texto) => (
        <Boton
          key={texto}
          tamano="sm"
          onClick={() => {
            escribirEnElCuadro(texto);
            alSugerir();
          }}
        >
          {texto}
        </Boton>
      ))}
    </div>
  );
}
