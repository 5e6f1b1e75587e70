import { porConstruir } from "../canal.ts";

export const repaso = {
  resumen: porConstruir("repaso:resumen"),
  estadisticas: porConstruir("repaso:estadisticas"),
  hoy: porConstruir("repaso:hoy"),
  terminar: porConstruir("repaso:terminar"),
  una: porConstruir("repaso:una"),
  comoQuedaria: porConstruir("repaso:como-quedaria"),
  contestar: porConstruir("repaso:contestar"),
  listar: porConstruir("repaso:listar"),
  suspender: porConstruir("repaso:suspender"),
  eliminar: porConstruir("repaso:eliminar"),
  crear: porConstruir("repaso:crear"),
  cuantasDeApunte: porConstruir("repaso:cuantas-de-apunte"),
  deApunte: porConstruir("repaso:de-apunte"),
  loQueSeResiste: porConstruir("repaso:lo-que-se-resiste"),
  sesionQueSeResiste: porConstruir("repaso:sesion-que-se-resiste"),
  dePregunta: porConstruir("repaso:de-pregunta"),
  corto: porConstruir("repaso:corto"),
};
