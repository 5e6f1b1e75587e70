import { porConstruir } from "../canal.ts";

export const papelera = {
  listar: porConstruir("papelera:listar"),
  recuperar: porConstruir("papelera:recuperar"),
  vaciar: porConstruir("papelera:vaciar"),
};
