import type { Confianza } from "../../bridge/contrato/examenes.ts";

/** De la A a la F; un curso que viene de un fichero puede traer más, y ésas van con su número. */
export const letraDeOpcion = (indice: number): string => "ABCDEF"[indice] ?? String(indice + 1);

export const CONFIANZAS = [
  { valor: 3, titulo: "Seguro" },
  { valor: 2, titulo: "Dudo" },
  { valor: 1, titulo: "A ciegas" },
] as const satisfies readonly { readonly valor: Confianza; readonly titulo: string }[];

export const nombrarConfianza = (confianza: Confianza): string =>
  CONFIANZAS.find(({ valor }) => valor === confianza)!.titulo;
