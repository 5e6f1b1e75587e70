export { escribirAjuste, leerAjuste } from "./ajustes.ts";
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
