import { Boton } from "../../kit/index.ts";
import estilos from "./EditorDeEvento.module.css";

interface Props {
  readonly texto: string;
  readonly no: string;
  readonly si: string;
  readonly alDecirNo: () => void;
  readonly alDecirSi: () => void;
}

/** En el sitio de los botones de un diálogo. El foco va a lo que no rompe nada. */
export const PreguntaDelPie = ({ texto, no, si, alDecirNo, alDecirSi }: Props) => (
  <>
    <p role="alert" className={estilos.pregunta}>
      {texto}
    </p>
    <Boton ref={enfocar} onClick={alDecirNo}>
      {no}
    </Boton>
    <Boton variante="peligro" onClick={alDecirSi}>
      {si}
    </Boton>
  </>
);

const enfocar = (boton: HTMLButtonElement | null) => boton?.focus();
