export { adoptarSueltos } from "./activarCurso.ts";
export { asignaturaConResumen, asignaturasDelCurso, buscarAsignaturaPorNombre } from "./asignaturas.ts";
export { crearCurso } from "./crearCurso.ts";
export { cursoActivo } from "./cursoActivo.ts";
export { cursoConResumen } from "./cursos.ts";
export {
  cursoReal,
  dentroDelEjemplo,
  esCursoDeEjemplo,
  esDelEjemplo,
  exigirCursoQueNoSeaEjemplo,
  exigirQueNoSeaElEjemplo,
  filtroDelCursoActivo,
  filtroSegunCurso,
  fueraDelEjemplo,
  NO_EN_EL_EJEMPLO,
  SQL_LOTES_DEL_EJEMPLO,
  SQL_PAPELERA_DEL_EJEMPLO,
  SQL_PAPELERA_FUERA_DEL_EJEMPLO,
  viendoElEjemplo,
} from "./ejemplo/condiciones.ts";
export { sentenciasParaQuitarElEjemplo } from "./ejemplo/quitarEjemplo.ts";
export { registrarEjemplo } from "./ejemplo/registrarEjemplo.ts";
export {
  asignaturaDeCursoCerrado,
  cursoDeAsignatura,
  cursoDeNotaSuelta,
  cursoDeTema,
  exigirCursoAbierto,
  exigirCursoActivo,
} from "./guardas.ts";
export {
  avisosDeProfesorDeFuente,
  contarNotasSinAsignatura,
  crearNotaSuelta,
  type DatosDeNota,
  notasDeAsignatura,
} from "./notasSueltas.ts";
export { obtenerProfesor, profesorDeAsignatura } from "./profesores.ts";
export { registrarEstudios } from "./registrarEstudios.ts";
export { asignaturaDeTema, obtenerTema, temasDeAsignatura } from "./temas.ts";
