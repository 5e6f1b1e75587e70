export { avisosDeConexion } from "./avisosDeConexion.ts";
