export const MODOS_AUTOMATICOS = ["no", "apuntes", "apuntes_y_preguntas"] as const;
export type ModoAutomatico = (typeof MODOS_AUTOMATICOS)[number];
