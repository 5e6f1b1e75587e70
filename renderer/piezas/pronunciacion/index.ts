export { BotonDeEscuchar } from "./BotonDeEscuchar.tsx";
export { PruebaDePronunciacion } from "./PruebaDePronunciacion.tsx";
