export { borrarAjuste, escribirAjuste, escribirAjustes, leerAjuste } from "./ajustes.ts";
export {
  abrirBase,
  actualizarCampos,
  cerrarBase,
  consultarTodas,
  consultarUna,
  ejecutar,
  enTransaccion,
  enTransaccionDeLaBase,
  estaAbiertaLaBase,
  normalizarValor,
  obtenerBase,
  obtenerCarpetaDeDatos,
  obtenerRutaDeLaBase,
  type ResultadoDeEjecucion,
} from "./base.ts";
