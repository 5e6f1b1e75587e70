// Las conversaciones con el tutor.
export { crearConversacion, guardarMensaje, titularConversacion } from "./conversaciones.ts";
