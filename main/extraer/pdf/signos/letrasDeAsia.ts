import { fileURLToPath } from "node:url";
import { conPaquete } from "../../office/paquete.ts";

/**
 * Las tablas de Adobe que dicen qué letra es cada código en los PDF chinos, japoneses y coreanos que no lo llevan dentro.
 * Son la carpeta «cmaps» de pdfjs-dist 6.5.438: instalarlo entero traería 38 MB para usar uno.
 */
const TABLAS = fileURLToPath(new URL("letrasDeAsia.zip", import.meta.url));

/** Se las da al lector de PDF, que pide cada una por su nombre cuando un documento la usa. */
export class LetrasDeAsia {
  async fetch({ kind, filename }: { readonly kind: string; readonly filename: string }): Promise<Uint8Array> {
    if (kind !== "cMapUrl") throw new Error(`No hace falta para leer el texto: ${filename}`);
    return conPaquete(TABLAS, async (tablas) => new Uint8Array(await tablas.leer(filename)));
  }
}
