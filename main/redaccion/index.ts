/** Lo que la inteligencia hace del material: lo coloca, y saca de él apuntes, esquemas y preguntas. */
export { clasificarFuente } from "./clasificar/clasificarFuente.ts";
export { encolarClasificacion } from "./clasificar/encolarClasificacion.ts";
export { cuadernoDelProfesor } from "./contexto.ts";
export { cotasDePrevision } from "./prevision/estimarPrevision.ts";
export { type ComoSePreve, hacerPrevision, previsionEnMarcha } from "./prevision/hacerPrevision.ts";
export { hayPrevisionDesde, previsionesSolas, previsionSolaHecha } from "./prevision/previsiones.ts";
