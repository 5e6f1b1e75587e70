export { AlmacenDeMusica, recibirEstadoDeMusica } from "./almacenDeMusica.ts";
export { BotonDeMusica, BotonesDeMusica } from "./BotonDeMusica.tsx";
export { MiniReproductor } from "./MiniReproductor.tsx";
export { TextoDesfilante } from "./TextoDesfilante.tsx";
export { anuncioDeMusica, formatoDeTiempoDeMusica, posicionAhora } from "./tiempoDeMusica.ts";
export { usarSondeoDeMusica } from "./usarSondeoDeMusica.ts";
