// Lo de la prueba de acceso que enseñan su sección y los juegos. Qué ejercicios se eligen está en comun/materias/eleccion.ts.
export { escribirPuntos } from "./escribirPuntos.ts";
export { LoQueSePregunta } from "./LoQueSePregunta.tsx";
export { claveDelBorrador, olvidarLoContestado } from "./loContestado.ts";
export { PreguntaReal } from "./PreguntaReal.tsx";
export { TextoDeLectura } from "./TextoDeLectura.tsx";
