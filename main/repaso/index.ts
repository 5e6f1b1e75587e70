export { crearTarjetaAcademica, tarjetasDeFallos, tarjetaVivaDePregunta } from "./crearTarjetas.ts";
export { type CamposFsrs, probabilidadDeRecordar, type Valoracion } from "./planificador.ts";
export { memoriaPorTema } from "./memoriaPorTema.ts";
export { repasarTarjeta } from "./repasarTarjeta.ts";
