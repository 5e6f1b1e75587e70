export { abrirConElSistema } from "./abrirConElSistema.ts";
export { Anfitrion } from "./anfitrion.ts";
export { tomarTurno } from "./instancia.ts";
export type { Nucleo } from "./pagina.ts";
export { CARPETA_DE_LA_INTERFAZ, carpetaDeLaAplicacion, elegirCarpetaDeDatos, EN_DESARROLLO } from "./sitio.ts";
export type { Medidas, OpcionesDePdf, Pagina, Rectangulo, SucesosDePagina } from "./tipos.ts";
