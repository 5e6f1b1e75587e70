import { plan } from "../../bridge/contrato/plan.ts";
import { tareas } from "../../bridge/contrato/tareas.ts";
import { diasDeTareasAdelante } from "../../comun/tiempo/horizontes.ts";
import { alEscribirUnaNota, cursoActivo, enElCurso, exigirCursoActivo } from "../cursos/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { aceptarPropuesta, descartarPropuesta, propuestasDeTareas } from "./propuestas/propuestas.ts";
import { olvidarPropuestasDe } from "./propuestas/propuestasDecididas.ts";
import { borrarConSuHueco, reservarHueco } from "./reservarHueco.ts";
import {
  contarTareas,
  crearTarea,
  editarTarea,
  listarTareas,
  obtenerTarea,
  ponerEstadoDeTarea,
  tareasProximas,
} from "./tareas.ts";

export function registrarTareas(): void {
  registrarCanal(tareas.listar, (_emisor, filtro, asignatura) =>
    enElCurso((curso) => listarTareas(curso, filtro, asignatura), []),
  );
  registrarCanal(tareas.resumen, () =>
    enElCurso((curso) => contarTareas(curso), { pendientes: 0, hoy: 0, vencidas: 0, hechasHoy: 0 }),
  );
  registrarCanal(tareas.obtener, (_emisor, id) => {
    const tarea = obtenerTarea(id);
    return tarea && tarea.estudio_id === cursoActivo() ? tarea : null;
  });
  registrarCanal(
    tareas.crear,
    (_emisor, tarea) => crearTarea({ ...tarea, estudio_id: exigirCursoActivo() }),
    exigirCursoActivo,
  );
  registrarCanal(tareas.editar, (_emisor, id, cambios) => editarTarea(id, cambios));
  registrarCanal(tareas.estado, (_emisor, id, estado) => ponerEstadoDeTarea(id, estado));
  registrarCanal(tareas.borrar, (_emisor, id) => borrarConSuHueco(id));
  registrarCanal(tareas.bloquear, (_emisor, id) => reservarHueco(obtenerTarea(id)!));
  registrarCanal(tareas.propuestas, (_emisor, filtro) => enElCurso((curso) => propuestasDeTareas(curso, filtro), []));
  registrarCanal(
    tareas.aceptarPropuesta,
    (_emisor, clave) => aceptarPropuesta(exigirCursoActivo(), clave),
    exigirCursoActivo,
  );
  registrarCanal(
    tareas.descartarPropuesta,
    (_emisor, clave) => descartarPropuesta(exigirCursoActivo(), clave),
    exigirCursoActivo,
  );
  alEscribirUnaNota(olvidarLasDelAviso);
  registrarCanal(plan.tareasDeLaSemana, () => enElCurso((curso) => tareasProximas(curso, diasDeTareasAdelante), []));
}

const olvidarLasDelAviso = (nota: number): void => olvidarPropuestasDe("aviso", nota);
