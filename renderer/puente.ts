import type { Puente } from "../bridge/puente.ts";

export interface CustodiaDeBorradores {
  /** Tapa la página y los entrega. */
  recoger(): string;
  devolver(borradores: string): void;
}

declare global {
  interface Window {
    readonly orvela: Puente;
    /** Da un testigo de un solo uso para un fichero soltado; la página nunca ve la ruta. */
    readonly rutaDeFichero: (fichero: File) => string;
    /** La llama el núcleo antes de bloquear o de cerrar; espera como mucho un segundo. */
    guardarLoPendiente?: () => Promise<void>;
    /** Lo que nadie ha guardado, en custodia del núcleo mientras ORVELA está bloqueada. */
    borradores?: CustodiaDeBorradores;
  }
}

/**
 * El núcleo, con todas sus operaciones. La ventana quita antes a cada tecla lo que haría con ella el navegador, así que
 * los atajos llegan con `defaultPrevented`: quien los atienda no debe mirarlo.
 */
export const orvela: Puente = window.orvela;

const porGuardar = new Set<() => unknown>();

/**
 * Apunta cómo guardar lo que una pantalla tiene a medias, para cuando la aplicación se bloquee, se cierre o se recargue.
 * La petición tiene que salir en la propia llamada, sin esperas antes: al cerrar la ventana no hay tiempo para más.
 * Puede llegar dos veces seguidas. Devuelve cómo borrarlo, para el `return` de un efecto.
 */
export function guardarAntesDeIrse(guardar: () => unknown): () => void {
  porGuardar.add(guardar);
  return () => void porGuardar.delete(guardar);
}

window.guardarLoPendiente = async () => {
  // Lo que se guarda al salir del campo, como un título, se guarda saliendo de él.
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  await Promise.allSettled(Array.from(porGuardar, async (guardar) => guardar()));
};
// Al recargar, lo que se pide en «pagehide» ya no llega al núcleo; y al cerrar, «beforeunload» puede no llegar a la página.
for (const suceso of ["beforeunload", "pagehide"]) {
  window.addEventListener(suceso, () => void window.guardarLoPendiente?.());
}
