import { Icono, unir } from "../../kit/index.ts";
import { TextoConFormulas } from "../../piezas/lectura/index.ts";
import { letraDeOpcion } from "../../../comun/examen/opciones.ts";
import { esDobleClic } from "./esDobleClic.ts";
import estilos from "./Opciones.module.css";

interface Props {
  readonly opciones: readonly string[];
  /** Contando desde 0 y escrita como texto, como la guarda el núcleo. */
  readonly elegida?: string | null;
  /** Sólo cuando ya se puede saber. */
  readonly correcta?: number | null | undefined;
  readonly cerrada?: boolean;
  readonly idioma?: "en" | undefined;
  readonly alElegir: (opcion: number) => void;
}

export const Opciones = ({ opciones, elegida, correcta = null, cerrada = false, idioma, alElegir }: Props) => (
  <ul className={estilos.opciones} lang={idioma}>
    {opciones.map((texto, indice) => {
      const puesta = elegida === String(indice);
      const como = correcta === indice ? "bien" : puesta && correcta !== null ? "mal" : null;
      return (
        // oxlint-disable-next-line react/no-array-index-key -- dos opciones pueden decir lo mismo, y no cambian de orden
        <li key={indice}>
          <button
            type="button"
            className={unir(estilos.opcion, como && estilos[como])}
            aria-pressed={puesta}
            aria-disabled={cerrada || undefined}
            onClick={(suceso) => !cerrada && !esDobleClic(suceso) && alElegir(indice)}
          >
            <span className={estilos.letra}>{letraDeOpcion(indice)}</span>
            <span className={estilos.texto}>
              <TextoConFormulas texto={texto} />
            </span>
            {como && <Icono nombre={como === "bien" ? "comprobado" : "cruz"} tam={18} />}
          </button>
        </li>
      );
    })}
  </ul>
);
