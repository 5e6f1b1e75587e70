// El banco de preguntas, los exámenes y las prácticas, y lo que dicen de cómo va cada tema.
export { guardarLoteDePreguntas, type LoteGuardado, type PreguntaDeIa } from "./banco/guardarLote.ts";
export {
  apartarPreguntas,
  colocarApartadas,
  mientrasEntraUnCurso,
  type SitioDePregunta,
  tirarPreguntasApartadas,
} from "./banco/importarPreguntas.ts";
export { obtenerPregunta } from "./banco/listarPreguntas.ts";
export { actualizarLote, crearLote, nivelesDelLote } from "./banco/lotes.ts";
export {
  contarPreguntas,
  contarUsoDePregunta,
  insertarPreguntaImportada,
  PREGUNTA_EN_EL_BANCO,
  preguntasYaHechas,
} from "./banco/preguntas.ts";
export { contarTarjetasDeApunte, tarjetaDePregunta, tarjetasDeApunte } from "./banco/tarjetaDePregunta.ts";
export { corregirExamen } from "./corregir/corregirExamen.ts";
export { FORMULA_POR_DEFECTO } from "./corregir/puntuar.ts";
export { desarrolloEnCurso, enunciadosDelDesarrolloEnCurso } from "./desarrollo/examenesDesarrollo.ts";
export { apuntarEnBalde, type PreguntaParaIngles, preguntasParaIngles } from "./enIngles/candidatas.ts";
export { cuentaDeVersionesInglesas } from "./enIngles/cuentaDeVersiones.ts";
export { aceptarVersionInglesa, guardarVersionInglesa, quitarVersionInglesa } from "./enIngles/guardarVersion.ts";
export type { VersionInglesa } from "./enIngles/versionesUsables.ts";
export { EXAMEN_CON_NOTA, exigirExamen, hayExamenEnCurso, RESPUESTA_CON_VEREDICTO } from "./examenes.ts";
export { exigirSinExamenEnCurso } from "./guardas.ts";
export { loQueSaleEnElExamen, preguntasDelBancoEnExamen } from "./hacer/preguntasDelExamen.ts";
export { borrarModeloDeExamen, crearModeloDeExamen, modelosDelCurso } from "./modelos/modelos.ts";
export { exigirPreguntasPara, montarExamen, type PeticionDeMontaje } from "./montar/montarExamen.ts";
export { estadisticasPorTema } from "./progreso/estadisticasPorTema.ts";
export { historialDeNotas } from "./progreso/historialDeNotas.ts";
export { planDeRefuerzo } from "./progreso/planDeRefuerzo.ts";
