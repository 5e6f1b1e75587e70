import { porConstruir } from "../canal.ts";

export const horario = {
  ver: porConstruir("horario:ver"),
  delDia: porConstruir("horario:del-dia"),
  guardar: porConstruir("horario:guardar"),
  borrar: porConstruir("horario:borrar"),
};
