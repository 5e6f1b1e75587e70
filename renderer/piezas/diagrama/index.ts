export { Diagrama, type PropsDeDiagrama } from "./Diagrama.tsx";
