import { porConstruir } from "../canal.ts";

export const voz = {
  estado: porConstruir("voz:estado"),
  elegirBinario: porConstruir("voz:elegir-binario"),
  elegirModelo: porConstruir("voz:elegir-modelo"),
  quitarBinario: porConstruir("voz:quitar-binario"),
  quitarModelo: porConstruir("voz:quitar-modelo"),
  elegir: porConstruir("voz:elegir"),
  voces: porConstruir("voz:voces"),
  ponerVelocidad: porConstruir("voz:poner-velocidad"),
  pedirMicrofono: porConstruir("voz:pedir-microfono"),
  sePuedeDictar: porConstruir("voz:se-puede-dictar"),
  dictar: porConstruir("voz:dictar"),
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
