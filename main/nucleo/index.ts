export { avisarATodas } from "./avisos.ts";
export { estaBloqueada } from "./bloqueo.ts";
export { registrarCanal } from "./canales.ts";
