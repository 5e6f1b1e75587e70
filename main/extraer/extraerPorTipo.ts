import type { TipoDeFuente } from "../../bridge/contrato/fuentes.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import type { ResultadoDeExtraccion } from "./resultado.ts";

type LectorDeFichero = (ruta: string) => Promise<ResultadoDeExtraccion>;

/** Cada lector trae una biblioteca grande: se carga sólo la que hace falta. */
const LECTORES: { readonly [T in TipoDeFuente]?: () => Promise<LectorDeFichero> } = {
  pdf: async () => (await import("./pdf/pdf.ts")).leerPdf,
  docx: async () => (await import("./office/word.ts")).leerDocx,
  pptx: async () => (await import("./office/powerpoint.ts")).leerPptx,
  md: async () => (await import("./texto.ts")).leerTextoPlano,
  texto: async () => (await import("./texto.ts")).leerTextoPlano,
};

export async function extraerPorTipo(ruta: string, tipo: TipoDeFuente): Promise<ResultadoDeExtraccion> {
  const lector = await LECTORES[tipo]?.();
  if (!lector) throw new ErrorDeUso(`Todavía no sé leer este tipo de fichero: ${tipo}`);
  return lector(ruta);
}
