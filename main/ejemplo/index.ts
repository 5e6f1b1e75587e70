// El curso de ejemplo: ponerlo, quitarlo y dejarlo fuera de lo que sale del ordenador.
export { sentenciasParaQuitarElEjemplo } from "./quitarEjemplo.ts";
