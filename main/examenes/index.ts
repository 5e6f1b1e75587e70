export { corregirExamen, empezarExamen, responderEnExamen } from "./hacerExamen.ts";
export { montarExamen } from "./montarExamen.ts";
export { insertarPreguntaImportada, PREGUNTA_EN_EL_BANCO } from "./preguntas.ts";
export { FORMULA_POR_DEFECTO } from "./puntuar.ts";
