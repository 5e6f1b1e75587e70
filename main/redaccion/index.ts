/** Lo que la inteligencia hace del material: lo coloca, y saca de él apuntes, esquemas y preguntas. */
export { clasificarFuente } from "./clasificar/clasificarFuente.ts";
export { encolarClasificacion } from "./clasificar/encolarClasificacion.ts";
export { cuadernoDelProfesor } from "./contexto.ts";
