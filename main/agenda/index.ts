// El tiempo del estudiante: su calendario, sus tareas, sus metas, su horario y el reloj que cuenta lo que estudia.
export {
  asignaturasDelEncaje,
  encajarEnHorarioDelCurso,
  explicarHorario,
  fechaEsDeLaClase,
  momentoDelMaterial,
  momentoFiable,
} from "./encajarEnHorario.ts";
export { avisarCambioDeEventos, crearEvento } from "./eventos.ts";
export { contarClasesDelHorario, crearClaseDelHorario, DIA_DE_ESTUDIO } from "./horario.ts";
export { anotarProgresoDeMeta, crearMeta } from "./metas.ts";
export { examenesYEntregasProximos, proximoExamenDeAsignatura } from "./proximoExamen.ts";
export { pararRelojAlDespertar } from "./reloj.ts";
export {
  abrirSesion,
  apuntarActividad,
  cerrarLasEnMarcha,
  cerrarLasQueQuedaron,
  cerrarSesion,
  sesionAbiertaDe,
  type SesionNueva,
  type TipoDeSesion,
} from "./sesiones.ts";
export { crearTarea, listarTareas } from "./tareas.ts";
export { constancia, loDeHoy, minutosPorAsignatura, SESION_QUE_CUENTA, ultimosDias } from "./tiempoEstudiado.ts";
