// El fichero de SQLite: abrirlo, ponerlo al día, consultarlo, copiarlo y guardar lo que se borra.
export {
  borrarAjuste,
  escribirAjuste,
  escribirAjustes,
  leerAjuste,
  leerAjustes,
  leerTodosLosAjustes,
} from "./ajustes.ts";
export { abrirBase, abrirBaseEnOtroHilo, cerrarBase, estaAbiertaLaBase, obtenerBase } from "./base.ts";
export {
  alApartarLaBase,
  apartarBase,
  esperaPorLaBase,
  guardarLaApartada,
  ponerOtraBase,
  volverALaApartada,
} from "./cambiarDeBase.ts";
export { esCarpetaDePruebas, obtenerCarpetaDeDatos, obtenerRutaDeLaBase, rutaDeLaBaseNueva } from "./carpeta.ts";
export {
  actualizarCampos,
  consultarTodas,
  consultarUna,
  contarTablas,
  ejecutar,
  enTransaccionDeLaBase,
  insertarFila,
  leerVersionDelEsquema,
  normalizarValor,
} from "./consultas.ts";
export { compararFilas, contarFilas, tieneTextosCortados } from "./copiaComprobada.ts";
export { copiaDeLaNoche, estadoDeCopiaDeLaNoche, tocaCopiaDeLaNoche } from "./copiaDeLaNoche.ts";
export {
  hacerCopiaVerificada,
  listarCopiasConDatos,
  podarCopias,
  PREFIJO_DE_ABIERTA,
  PREFIJO_PARA_FUERA,
} from "./copias.ts";
export { cortarCopias, hacerCopiaDeLaNoche, hacerCopiaParaFuera } from "./copiasSinParar.ts";
export { estrenarBase } from "./estrenarBase.ts";
export { usaDiarioAlLado } from "./diarioDeOtra.ts";
export {
  avisarDeQueHaAcabado,
  ejecutarAparte,
  mientrasLaUsaOtro,
  pedirAUnHilo,
  trabajarAparte,
} from "./ejecutarAparte.ts";
export { escribirAparte, escribirEnEsteHilo, type EncargoDeEscribir } from "./escribirAparte.ts";
export { explicarFalloDeLosDatos, YA_NO_EXISTE } from "./escritura.ts";
export { arrancarLlevarAlDisco, pararLlevarAlDisco } from "./llevarAlDisco.ts";
export { ajustesDeEsteOrdenador, TABLAS_DE_DRIVE } from "./loQueNoSale.ts";
export { generarMarcaDeTiempo } from "./marcaDeTiempo.ts";
export {
  apuntarNumeroBorrado,
  apuntarNumerosPurgados,
  cerrarLote,
  listarReferenciasQueSeVacian,
  moverALaPapelera,
  purgarPapelera,
  TABLAS_CON_PAPELERA,
} from "./papelera.ts";
export { ponerSoloNuestrasOrdenes } from "./ordenesDeLaBase.ts";
export { rehacerSinRastro, sinRastro } from "./sinRastro.ts";
