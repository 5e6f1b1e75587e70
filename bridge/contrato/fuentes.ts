import { aviso, porConstruir } from "../canal.ts";

export const fuentes = {
  listar: porConstruir("fuentes:listar"),
  obtener: porConstruir("fuentes:obtener"),
  soltar: porConstruir("fuentes:soltar"),
  elegir: porConstruir("fuentes:elegir"),
  actualizar: porConstruir("fuentes:actualizar"),
  eliminar: porConstruir("fuentes:eliminar"),
  eliminarVarias: porConstruir("fuentes:eliminar-varias"),
  reprocesar: porConstruir("fuentes:reprocesar"),
  lectura: porConstruir("fuentes:lectura"),
  lecturaComoMaterial: porConstruir("fuentes:lectura-como-material"),
  quitarLectura: porConstruir("fuentes:quitar-lectura"),
  temario: porConstruir("fuentes:temario"),
  descartarError: porConstruir("fuentes:descartar-error"),
  abrirOriginal: porConstruir("fuentes:abrir-original"),
  grabacion: porConstruir("fuentes:grabacion"),
  resumen: porConstruir("fuentes:resumen"),
  progreso: porConstruir("fuentes:progreso"),
  alAvanzar: aviso("fuentes:progreso-cambia"),
};
