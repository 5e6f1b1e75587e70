import { porConstruir } from "../canal.ts";

export const notas = {
  listarAsignatura: porConstruir("notas:listar-asignatura"),
  listarSueltas: porConstruir("notas:listar-sueltas"),
  ponerAsignatura: porConstruir("notas:poner-asignatura"),
  crear: porConstruir("notas:crear"),
  actualizar: porConstruir("notas:actualizar"),
  eliminar: porConstruir("notas:eliminar"),
  avisoDeClase: porConstruir("notas:aviso-de-clase"),
  deFuente: porConstruir("notas:de-fuente"),
};
