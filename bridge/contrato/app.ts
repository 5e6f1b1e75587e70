import { porConstruir } from "../canal.ts";

export const app = {
  estado: porConstruir("app:estado"),
  desbloquear: porConstruir("app:desbloquear"),
  bloquear: porConstruir("app:bloquear"),
  ponerPin: porConstruir("app:poner-pin"),
  quitarConCodigo: porConstruir("app:quitar-con-codigo"),
  ponerMinutosSinUso: porConstruir("app:poner-minutos-sin-uso"),
  sonando: porConstruir("app:sonando"),
};
