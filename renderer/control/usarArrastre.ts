import { type HTMLAttributes, useState } from "react";
import { AlmacenDeLosas } from "./losasDelCentro.ts";

export interface Arrastre {
  /** La losa que se lleva ahora el ratón. */
  readonly arrastrada: string | null;
  readonly alArrastrar: (id: string | null) => void;
}

/** Arrastrar es sólo para el ratón: con el teclado están los botones. */
export function usarArrastre(id: string, nombre: string, { arrastrada, alArrastrar }: Arrastre) {
  const [debajo, ponerDebajo] = useState(false);
  return {
    draggable: true,
    "data-arrastrada": arrastrada === id || undefined,
    "data-debajo": (debajo && arrastrada !== null && arrastrada !== id) || undefined,
    onDragStart({ dataTransfer }) {
      dataTransfer.effectAllowed = "move";
      dataTransfer.setData("text/plain", nombre);
      alArrastrar(id);
    },
    onDragEnd: () => alArrastrar(null),
    onDragOver(suceso) {
      if (arrastrada === null) return;
      suceso.preventDefault();
      ponerDebajo(true);
    },
    onDragLeave({ currentTarget, relatedTarget }) {
      if (!currentTarget.contains(relatedTarget as Node | null)) ponerDebajo(false);
    },
    onDrop(suceso) {
      suceso.preventDefault();
      if (arrastrada !== null) void AlmacenDeLosas.getState().soltarSobre(arrastrada, id);
      alArrastrar(null);
      ponerDebajo(false);
    },
  } satisfies HTMLAttributes<HTMLElement> & Readonly<Record<`data-${string}`, unknown>>;
}
