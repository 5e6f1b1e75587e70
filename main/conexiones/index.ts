export { avisosDeConexion } from "./avisosDeConexion.ts";
export { registrarPapelera } from "./papelera/registrarPapelera.ts";
