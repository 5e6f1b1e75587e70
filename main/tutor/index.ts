export { crearConversacion, guardarMensaje, titularConversacion } from "./conversaciones.ts";
export { registrarDictado } from "./voz/registrarDictado.ts";
