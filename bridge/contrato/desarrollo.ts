import { porConstruir } from "../canal.ts";

export const desarrollo = {
  estimar: porConstruir("desarrollo:estimar"),
  montar: porConstruir("desarrollo:montar"),
  listar: porConstruir("desarrollo:listar"),
  obtener: porConstruir("desarrollo:obtener"),
  guardar: porConstruir("desarrollo:guardar"),
  estimarEntrega: porConstruir("desarrollo:estimar-entrega"),
  entregar: porConstruir("desarrollo:entregar"),
  ajustarNota: porConstruir("desarrollo:ajustar-nota"),
  abandonar: porConstruir("desarrollo:abandonar"),
  borrar: porConstruir("desarrollo:borrar"),
};
