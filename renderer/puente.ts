import type { Puente } from "../bridge/puente.ts";

declare global {
  interface Window {
    readonly orvela: Puente;
    /** Da un testigo de un solo uso para un fichero soltado; la página nunca ve la ruta. */
    readonly rutaDeFichero: (fichero: File) => string;
  }
}

export const orvela: Puente = window.orvela;
