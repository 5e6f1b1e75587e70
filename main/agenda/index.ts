export { avisarCambioDeEventos, crearEvento } from "./eventos.ts";
export { crearClaseDelHorario } from "./horario.ts";
export { anotarProgresoDeMeta, crearMeta } from "./metas.ts";
export { examenesYEntregasProximos, proximoExamenDeAsignatura } from "./proximoExamen.ts";
export { registrarAgenda } from "./registrarAgenda.ts";
export { crearTarea, listarTareas } from "./tareas.ts";
