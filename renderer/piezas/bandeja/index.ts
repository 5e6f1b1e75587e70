export { AlmacenDeLaBandeja } from "./almacenDeLaBandeja.ts";
export { NotasSinAsignatura } from "./NotasSinAsignatura.tsx";
export { cargarNotasSueltas } from "./notasSueltas.ts";
