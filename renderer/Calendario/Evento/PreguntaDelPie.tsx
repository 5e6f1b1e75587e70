import { type MouseEvent, useState } from "react";
import { Boton, enfocar } from "../../kit/index.ts";
import estilos from "./EditorDeEvento.module.css";

interface Props {
  readonly texto: string;
  readonly no: string;
  readonly si: string;
  readonly alDecirNo: () => void;
  readonly alDecirSi: () => void;
}

/** En el sitio de los botones de un diálogo. El foco va a lo que no rompe nada, y con un «no» vuelve a donde estaba. */
export function PreguntaDelPie({ texto, no, si, alDecirNo, alDecirSi }: Props) {
  const [antes] = useState(() => document.activeElement);
  const decirNo = ({ currentTarget }: MouseEvent<HTMLElement>) => {
    // El botón que hizo la pregunta ya no está: entonces, al principio del diálogo.
    const sitio = antes?.isConnected ? antes : currentTarget.closest('[role="dialog"]');
    (sitio as HTMLElement | null)?.focus();
    alDecirNo();
  };
  return (
    <>
      <p role="alert" className={estilos.pregunta}>
        {texto}
      </p>
      <Boton ref={enfocar} onClick={decirNo}>
        {no}
      </Boton>
      <Boton variante="peligro" onClick={alDecirSi}>
        {si}
      </Boton>
    </>
  );
}
