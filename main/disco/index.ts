// Dejar un fichero en su sitio sin que un corte de luz o un antivirus se lo lleven por delante.
export { darPorBueno, darPorBuenoDeUnaVez, renombrar } from "./ponerEnSuSitio.ts";
