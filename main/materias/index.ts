export { leerBanco } from "./lectura/leerBanco.ts";
export { apuntarActividadDeMateria, exigirMateriaEncendida, materiasEncendidas } from "./modulo.ts";
export { moduloDeMateria, type ModuloDeMateria } from "./moduloDeMateria.ts";
export { ultimasPuntuaciones } from "./preguntas/respuestas.ts";
export { carasDeDefinicion, tarjetaDeMateria } from "./tarjetas.ts";
export { preguntaAlRepaso } from "./tarjetasDelTemario.ts";
export { preguntaALaVista } from "./vistas.ts";
export { textosDeMaterias } from "./lectura/textos.ts";
export { leerTemario } from "./lectura/leerTemario.ts";
