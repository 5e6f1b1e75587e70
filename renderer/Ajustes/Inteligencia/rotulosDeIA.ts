import { type EsfuerzoIa, ESFUERZOS_IA, type NivelIa, NIVELES_IA } from "../../../comun/inteligencia/niveles.ts";

export const NOMBRES_DE_NIVELES: Readonly<Record<NivelIa, string>> = {
  potente: "El bueno",
  medio: "El de diario",
  rapido: "El rápido",
};
const PARA_QUE: Readonly<Record<NivelIa, string>> = {
  potente: "para lo que importa",
  medio: "equilibrado",
  rapido: "el más barato",
};
export const NOMBRES_DE_ESFUERZOS: Readonly<Record<EsfuerzoIa, string>> = {
  low: "Bajo",
  medium: "Medio",
  high: "Alto",
  xhigh: "Muy alto",
  max: "Máximo",
};

const DE_FABRICA = { valor: "", titulo: "El de fábrica" } as const;
export const OPCIONES_DE_NIVEL = [
  DE_FABRICA,
  ...NIVELES_IA.map((valor) => ({ valor, titulo: `${NOMBRES_DE_NIVELES[valor]} — ${PARA_QUE[valor]}` })),
];
export const OPCIONES_DE_ESFUERZO = [
  DE_FABRICA,
  ...ESFUERZOS_IA.map((valor) => ({ valor, titulo: NOMBRES_DE_ESFUERZOS[valor] })),
];
