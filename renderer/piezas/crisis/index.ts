// Reconoce en lo que se escribe que alguien piensa en morir o en hacerse daño. No guarda ni manda nada.
export { AYUDA_EN_CRISIS } from "./ayudaEnCrisis.ts";
export { hayLenguajeDeCrisis, patronesFuertesEn } from "./detector.ts";
