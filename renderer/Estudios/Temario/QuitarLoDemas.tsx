import { useMemo } from "react";
import { separarLosTemas } from "../../../comun/curso/temario.ts";
import { Boton } from "../../kit/index.ts";
import estilos from "./AsiQueda.module.css";

interface Props {
  readonly texto: string;
  readonly alQuitarlo: (texto: string) => void;
}

/** Quien pega el programa entero no tiene que borrar a mano cómo se califica ni cuándo se recupera. */
export function QuitarLoDemas({ texto, alQuitarlo }: Props) {
  const temas = useMemo(() => separarLosTemas(texto), [texto]);
  if (temas === null) return null;
  return (
    <div className={estilos.sobra}>
      <p>Parece que has pegado algo más que los temas.</p>
      <Boton tamano="sm" onClick={() => alQuitarlo(temas)}>
        Dejar sólo los temas
      </Boton>
    </div>
  );
}
