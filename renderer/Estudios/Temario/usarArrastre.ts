import { type DragEvent, useState } from "react";
import type { DestinoDelTema } from "./ordenDelTemario.ts";
import type { Edicion } from "./usarEdicion.ts";

interface Arrastre {
  readonly arrastrado: number | null;
  /** Sólo si soltarlo ahí cambiaría algo. */
  readonly sobre: DestinoDelTema | null;
}

const NADA: Arrastre = { arrastrado: null, sobre: null };

/** Dónde se está: una fila, o lo que haya por debajo de la última. */
function leerDestino({ target }: DragEvent): DestinoDelTema | null {
  const sitio = target instanceof Element ? target.closest<HTMLElement>("[data-tema], [data-nuevo]") : null;
  if (!sitio) return null;
  return sitio.dataset["tema"] === undefined ? "final" : Number(sitio.dataset["tema"]);
}

/** Arrastrar temas con el ratón. Las escuchas van en la pieza que envuelve la lista. */
export function usarArrastre({ sePuedeSoltar, soltar }: Edicion) {
  const [arrastre, ponerArrastre] = useState(NADA);

  const escuchas = {
    onDragStart(suceso: DragEvent) {
      // Arrastrar un trozo de texto escrito en la fila no es arrastrar la fila.
      const { dataset } = suceso.target as HTMLElement;
      if (dataset?.["tema"] === undefined) return;
      suceso.dataTransfer.effectAllowed = "move";
      ponerArrastre({ arrastrado: Number(dataset["tema"]), sobre: null });
    },
    onDragEnd: () => ponerArrastre(NADA),
    onDragOver(suceso: DragEvent) {
      if (arrastre.arrastrado === null) return;
      const sobre = leerDestino(suceso);
      const cabe = sobre !== null && (sobre === arrastre.sobre || sePuedeSoltar(arrastre.arrastrado, sobre));
      if (cabe) suceso.preventDefault();
      if ((cabe ? sobre : null) !== arrastre.sobre) ponerArrastre({ ...arrastre, sobre: cabe ? sobre : null });
    },
    onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
      if (!currentTarget.contains(relatedTarget as Node | null)) ponerArrastre({ ...arrastre, sobre: null });
    },
    onDrop(suceso: DragEvent) {
      if (arrastre.arrastrado === null) return;
      suceso.preventDefault();
      ponerArrastre(NADA);
      if (arrastre.sobre !== null) soltar(arrastre.arrastrado, arrastre.sobre);
    },
  };
  return { ...arrastre, escuchas };
}
