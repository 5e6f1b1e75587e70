// Las tarjetas de repaso y su memoria: cuándo vuelve cada una.
export {
  carasDeLaPregunta,
  crearTarjetaAcademica,
  type PreguntaParaTarjeta,
  TARJETA_EN_REPASO,
  TARJETA_MADURA,
  tarjetasDeFallos,
  tarjetaVivaDePregunta,
} from "./crearTarjetas.ts";
export { type CamposFsrs, probabilidadDeRecordar, RETENCION_OBJETIVO } from "./planificador.ts";
export { memoriaPorTema } from "./memoriaPorTema.ts";
export { CAMPOS_FSRS, repasarTarjeta } from "./repasarTarjeta.ts";
export { cuartaParteDelTope, topeDeVocabulario, topeDiarioDeRepaso } from "./topes.ts";
