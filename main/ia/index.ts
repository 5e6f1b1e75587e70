/** Todo lo que se le pide a una inteligencia pasa por aquí: la llamada, con qué modelo se hace y lo que cuesta. */
export { exigirInteligencia, hayInteligencia } from "./claves.ts";
export { alCambiarLaInteligencia } from "./cambios.ts";
export { conParada, conPeticion, conTrabajo, enviarTrozo, paradaDelTrabajo, trabajoActual } from "./contexto.ts";
export {
  contarCaracteres,
  costeProbable,
  costeSegunLoDeAntes,
  estimarCoste,
  estimarPorTamano,
  tokensDe,
} from "./estimar.ts";
export { avisoDeTope } from "./estadoDeFuncion.ts";
export { costeDelError, ErrorAMitad, esParada } from "./fallos.ts";
export { ENTERO, fichaCon, type Forma, listaCon, NUMERO, oNada, TEXTO, unoDe } from "./forma.ts";
export { TOPES_DE_LO_QUE_SALE } from "./funciones.ts";
export {
  gastoAutomaticoDelDia,
  gastoAutomaticoDelTrabajo,
  gastoDelMes,
  topeMensual,
  ultimasLlamadas,
  ultimoGasto,
} from "./gasto.ts";
export { insistir } from "./insistir.ts";
export { instruccionesPuestas } from "./instrucciones.ts";
export { exigirRespuestaEntera, llamarIa, llamarIaConHerramientas } from "./llamarIa.ts";
export type {
  Bloque,
  BloqueDeTexto,
  Herramienta,
  PeticionConHerramientas,
  PeticionIa,
  RespuestaConHerramientas,
  RespuestaIa,
  Turno,
} from "./peticion.ts";
export { costeEnCentimos } from "./precios.ts";
export { costeDeFuncion } from "./costeDeFuncion.ts";
export { correAqui, soloLocal } from "./proveedores.ts";
export {
  idDeLaLista,
  leerPropuestas,
  listaDe,
  listaDeTextos,
  objetoDe,
  quitarValla,
  textoRecortado,
} from "./respuestas/campos.ts";
export { leerContestacion, leerJsonDeIa, leerLoQueHaLlegado, leerSiSeEntiende } from "./respuestas/leerJsonDeIa.ts";
export { guardarRespuestasPagadas, olvidarRespuestasPagadas, respuestasPagadas } from "./respuestasPagadas.ts";
export {
  exigirFuncionesEncendidas,
  funcionApagada,
  funcionesApagadas,
  modeloDeLaFuncion,
  textoDeFuncionApagada,
} from "./rutas.ts";
