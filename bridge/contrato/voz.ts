import { canal, porConstruir } from "../canal.ts";
import { sinComprobar } from "../comprobadores.ts";

/** Un WAV de un solo canal a 16.000 muestras por segundo. */
export interface Grabacion {
  readonly audio: Uint8Array;
}

/** Si este ordenador sabe pasar la voz a texto; si no, qué le falta. */
export interface SePuedeDictar {
  readonly puede: boolean;
  readonly falta: string;
}

export const voz = {
  estado: porConstruir("voz:estado"),
  elegirBinario: porConstruir("voz:elegir-binario"),
  elegirModelo: porConstruir("voz:elegir-modelo"),
  quitarBinario: porConstruir("voz:quitar-binario"),
  quitarModelo: porConstruir("voz:quitar-modelo"),
  elegir: porConstruir("voz:elegir"),
  voces: porConstruir("voz:voces"),
  ponerVelocidad: porConstruir("voz:poner-velocidad"),
  pedirMicrofono: canal<() => boolean>("voz:pedir-microfono"),
  sePuedeDictar: canal<() => SePuedeDictar>("voz:se-puede-dictar"),
  dictar: canal<(grabacion: Grabacion) => { readonly texto: string }>("voz:dictar", sinComprobar),
  leerRespuestas: porConstruir("voz:leer-respuestas"),
  decir: porConstruir("voz:decir"),
  callar: porConstruir("voz:callar"),
  instalar: porConstruir("voz:instalar"),
  progresoDeInstalacion: porConstruir("voz:progreso-de-instalacion"),
  cancelarInstalacion: porConstruir("voz:cancelar-instalacion"),
  usarElDeHomebrew: porConstruir("voz:usar-el-de-homebrew"),
  probar: porConstruir("voz:probar"),
  abrirEnlace: porConstruir("voz:abrir-enlace"),
};
