export { avisarATodas } from "./avisos.ts";
export { alBloquear, bloquearApp, estaBloqueada, iniciarBloqueo } from "./bloqueo/bloqueo.ts";
export { alSonarUnaClase } from "./bloqueo/claseSonando.ts";
export { calcularHuella, calcularHuellaDePin, comprobarHuella, compararSeguro } from "./bloqueo/huellas.ts";
export { vigilarInactividad } from "./bloqueo/inactividad.ts";
export { crearLimitadorDeIntentos, type LimitadorDeIntentos } from "./bloqueo/limitador.ts";
export { apuntarSonido } from "./bloqueo/sonido.ts";
export { registrarCanal } from "./canales.ts";
export { registrarNucleo } from "./registrarNucleo.ts";
