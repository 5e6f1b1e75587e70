export { extraerEnProceso } from "./extraerEnProceso.ts";
export { esDelSistema } from "./fallos.ts";
export { extraerPorTipo } from "./extraerPorTipo.ts";
export { procedenciaDeLector, pulirTexto, recortarResultado, type ResultadoDeExtraccion } from "./resultado.ts";
export { descodificarTexto } from "./texto.ts";
export {
  comprobarContenido,
  EXTENSIONES_MPEG,
  TIPOS_POR_EXTENSION,
  tipoPorExtension,
  TOPE_GENERAL,
  TOPES_POR_TIPO,
} from "./tipos.ts";
