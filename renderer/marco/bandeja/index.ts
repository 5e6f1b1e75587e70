export { AlmacenDeLaBandeja } from "./almacenDeLaBandeja.ts";
export { BotonDeBandeja } from "./BotonDeBandeja.tsx";
export { NotasSinAsignatura } from "./NotasSinAsignatura.tsx";
export { cargarNotasSueltas } from "./notasSueltas.ts";
