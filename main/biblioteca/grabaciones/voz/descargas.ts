import type { ModeloDeVoz } from "../../../../bridge/contrato/voz.ts";
import { type ClaveDeModelo, descargasDeVoz } from "../../../../comun/sonido/descargasDeVoz.ts";

const SITIOS = /^(?:github\.com|(?:[\w-]+\.)+githubusercontent\.com|huggingface\.co|(?:[\w-]+\.)*hf\.co)$/i;
export const esSitioPermitido = (sitio: string): boolean => SITIOS.test(sitio);

const elegible = (clave: ClaveDeModelo, titulo: string, pie: string): ModeloDeVoz => {
  const { bytes } = descargasDeVoz.modelos[clave];
  return { clave, titulo, pie, bytes, mb: Math.round(bytes / 1e6) };
};

export const MODELOS_DE_VOZ: readonly ModeloDeVoz[] = [
  elegible("base", "Base", "Rápido. Vale para dictar una nota; se equivoca con nombres técnicos."),
  elegible("small", "Pequeño", "El equilibrio. Es el que se recomienda para las clases."),
  elegible("medium", "Mediano", "Mejor con vocabulario médico. Tarda unas tres veces más."),
];
