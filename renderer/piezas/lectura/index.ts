export { EnlaceDeCita, pintarEnLinea, TextoConMinutos } from "./enLinea.tsx";
export { enlaceSeguro } from "./enlaceSeguro.ts";
export { prepararFormulas } from "./Formula.tsx";
export { BLOQUES_DE_TEXTO, leerTrecho } from "./leerTrecho.ts";
export { sacarFraseDeContexto } from "./fraseDeContexto.ts";
export { pintarBloque } from "./Bloque.tsx";
export { type PropsDeVistaDeLectura, VistaDeLectura } from "./VistaDeLectura.tsx";
export { TextoConFormulas } from "./TextoConFormulas.tsx";
export { TextoCorrido } from "./TextoCorrido.tsx";
