// La foto del Centro de Control, que se pone y se ve también en Ajustes.
export { elegirFotoDePortada, soltarFotoDePortada } from "./fotoNueva.ts";
export { FotoEncuadrada } from "./FotoEncuadrada.tsx";
export { QuitarLaFoto } from "./QuitarLaFoto.tsx";
