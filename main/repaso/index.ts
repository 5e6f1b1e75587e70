// El repaso del día: qué tarjetas tocan, de todas las familias, y qué dice de la memoria lo ya repasado.
export { colaDelDia } from "./colaDelDia.ts";
export { resumenDelDia, topesQueLimitanHoy } from "./resumenDelDia.ts";
