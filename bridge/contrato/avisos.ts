import { porConstruir } from "../canal.ts";
import { soloVerdadero } from "../comprobadores.ts";

export const avisos = {
  estado: porConstruir<() => { readonly encendidos: boolean }>("avisos:estado"),
  poner: porConstruir<(encendidos: boolean) => void>("avisos:poner", soloVerdadero),
};
