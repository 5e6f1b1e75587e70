export { corregirRespuesta } from "./ejercicios/corregir.ts";
export { seDice } from "./ejercicios/deLasTablas.ts";
export { describirLectura, explicacionDeLaForma } from "./ejercicios/explicar.ts";
export { esUnaDe } from "./ejercicios/respuestas.ts";
export { validarEjercicio } from "./ejercicios/validar.ts";
export { buscarForma } from "./formas/buscarForma.ts";
export { prepararIndice, verbosConLaPalabra } from "./formas/indice.ts";
export { verificarForma } from "./formas/verificarForma.ts";
export { exigirLenguaActiva, lenguasDeVerbosEncendidas, verbosActivos } from "./modulo.ts";
export {
  casillaDe,
  celdaDe,
  conjugar,
  lecturaDelVerbo,
  nombreDelSentido,
  palabrasDelVerbo,
  sentidosDe,
  verbosConocidos,
} from "./motor/conjugar.ts";
export { normalizar } from "./motor/letras.ts";
export { contarRatoDeVerbos } from "./practica.ts";
export { tarjetaDeTemario, verboAlRepaso } from "./tarjetas.ts";
export { APARTADO_DE_CADA_TIEMPO } from "./teoria/apartadoDeCadaTiempo.ts";
export { apartadosDelTemario } from "./teoria/apartados.ts";
export { citasDe, leyendaDeFuentes, sinColumnaDeFuente } from "./teoria/fuentes.ts";
export { temariosDeVerbos } from "./teoria/temarios.ts";
export { verboParaPapel } from "./verboParaPapel.ts";
