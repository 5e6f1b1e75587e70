import { examenes } from "../../bridge/contrato/examenes.ts";
import { abrirSesion, apuntarActividad, cerrarSesion, sesionAbiertaDe, type SesionNueva } from "../agenda/index.ts";
import { cursoActivo, cursoDeAsignatura, exigirCursoActivo } from "../cursos/index.ts";
import {
  cerrarInglesDelExamen,
  cerrarLoPendienteEnIngles,
  comprobarEnEspanol,
  seguirSinComprobar,
  verEnEspanol,
} from "../ingles/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { corregirExamen } from "./corregir/corregirExamen.ts";
import { noticiasDelExamen } from "./corregir/noticiasDelExamen.ts";
import { ocultarPendientesEnIngles, resultadoDelExamen } from "./corregir/resultadoDelExamen.ts";
import { cursoDelExamen, examenEnCurso, listarExamenes, obtenerExamen } from "./examenes.ts";
import {
  type ExamenDelCurso,
  exigirExamenDelCurso,
  exigirRespuestaDelCurso,
  exigirSinExamenEnCurso,
} from "./guardas.ts";
import { comprobarEnPractica } from "./hacer/comprobarEnPractica.ts";
import {
  abandonarExamen,
  avanzarExamen,
  borrarExamen,
  empezarExamen,
  marcarRespuesta,
  responderEnExamen,
  sumarSegundos,
} from "./hacer/hacerExamen.ts";
import { preguntasDelExamen } from "./hacer/preguntasDelExamen.ts";
import { crearExamen } from "./montar/crearExamen.ts";

const ANTES_DE_SEGUIR_LA_PRACTICA = "Termínalo y podrás seguir con la práctica.";
const ANTES_DE_VER_CORRECCIONES = "Termínalo y podrás ver las correcciones.";

export function registrarExamenes(): void {
  registrarHacerExamenes();
  registrarPracticasEnIngles();
}

function registrarHacerExamenes(): void {
  registrarCanal(examenes.listar, (_emisor, asignatura = null) => {
    const curso = asignatura === null ? cursoActivo() : cursoDeAsignatura(asignatura);
    return curso === null ? [] : listarExamenes(curso, asignatura);
  });
  registrarCanal(
    examenes.crear,
    (_emisor, peticion) => crearExamen(exigirCursoActivo(), peticion),
    () => exigirSinExamenEnCurso(exigirCursoActivo(), "Termínalo o déjalo antes de montar otro."),
  );
  registrarCanal(examenes.obtener, (_emisor, id) => {
    const examen = obtenerExamen(id);
    if (examen) exigirExamenDelCurso(id);
    return examen;
  });
  registrarCanal(examenes.enCurso, () => {
    const curso = cursoActivo();
    return curso === null ? null : examenEnCurso(curso);
  });
  registrarCanal(examenes.empezar, (_emisor, id) => {
    const examen = exigirExamenDelCurso(id);
    cerrarLoPendienteEnIngles(id);
    exigirSinExamenEnCurso(examen.curso, "Termínalo o déjalo antes de empezar otro.", id);
    empezarExamen(id);
    abrirSesion(sesionDe(examen));
    return preguntasDelExamen(id);
  });
  registrarCanal(examenes.responder, (_emisor, { respuestaId, respuesta = null, segundos = 0 }) => {
    const examen = exigirRespuestaDelCurso(respuestaId);
    const guardada = responderEnExamen(respuestaId, respuesta, segundos);
    if (guardada) apuntarActividad(sesionDe(examen));
    return guardada;
  });
  registrarCanal(examenes.marcar, (_emisor, { respuestaId, ...marca }) => {
    exigirRespuestaDelCurso(respuestaId);
    return marcarRespuesta(respuestaId, marca);
  });
  registrarCanal(examenes.avanzar, (_emisor, { examenId, desde, segundos = 0 }) => {
    const examen = exigirExamenDelCurso(examenId);
    const posicion = avanzarExamen(examenId, desde, segundos);
    if (posicion > desde) apuntarActividad(sesionDe(examen));
    return posicion;
  });
  registrarCanal(examenes.sumarTiempo, (_emisor, { respuestaId, segundos }) => {
    exigirRespuestaDelCurso(respuestaId);
    return sumarSegundos(respuestaId, segundos);
  });
  registrarCanal(examenes.corregir, (_emisor, id) => {
    const { curso, estado } = exigirExamenDelCurso(id);
    exigirSinExamenEnCurso(curso, ANTES_DE_VER_CORRECCIONES, id);
    if (estado === "en_curso") cerrarSesionDeExamen();
    const resultado = ocultarPendientesEnIngles(corregirExamen(id), curso);
    return { ...resultado, momentos: noticiasDelExamen(resultado.examen, curso) };
  });
  registrarCanal(examenes.correccion, (_emisor, id) => {
    // Se miran también los de otros cursos, y en el suyo puede haber uno a medias con las mismas preguntas.
    const curso = cursoDelExamen(id);
    for (const uno of [cursoActivo(), curso]) exigirSinExamenEnCurso(uno, ANTES_DE_VER_CORRECCIONES);
    const resultado = resultadoDelExamen(id);
    return resultado && ocultarPendientesEnIngles(resultado, curso);
  });
  registrarCanal(examenes.abandonar, (_emisor, id) => {
    exigirExamenDelCurso(id);
    cerrarInglesDelExamen(id);
    abandonarExamen(id);
    cerrarSesionDeExamen();
  });
  registrarCanal(examenes.eliminar, (_emisor, id) => {
    const { estado } = exigirExamenDelCurso(id);
    borrarExamen(id);
    if (estado === "en_curso") cerrarSesionDeExamen();
  });
}

const sesionDe = ({ curso, asignatura }: ExamenDelCurso): SesionNueva => ({
  tipo: "examen",
  estudioId: curso,
  asignaturaId: asignatura,
});

function cerrarSesionDeExamen(): void {
  const abierta = sesionAbiertaDe("examen");
  if (abierta !== null) cerrarSesion(abierta);
}

function registrarPracticasEnIngles(): void {
  const exigirPractica = (respuesta: number, despues = ANTES_DE_SEGUIR_LA_PRACTICA) =>
    exigirSinExamenEnCurso(exigirRespuestaDelCurso(respuesta).curso, despues);

  registrarCanal(examenes.comprobar, (_emisor, respuesta) => {
    exigirPractica(respuesta, "Termínalo y podrás comprobar respuestas.");
    return comprobarEnPractica(respuesta);
  });
  registrarCanal(examenes.verEnEspanol, (_emisor, respuesta) => {
    exigirPractica(respuesta);
    return verEnEspanol(respuesta);
  });
  registrarCanal(examenes.responderEnEspanol, (_emisor, { respuestaId, respuesta }) => {
    exigirPractica(respuestaId);
    return comprobarEnEspanol(respuestaId, respuesta);
  });
  registrarCanal(examenes.seguirSinComprobar, (_emisor, respuesta) => {
    exigirPractica(respuesta);
    return seguirSinComprobar(respuesta);
  });
  registrarCanal(examenes.salirDeLaPractica, (_emisor, examen) => void cerrarInglesDelExamen(examen));
}
