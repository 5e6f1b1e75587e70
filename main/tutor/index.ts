export { crearConversacion, guardarMensaje, titularConversacion } from "./conversaciones.ts";
