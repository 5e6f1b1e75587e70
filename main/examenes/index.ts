// El banco de preguntas, los exámenes y las prácticas, y lo que dicen de cómo va cada tema.
export { guardarLoteDePreguntas, type LoteGuardado, type PreguntaDeIa } from "./banco/guardarLote.ts";
export { actualizarLote, crearLote, type CuentasDelLote, nivelesDelLote } from "./banco/lotes.ts";
export { insertarPreguntaImportada, PREGUNTA_EN_EL_BANCO, preguntasYaHechas } from "./banco/preguntas.ts";
export { tarjetaDePregunta } from "./banco/tarjetaDePregunta.ts";
export { corregirExamen } from "./corregir/corregirExamen.ts";
export { empezarExamen, responderEnExamen } from "./hacer/hacerExamen.ts";
export { EXAMEN_CON_NOTA } from "./examenes.ts";
export { montarExamen } from "./montar/montarExamen.ts";
export { planDeRefuerzo } from "./progreso/planDeRefuerzo.ts";
export { FORMULA_POR_DEFECTO } from "./corregir/puntuar.ts";
