export { avisarCambioDeEventos, crearEvento } from "./eventos.ts";
export { crearClaseDelHorario } from "./horario.ts";
export { anotarProgresoDeMeta, crearMeta } from "./metas.ts";
export { crearTarea } from "./tareas.ts";
