// Las conversaciones con el tutor, lo que puede mirar y proponer, y las explicaciones que evalúa.
export { crearConversacion, titularConversacion } from "./conversaciones/conversaciones.ts";
export { guardarMensaje } from "./conversaciones/mensajes.ts";
export type { RespuestaDelTutor } from "./turno/preguntarAlTutor.ts";
export { empezarDeCeroEnElMovil, responderAlMovil } from "./turno/responderAlMovil.ts";
