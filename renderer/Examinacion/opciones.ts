import type { Confianza } from "../../bridge/contrato/examenes.ts";

export const CONFIANZAS = [
  { valor: 3, titulo: "Seguro" },
  { valor: 2, titulo: "Dudo" },
  { valor: 1, titulo: "A ciegas" },
] as const satisfies readonly { readonly valor: Confianza; readonly titulo: string }[];

export const nombrarConfianza = (confianza: Confianza): string =>
  CONFIANZAS.find(({ valor }) => valor === confianza)!.titulo;
