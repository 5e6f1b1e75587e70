import { porConstruir } from "../canal.ts";

export const bandeja = {
  recuento: porConstruir("bandeja:recuento"),
};
