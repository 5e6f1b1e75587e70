import type { Paleta } from "../../../comun/aspecto/paletas.ts";
import estilos from "./MuestraDeTema.module.css";
import type { Brillo } from "./raiz.ts";

/** Una ventana en miniatura con los colores de un tema, que no tiene que ser el puesto. */
export function MuestraDeTema({ tema }: { readonly tema: `${Paleta}-${Brillo}` }) {
  return (
    <span data-tema={tema} className={estilos.muestra} aria-hidden="true">
      <span className={estilos.columna}>
        <i />
        <i />
        <i />
      </span>
      <span className={estilos.losa}>
        <i />
        <i />
        <i />
        <b />
      </span>
    </span>
  );
}
