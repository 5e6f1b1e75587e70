// Dejar un fichero en su sitio sin que un corte de luz o un antivirus se lo lleven por delante, y leer uno de texto de fuera.
export { descodificarTexto } from "./descodificarTexto.ts";
export { darPorBueno, darPorBuenoDeUnaVez, renombrar } from "./ponerEnSuSitio.ts";
