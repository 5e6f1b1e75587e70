import { porConstruir } from "../canal.ts";

export const vocabulario = {
  listar: porConstruir("vocabulario:listar"),
  guardar: porConstruir("vocabulario:guardar"),
  favorito: porConstruir("vocabulario:favorito"),
  seResiste: porConstruir("vocabulario:se-resiste"),
  quitar: porConstruir("vocabulario:quitar"),
};
