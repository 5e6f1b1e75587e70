import { cerrarLasEnMarcha } from "./agenda/index.ts";
import { abrirOtraIgual, obtenerAnfitrion, soltarTurno } from "./anfitrion/index.ts";
import { instaladorDeVoz } from "./biblioteca/index.ts";
import { pararServicios, terminarDeBorrar } from "./custodia/index.ts";
import { cerrarBase, cortarCopias, estaAbiertaLaBase, obtenerCarpetaDeDatos } from "./datos/index.ts";
import { callarVoz } from "./habla/index.ts";
import { soltarAlLector } from "./leerAparte.ts";
import { controlDeMusica, guardarLoPendiente, instalarAlSalir } from "./nucleo/index.ts";
import { darPasos, type Paso } from "./pasos.ts";

/** Lo que se recoge al salir, en este orden. Cada subsistema añade lo suyo antes de que se cierren los datos. */
const AL_SALIR: readonly Paso[] = [
  { hacer: callarVoz, siFalla: "[voz] no se ha podido callar:" },
  { hacer: guardarLoPendiente, siFalla: "[ventana] no ha podido guardar lo que estaba a medias:" },
  { hacer: pararServicios },
  { hacer: () => instaladorDeVoz().abortar(), siFalla: "[voz] no se ha podido cortar la instalación:" },
  { hacer: () => controlDeMusica().apagar(), siFalla: "[musica] no se ha podido apagar:" },
  {
    hacer: () => estaAbiertaLaBase() && cerrarLasEnMarcha(),
    siFalla: "[sesiones] no se ha podido parar el reloj al cerrar:",
  },
  { hacer: cortarCopias, siFalla: "[copia] no se ha podido cortar la que se estaba haciendo:" },
  { hacer: cerrarBase, siFalla: "[datos] no se han podido cerrar:" },
  { hacer: soltarAlLector, siFalla: "[lector] no ha soltado los datos:" },
  { hacer: () => obtenerAnfitrion().cerrar(), siFalla: "[ventana] no se ha podido cerrar:" },
  {
    hacer: () => terminarDeBorrar(obtenerCarpetaDeDatos()),
    siFalla: "[borrar todo] no se ha podido terminar al cerrar:",
  },
  { hacer: instalarAlSalir, siFalla: "[actualizador] no se ha podido instalar:" },
  { hacer: soltarTurno },
];

let saliendo: Promise<void> | undefined;

export const estaSaliendo = (): boolean => saliendo !== undefined;

/** Termina el programa en orden. Quien lo pida mientras ya está saliendo espera a la misma salida. */
export function salir(): Promise<void> {
  return (saliendo ??= darPasos(AL_SALIR).then(() => process.exit(0)));
}

/** Como salir, pero deja otra abierta en su lugar. */
export function reiniciar(): Promise<void> {
  return (saliendo ??= darPasos(AL_SALIR).then(() => {
    abrirOtraIgual();
    process.exit(0);
  }));
}
