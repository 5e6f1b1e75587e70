export { PREGUNTA_EN_EL_BANCO } from "./banco.ts";
