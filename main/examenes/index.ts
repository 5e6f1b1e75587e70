export { corregirExamen, empezarExamen, responderEnExamen } from "./hacerExamen.ts";
export { montarExamen } from "./montarExamen.ts";
export { insertarPreguntaImportada, PREGUNTA_EN_EL_BANCO } from "./preguntas.ts";
export { registrarExamenes } from "./registrarExamenes.ts";
export { prediccionDeNota } from "./predecirNota.ts";
export { resumenDeAsignatura } from "./resumenDeAsignatura.ts";
