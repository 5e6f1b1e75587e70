export { cursoActivo } from "./cursoActivo.ts";
export {
  asignaturaDeCursoCerrado,
  cursoDeAsignatura,
  cursoDeNotaSuelta,
  cursoDeTema,
  exigirCursoAbierto,
  exigirCursoActivo,
} from "./guardas.ts";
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
