// Lo que va y viene de fuera, y lo que se puede recuperar: la papelera y los avisos de cada servicio.
export { avisosDeConexion } from "./avisosDeConexion.ts";
