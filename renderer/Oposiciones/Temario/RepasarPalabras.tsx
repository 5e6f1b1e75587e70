import { Boton, Insignia, type PropsDeBoton } from "../../kit/index.ts";
import type { PropsDePestana } from "../pestanas.ts";
import { usarMandarAlRepaso } from "./usarMandarAlRepaso.ts";

interface Props extends Pick<PropsDePestana, "indice" | "alCambiar"> {
  /** Las que aún no están en el repaso. */
  readonly faltan: readonly string[];
  readonly variante?: PropsDeBoton["variante"];
}

/** Cada palabra es una petición, y nadie mira cien segundos cómo gira un botón. */
export const MAXIMO_DE_PALABRAS_AL_REPASO = 100;

export function RepasarPalabras({ indice, alCambiar, faltan, variante }: Props) {
  const [mandando, mandar] = usarMandarAlRepaso({ indice, alCambiar }, "vocabulario");
  if (faltan.length === 0) return <Insignia icono="comprobado">Todas en tu repaso</Insignia>;
  return (
    <Boton
      tamano={variante ? "md" : "sm"}
      variante={variante}
      cargando={mandando}
      onClick={() => void mandar(faltan.slice(0, MAXIMO_DE_PALABRAS_AL_REPASO))}
    >
      Repasar estas palabras
    </Boton>
  );
}
