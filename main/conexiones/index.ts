// Lo que va y viene de fuera, y lo que se puede recuperar: copias, papelera y los avisos de cada servicio.
export { caducarCopiaFinal } from "./borrado/copiaFinal.ts";
export { recogerBorradoAMedias, terminarDeBorrar } from "./borrado/terminarDeBorrar.ts";
export { avisosDeConexion } from "./avisosDeConexion.ts";
export { arrancarSondeoDePlaud, pararSondeoDePlaud, sondearPlaudAlDespertar } from "./grabadora/sondearPlaud.ts";
export { arrancarServicios, pararServicios, ponerServicios, type Servicio } from "./servicios.ts";
export { arrancarCopiaAutomatica, pararCopiaAutomatica } from "./drive/copiaAutomatica.ts";
export { arrancarSincronizacion, pararSincronizacion } from "./calendario/sincronizacionAutomatica.ts";
export { escucharTelegram, pararTelegram } from "./telegram/escucharTelegram.ts";
